// One card battle, from the moment the fighters run onto the field until the result can be shown. All
// fighters and effects are its children, and its timers are actions of these nodes, so everything ends with
// it. It knows nothing about the ground or the bar of cards.
#pragma once

#include <map>

#include "engine/signal.h"
#include "game/Fight_New/Scene_PlayObj.h"
#include "game/Fight_New/rules.h"

namespace cardfight {

class Scene_BaseLogic : public engine::Node {
public:
    /// Places all fighters at their positions, each wave on its own stretch of the field.
    Scene_BaseLogic(BattleData record, std::uint32_t seed);

    BattleData record;
    SkillGroups m_SkillGroup;
    const fight::Effects effects;

    /// The position must have a fighter, alive or dead.
    Scene_PlayObj& fighter(FightPos pos) const { return *figures.at(pos); }
    std::vector<Scene_PlayObj*> living(int side) const;

    engine::Signal<SkillGroupCard&> offered;
    engine::Signal<GeneralId> generalDied;
    engine::Signal<> marching; ///< the generals start to run to the next wave, which takes SceneEnterTime
    engine::Signal<> finished; ///< the battle is over, and the result can be shown
    engine::Signal<> shaken;
    engine::Signal<std::string_view> sound;

    /// Both sides run in, and the first wave starts.
    void BasePlayerEnterScene();
    void StarFight();
    /// Casts a card with the strength of `merged` cards: at once, or as soon as its general is free. Returns
    /// false if no wave is being fought.
    bool Fun_UI_UseSkill(SkillGroupCard& card, int merged);

    // Called by skills.

    /// Damages a fighter, or heals him if the amount is negative. Ignores the dead.
    void PlayDamage(Scene_PlayObj& target, double amount);
    void Fun_PalyBuffGain(FightPos pos, BuffGainType kind, double amount, bool apply = true);
    /// Adds engine points to a fighter, and shows the amount as a number.
    void playEngine(Scene_PlayObj& receiver, double amount);
    void PlaySound(std::string_view file);

private:
    void addFighter(FightPos pos);
    void runTo(Scene_PlayObj& runner, engine::Vec goal, double seconds);
    void Fun_PlaySceneEnter();
    void Fun_PlayCheers();
    void Fun_SetFightTimer(double delay, std::function<void()> step);
    void CheckFightResult(int side);
    void EndFight();
    void StarSkillTimer();

    void SetFight(Scene_PlayObj& one, double delay);
    void OnFightLogic(Scene_PlayObj& one);
    void ObjUseStackSkill(Scene_PlayObj& one);
    void startMovement(Scene_PlayObj& one);
    void OnDamageLogic(Scene_PlayObj& one, std::optional<engine::Vec> muzzle);
    FightPos GetFightTarObj(FightPos pos) const;
    fight::Places places() const;
    bool Fun_IsPKScene() const { return record.origin.kind == fight::BattleKind::Contest; }

    fight::BattleDice dice;
    std::map<FightPos, Scene_PlayObj*> figures;
    engine::Node& m_DamageLayer;
};

} // namespace cardfight
