// Carries out an attack when the attacker's animation reaches its attack frame: plays the effects (see
// presentation.h) and applies the result, which was decided when the attack began. The result applies at
// once, when a projectile arrives, or over time. All this uses a copy of the attack, because the attacker may
// already have started his next one.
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

    /// Some effects change the look of a fighter, for example while he is frozen. This creates the pictures
    /// for these looks in advance, so that no frame has to wait for them.
    void prepare();

    /// Called at the attack frame. `muzzle` is the position of the attacking bone, in the attacker's own
    /// coordinates.
    void PlayEffectMage(Attack attack, engine::Vec muzzle);
    void PlayEffect_Heal(Combatant& healed);

    /// Ends all lasting effects. Projectiles that are still flying will do nothing on arrival.
    void ClearEffectParm();

private:
    struct ShownAttack;
    using SharedAttack = std::shared_ptr<const ShownAttack>;
    std::vector<Combatant*> targetsOf(const ShownAttack& attack) const;
    void strike(const ShownAttack& attack, Combatant& target, bool first);

    void PlayEffect_Prompt(const ShownAttack& attack, Combatant& target, bool layers,
                           std::function<void()> done = {});
    void PlayEffect_Prompt_buff(const ShownAttack& attack, Combatant& target, const EffectRow& worn);
    void PlayEffect_Prompt_buff_State(const ShownAttack& attack, Combatant& target, const EffectRow& worn,
                                      bool showHit);
    void PlayEffect_Prompt_buff_State_jitui(const ShownAttack& attack, Combatant& target);
    void land(ShownAttack attack, Combatant& target);
    void PlayEffect_Prompt_Gain(const ShownAttack& attack, Combatant& target);
    void giveEngine(const Attack& attack, Combatant& receiver);

    void shoot(const SharedAttack& attack, engine::Vec muzzle);
    void PlayEffect_Bullet(const SharedAttack& attack, const Shot& shot, Combatant& target, bool bMusHit);
    void PlayEffect_Bullet_buff_State(const SharedAttack& attack, const Shot& shot, Combatant& target,
                                      bool all);
    void PlayEffect_Bullet_Sequence(const SharedAttack& attack, const Shot& shot,
                                    const std::vector<Combatant*>& targets);
    void OnDamage(const ShownAttack& attack, const Combatant& target, bool bMusHit);
    void OnBulletDamageState(const ShownAttack& attack, Combatant& target, bool all);
    void OnBulletEffectArrive(const ShownAttack& attack, Combatant& target);

    Battle& battle;
    Effects effects;
    LastingEffects lasting;
    Life wave; ///< for callbacks of the wave's attacks and projectiles; restart() drops them
    std::vector<engine::Picture> looks;
    engine::Subscription joining;
};

/// The names of all effect figures that a record's fighters can show, to load them.
std::vector<std::string> effectFigures(const BattleData& record);
/// The names that effectFigures() returns, and those of the fighters' own figures.
std::vector<std::string> figuresOf(const BattleData& record);

} // namespace fight
