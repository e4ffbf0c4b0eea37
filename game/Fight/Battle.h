// One battle, from the walk-in to the result. It is the parent node of the fighters and effects, and holds
// everything that can change the outcome. It publishes signals, takes commands and does not depend on any
// screen: the same battle runs in a scene or without a display (offstage.h).
//
// Fighters and guardians collect engine points, which they spend on their engine skill. Using this skill is
// called a cast: everybody else is paused and darkened until the attack frame of the caster's animation, when
// the skill takes effect. Ordinary monsters do not cast, but use their engine skill like any other attack.
//
//     auto& battle = middle.add<Battle>(*InitServerFightData(reply), seed);
//     life.keep(battle.finished.listen([&] { showResult(battle.record); }));
//     battle.InitPlayAndNpc();
//     battle.begin();
//
// setTreePaused() pauses the battle. Each wave is fought further along the field, at waveOffset(wave). The
// code that shows the battle has to scroll there.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/node.h"
#include "engine/scheduler.h"
#include "engine/signal.h"
#include "game/Fight/Combatant.h"
#include "game/Fight/FightbattleData.h"
#include "game/Fight/script.h"

namespace fight {

class Skills;

class Battle : public engine::Node {
public:
    /// Without a `script`, battles between lords use scene_pk, and all others the plain SceneScript.
    Battle(BattleData record, std::uint32_t seed, std::unique_ptr<SceneScript> script = {});
    ~Battle() override;

    /// Places all fighters. Calls the script's Enter() before and EnterFinish() after. Connect listeners
    /// before this call, because it publishes `joined`.
    void InitPlayAndNpc();
    /// Starts the battle: a moment later it publishes `entered` and calls the script's PlayerEnterScene().
    void begin();

    BattleData record;
    engine::Scheduler scheduler; ///< battle time; keeps running during a cast
    /// The fighter or guardian at a position, even if dead; nullptr if the position is empty.
    Combatant* fighter(FightPos pos) const;
    /// The fighters of a side, without its guardian. living() leaves out the dead.
    std::vector<Combatant*> fighters(int side) const;
    std::vector<Combatant*> living(int side) const;
    int GetCurTimes() const { return record.m_curTimes; }
    bool GetFightEnd() const { return record.m_bFightEnd; }
    /// Whether somebody is casting. Meanwhile all others are paused and darkened, and the countdown stops.
    bool IsShowBlackLayer() const { return !casters.empty(); }
    const std::vector<ItemAmount>& GetDropData() const { return drops; }
    const BattleLog& log() const { return history; }
    const BattleDice& dice() const { return chance; }

    // Signals.

    engine::Signal<Combatant&> joined; ///< a fighter or guardian was placed, at the start or later by a story
    engine::Signal<> entered;          ///< the field can be shown now
    engine::Signal<int> waveShown;     ///< number of the next wave, published before its fight
    engine::Signal<int> marching;      ///< number of the wave just won; the march to the next begins
    engine::Signal<> waveStarted, waveEnded;
    engine::Signal<> stopped;       ///< all fighting stopped: the wave is over, or a story interrupts it
    engine::Signal<int> countdown;  ///< seconds left
    engine::Signal<FightPos> aimed; ///< new target of the player's casts; empty if all enemies are dead
    engine::Signal<Combatant&> UpFighterBlood;
    engine::Signal<Combatant&> UpFighterEngine; ///< the engine points of a fighter or guardian changed
    /// A fighter was hit: the damage that his shield let through (negative: a heal), and whether the hit
    /// belongs to a cast. For hits by a guardian this is false, because his cast has already ended.
    engine::Signal<Combatant&, double, bool> hurt;
    engine::Signal<Combatant&, Count> engineGained; ///< engine points given or taken, to be shown as a number
    engine::Signal<Combatant&, int> casting;        ///< somebody starts his engine skill, at level 1 to 3
    engine::Signal<Combatant&> died;
    engine::Signal<Combatant&> idle; ///< a fighter stood still for a while, or died: hide his life bar
    engine::Signal<engine::Vec, ItemId> dropped; ///< position within the wave's field, and the item
    engine::Signal<> TakeAllBox;                 ///< the dropped boxes are collected
    engine::Signal<bool> darkened;               ///< IsShowBlackLayer() has changed
    engine::Signal<std::string_view> sound;
    engine::Signal<int> shaken; ///< the field has to shake; the value is passed to VibrationSceen()
    engine::Signal<> finished;  ///< the result can be shown now; it is in the record

