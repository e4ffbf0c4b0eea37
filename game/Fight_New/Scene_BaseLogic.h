// One card battle, from the run-in to the cheers. It is the node on which the fighters stand, and all its
// timers are actions of nodes below it, so they end with it. It knows neither the ground nor the bar.
#pragma once

#include <map>

#include "engine/signal.h"
#include "game/Fight_New/Scene_PlayObj.h"
#include "game/Fight_New/rules.h"

namespace cardfight {

class Scene_BaseLogic : public engine::Node {
public:
    /// Everybody stands at his place, each wave on its own stretch.
    Scene_BaseLogic(BattleData record, std::uint32_t seed);

    BattleData record;
    SkillGroups m_SkillGroup;
    const fight::Effects effects;

    /// There has to be somebody at that position, alive or not.
    Scene_PlayObj& fighter(FightPos pos) const { return *figures.at(pos); }
    std::vector<Scene_PlayObj*> living(int side) const;

    engine::Signal<SkillGroupCard&> offered;
    engine::Signal<GeneralId> generalFell;
    engine::Signal<> marching; ///< on to the next wave, for SceneEnterTime
    engine::Signal<> finished; ///< time for a result
    engine::Signal<> shaken;
    engine::Signal<std::string_view> sound;

    /// Both sides run in, and the first wave starts.
    void BasePlayerEnterScene();
    void StarFight();
    /// Casts a card as one of so many: at once, or as soon as its general is free. False between waves.
    bool Fun_UI_UseSkill(SkillGroupCard& card, int merged);

    // For skills.

    /// Hurts a fighter, or heals him by an amount below 0. The fallen take nothing.
    void PlayDamage(Scene_PlayObj& target, double amount);
    void Fun_PalyBuffGain(FightPos pos, BuffGainType kind, double amount, bool apply = true);
    /// Gives or takes engine, with its number.
    void playEngine(Scene_PlayObj& receiver, double amount);
    void PlaySound(std::string_view file);

private:
    void place(FightPos pos);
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
