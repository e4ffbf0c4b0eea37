// The script that plays all stories. A story lists the steps for certain moments of the battle. At such a
// moment the sequencer usually interrupts the battle, runs the steps one after the other, and continues the
// battle.
#pragma once

#include <functional>
#include <map>
#include <set>
#include <vector>

#include "engine/figure.h"
#include "game/Base/life.h"
#include "game/Fight/script.h"
#include "game/Scene/scenemanage.h"

namespace story {

class Sequencer;

/// A step calls `next` when it is done, immediately or later. It has to do so even if the figures it needs
/// are missing.
using Next = std::function<void()>;
using Step = std::function<void(Sequencer& play, Next next)>;
using Steps = std::vector<Step>;

/// Steps that run when a fighter's remaining life first falls to `share` (0 to 1) of his full life. The fight
/// pauses for them and then continues, unless a step has ended it.
struct Wound {
    fight::FightPos who;
    double share;
    Steps steps;
};

struct Story {
    Steps Enter = {};            ///< before the figures are created
    Steps EnterFinish = {};      ///< the figures are in place, but the player does not see them yet
    Steps PlayerEnterScene = {}; ///< the player sees the field
    /// Whether both sides walk in after the steps of `PlayerEnterScene`. If not, the wave starts after a
    /// moment.
    bool walksIn = true;
    std::map<int, Steps> StarFight = {}, EndFight = {}; ///< by wave number: before the wave, and at its end
    bool healsAtTheEnd = true;                          ///< whether survivors heal after the last wave too
    Steps lastEnd = {};                        ///< when the last wave is decided, unless its time ran out
    std::map<fight::FightPos, Steps> Die = {}; ///< run when this fighter dies, while the fight continues
    std::vector<Wound> Damage = {};            ///< a hit starts at most one of these: the first that applies
};

class Sequencer : public fight::SceneScript {
public:
    Sequencer(Story story, Theatre& theatre) : theatre(theatre), story(std::move(story)) {}

    // The steps use these members to control the battle and the scene.
    using SceneScript::battle;
    Theatre& theatre;
    Life life;
    fight::FightPos ZhuJiaoPos{1};                ///< the lord's position
    engine::Handle<engine::Figure> Ain_zhangjiao; ///< the actor: a figure on the field that does not fight

private:
    void Enter() override { play(story.Enter); }
    void EnterFinish() override { play(story.EnterFinish); }
    void PlayerEnterScene() override;
    bool StarFight(int wave) override;
    bool EndFight(int wave) override;
    void Die(fight::FightPos dead, fight::FightPos killer) override;
    void Damage(fight::FightPos pos) override;

    /// Runs steps, then calls `then`. If `withinWave` is set, the remaining steps are skipped once the wave
    /// has ended.
    void play(const Steps& steps, Next then = {}, bool withinWave = false, std::size_t from = 0);

    const Story story;
    std::set<const Wound*> playedWounds;
    bool woundRunning = false; ///< whether the steps of a wound are running
};

} // namespace story