    // The player's commands. In a battle between lords he can neither cast nor aim.

    bool CanUseEngineSkill(FightPos pos) const;
    /// Casts at once, without checking the fighter's engine points; ignored while he is stunned or frozen.
    void UseEngineSkill(FightPos pos);
    bool CanUseHufaSkill() const;
    void UseHufaSkill();
    void SetEngineSkillTar(FightPos enemy);
    void SetFightAuto(bool on) { automatic = on; }
    bool GetFightAuto() const { return automatic || record.IsPKScene(); }
    /// Ends the battle as a defeat, or with the result that the server has already decided. Called when the
    /// countdown has been at 0 for a second.
    void OnTimeOver();

    // For scripts.

    /// Start or end the wave. The script's own StarFight() or EndFight() may delay that.
    void StarFight_SenenSprite();
    void EndFight_SenenSprite();
    /// Start or end the wave at once; the script cannot delay it.
    void StarFight();
    void EndFight();
    /// Interrupt and resume a wave for a story: meanwhile nobody takes a turn and the countdown stops.
    void PauseFight();
    void ContinueFight();
    /// Sets the result of the wave. If the server has already decided the battle, the server's result is used
    /// instead of `result`.
    void SetFightResult(FightResult result);
    /// Adds a level 1 general to an empty slot of the player's side. He fights from the next StarFight() or
    /// ContinueFight() on. Returns nullptr if that is not possible.
    Combatant* CreatPlayer(FightPos pos, GeneralId general);
    /// Adds a figure that does not fight, at the place of `pos` in the first wave. `generalOrMonster` is a
    /// general's id on the player's side, and a monster's id on the enemies' side.
    engine::Figure& CreatPlayerNotFight(FightPos pos, std::int64_t generalOrMonster);
    void AddDropData(ItemAmount drop) { drops.push_back(drop); }

    // The effects of hits.

    /// Damages a fighter; a negative value heals him. Does nothing to the dead.
    void PlayDamage(FightPos source, FightPos target, double value, bool engineSkill);
    /// Adds engine points to a fighter or guardian (negative: takes them away), and publishes `engineGained`.
    void playEngine(FightPos pos, Count amount);
    /// Publishes `sound`, unless `file` is empty.
    void PlaySound(std::string_view file);

protected:
    void frame(double seconds) override { scheduler.advance(seconds); }

private:
    friend class Combatant;

    Combatant& place(FightPos pos);
    std::vector<Combatant*> engaged() const;
    void SetUi_EnemyInfo(int wave);
    void aim(FightPos enemy);
    void SetFightTimer(double delay, void (Battle::*step)());
    void PlayerEnterScene();
    void countDown();
    void ApplicationFight();
    void PlaySceneEnter(int won);
    void PlayCheers();
    void showResult() { finished.publish(); }
    void Die(Combatant& dead, FightPos killer);
    void CheckFightResult(int side);

    bool takesCommands() const { return !record.IsPKScene() && !GetFightEnd(); }
    bool IsUseingHufaSkill() const;
    bool pausedByCast(const Combatant& one) const { return !casters.empty() && casters.back() != &one; }
    void PAuseAllAnimation(Combatant& caster);
    void ResumeAllAnimation(Combatant& caster);
    void ShowBlackLayer();

    BattleLog history;
    BattleDice chance;
    std::map<FightPos, Combatant*> figures;
    std::vector<Combatant*> casters; ///< in the order in which they began to cast; only the last caster moves
    engine::Node& blackLayer;
    std::vector<ItemAmount> drops;
    bool automatic = false;
    bool closed = false; ///< EndFight() has run for this wave
    int secondsLeft = FightTimeMax;
    engine::Timer clock, nextStep;
    std::unique_ptr<Skills> skills;
    std::unique_ptr<SceneScript> script;
};

} // namespace fight
