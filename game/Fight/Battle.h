// One battle, from the walk-in to the result. It is the node on which fighters and effects stand, and it
// holds all that can change the outcome. It tells what happens and takes commands, but knows no screen: the
// same battle is shown in a scene or fought in memory (offstage.h).
//
//     auto& battle = middle.add<Battle>(*InitServerFightData(reply), seed);
//     life.keep(battle.finished.listen([&] { showResult(battle.record); }));
//     battle.InitPlayAndNpc();
//     battle.begin();
//
// setHalted() pauses it. The stretch of wave w lies at stretchOf(w): whoever shows the battle scrolls it.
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
    /// Without a script it takes the plain one of its kind.
    Battle(BattleData record, std::uint32_t seed, std::unique_ptr<SceneScript> script = {});
    ~Battle() override;

    /// Puts everybody on the field, between the script's Enter and EnterFinish. Listen first.
    void InitPlayAndNpc();
    /// Sets it going: `entered` comes a moment later, and with it the script's entrance.
    void begin();

    BattleData record;
    engine::Scheduler scheduler; ///< battle time; it goes on during a cast
    /// The figure at a position or of a guardian; nothing where nobody stands. The fallen keep theirs.
    Combatant* fighter(FightPos pos) const;
    /// Those of a side who have a figure, without the guardian; and those of them who live.
    std::vector<Combatant*> fighters(int side) const;
    std::vector<Combatant*> living(int side) const;
    int GetCurTimes() const { return record.m_curTimes; }
    bool GetFightEnd() const { return record.m_bFightEnd; }
    /// Somebody casts an engine skill: all others stand still in the dark, and so does the countdown.
    bool IsShowBlackLayer() const { return !casters.empty(); }
    const std::vector<ItemAmount>& GetDropData() const { return drops; }
    const BattleLog& log() const { return history; }
    const BattleDice& dice() const { return chance; }

    // What happens.

    engine::Signal<Combatant&> joined; ///< stands on the field: fighters and guardians, also those of a story
    engine::Signal<> entered;          ///< the field is to be seen
    engine::Signal<int> waveShown;     ///< this wave's enemies are the ones to face: the first at once
    engine::Signal<int> marching;      ///< on from the wave that was won, for SceneEnterTime
    engine::Signal<> waveStarted, waveEnded;
    engine::Signal<> stopped;       ///< everybody has ceased to fight, for good or for a story
    engine::Signal<int> countdown;  ///< seconds left
    engine::Signal<FightPos> aimed; ///< the target of engine skills; none when all have fallen
    engine::Signal<Combatant&> UpFighterBlood;
    engine::Signal<Combatant&> UpFighterEngine; ///< anybody's, guardians' too
    /// What a hit took after the shield, below 0 a heal; and whether it belongs to a cast.
    engine::Signal<Combatant&, double, bool> hurt;
    engine::Signal<Combatant&, Count> engineGained; ///< a gift or a theft, to be shown as a number
    engine::Signal<Combatant&, int> casting;        ///< begins his engine skill, at a level of 1 to 3
    engine::Signal<Combatant&> died;
    engine::Signal<Combatant&> idle;             ///< has stood through a round, or lies dead: no bars now
    engine::Signal<engine::Vec, ItemId> dropped; ///< where on the screen
    engine::Signal<> TakeAllBox;                 ///< what lies on the field is gathered
    engine::Signal<bool> darkened;               ///< IsShowBlackLayer() has changed
    engine::Signal<std::string_view> sound;
    engine::Signal<int> shaken; ///< so many times, and once more
    engine::Signal<> finished;  ///< time for the result, which stands in the record

    // What the player commands. Between lords he commands nothing.

    bool CanUseEngineSkill(FightPos pos) const;
    /// Casts at once, whatever engine he has; not while he is stunned or frozen.
    void UseEngineSkill(FightPos pos);
    bool CanUseHufaSkill() const;
    void UseHufaSkill();
    void SetEngineSkillTar(FightPos enemy);
    void SetFightAuto(bool on) { automatic = on; }
    bool GetFightAuto() const { return automatic || record.IsPKScene(); }
    /// Gives the battle up, as the countdown does.
    void OnTimeOver();

    // What scripts command.

    /// Start and end the wave unless the script holds it,
    void StarFight_SenenSprite();
    void EndFight_SenenSprite();
    /// and without asking.
    void StarFight();
    void EndFight();
    /// Around a story within a wave: nobody takes a turn, and the countdown waits.
    void PauseFight();
    void ContinueFight();
    /// Where the server has decided, its result stands instead.
    void SetFightResult(FightResult result);
    /// A general of level 1 joins in an empty slot of the player's, and fights from the next start or
    /// continuation on. Nothing when the slot is taken.
    Combatant* CreatPlayer(FightPos pos, GeneralId general);
    /// A figure that takes no part, at a position's place in the first stretch: a general on the player's
    /// side, a monster on the other.
    engine::Figure& CreatPlayerNotFight(FightPos pos, std::int64_t generalOrMonster);
    void AddDropData(ItemAmount drop) { drops.push_back(drop); }

    // What blows do.

    /// Hurts a fighter, or heals him by a value below 0. The fallen take nothing.
    void PlayDamage(FightPos source, FightPos target, double value, bool engineSkill);
    /// Gives or takes engine, with its number. A guardian's too.
    void playEngine(FightPos pos, Count amount);
    /// Asks for a sound, if there is one.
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
    bool holds(const Combatant& one) const { return !casters.empty() && casters.back() != &one; }
    void PAuseAllAnimation(Combatant& caster);
    void ResumeAllAnimation(Combatant& caster);
    void ShowBlackLayer();

    BattleLog history;
    BattleDice chance;
    std::map<FightPos, Combatant*> figures;
    std::vector<Combatant*> casters; ///< in the order in which they began; only the last one moves
    engine::Node& blackLayer;
    std::vector<ItemAmount> drops;
    bool automatic = false;
    bool closed = false; ///< the wave's end has run, and with it the timer for what follows
    int secondsLeft = FightTimeMax;
    engine::Timer clock, nextStep;
    std::unique_ptr<Skills> skills;
    std::unique_ptr<SceneScript> script;
};

} // namespace fight
