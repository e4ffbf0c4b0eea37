// Carries attacks out. What an attack does was decided when it began; from its attack frame on it is shown as
// its presentation says, and lands at once, on arrival or over time. Whatever is under way works on a copy,
// so its attacker may long be at his next one.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "game/Base/life.h"
#include "game/Fight/lasting.h"
#include "game/Fight/presentation.h"

namespace fight {

struct Shot;

class Skills {
public:
    explicit Skills(Battle& battle);

    /// Has the looks made that anybody's skills can give those on the field, and keeps them.
    void prepare();

    /// At the attack frame. `muzzle` is the bone that fired, in the attacker's own coordinates.
    void PlayEffectMage(Attack attack, engine::Vec muzzle);
    void PlayEffect_Heal(Combatant& healed);

    /// Ends all that lasts. What still flies arrives, and does nothing.
    void ClearEffectParm();

private:
    struct Cast;
    using SharedCast = std::shared_ptr<const Cast>;
    std::vector<Combatant*> reached(const Cast& cast) const;
    void strike(const Cast& cast, Combatant& target, bool first);

    void PlayEffect_Prompt(const Cast& cast, Combatant& target, bool layers, std::function<void()> done = {});
    void PlayEffect_Prompt_buff(const Cast& cast, Combatant& target, const EffectRow& worn);
    void PlayEffect_Prompt_buff_State(const Cast& cast, Combatant& target, const EffectRow& worn,
                                      bool showHit);
    void PlayEffect_Prompt_buff_State_jitui(const Cast& cast, Combatant& target);
    void land(Cast cast, Combatant& target);
    void PlayEffect_Prompt_Gain(const Cast& cast, Combatant& target);
    void giveEngine(const Attack& attack, Combatant& receiver);

    void shoot(const SharedCast& cast, engine::Vec muzzle);
    void PlayEffect_Bullet(const SharedCast& cast, const Shot& shot, Combatant& target, bool bMusHit);
    void PlayEffect_Bullet_buff_State(const SharedCast& cast, const Shot& shot, Combatant& target, bool all);
    void PlayEffect_Bullet_Sequence(const SharedCast& cast, const Shot& shot,
                                    const std::vector<Combatant*>& targets);
    void OnDamage(const Cast& cast, const Combatant& target, bool bMusHit);
    void OnBulletDamageState(const Cast& cast, Combatant& target, bool all);
    void OnBulletEffectArrive(const Cast& cast, Combatant& target);

    Battle& battle;
    Effects effects;
    LastingEffects lasting;
    Life wave; ///< of what is under way
    std::vector<engine::Picture> looks;
    engine::Subscription joining;
};

/// The effect figures that the fighters of a record can show, each once: for loading.
std::vector<std::string> effectFigures(const BattleData& record);
/// Those, and the fighters' own.
std::vector<std::string> figuresOf(const BattleData& record);

} // namespace fight
