// The one script that plays all stories. A story says which steps belong to which moment of the battle; the
// sequencer holds the battle there, runs them one after the other, and lets the battle go on.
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

/// Does something on the stage, and calls `next` when that is over: at once or later, but whatever is
/// missing.
using Next = std::function<void()>;
using Step = std::function<void(Sequencer& play, Next next)>;
using Steps = std::vector<Step>;

/// The first time that a fighter has no more than a share of his life, the fight pauses for these steps, and
/// goes on afterwards, unless a step has ended it.
struct Wound {
    fight::FightPos who;
    double share;
    Steps steps;
};

struct Story {
    Steps Enter = {};       ///< before there are figures
    Steps EnterFinish = {}; ///< everybody stands in his place, still unseen
    Steps PlayerEnterScene = {};
    bool walksIn = true; ///< after those; otherwise nobody moves, and the first wave starts in a moment
    std::map<int, Steps> StarFight = {}, EndFight = {}; ///< by wave; it starts or ends after them
    bool healsAtTheEnd = true;                          ///< after the last wave as after the others
    Steps lastEnd = {};                                 ///< when the last wave is decided, won or lost
    std::map<fight::FightPos, Steps> Die = {};          ///< beside the fight
    std::vector<Wound> Damage = {};                     ///< the first that applies, one for a hit
};

class Sequencer : public fight::SceneScript {
public:
    Sequencer(Story story, Theatre& theatre) : theatre(theatre), story(std::move(story)) {}

    // What steps work with.
    using SceneScript::battle;
    Theatre& theatre;
    Life life;
    fight::FightPos ZhuJiaoPos{1};                ///< where the lord stands
    engine::Handle<engine::Figure> Ain_zhangjiao; ///< one who stands on the field and does not fight

private:
    void Enter() override { play(story.Enter); }
    void EnterFinish() override { play(story.EnterFinish); }
    void PlayerEnterScene() override;
    bool StarFight(int wave) override;
    bool EndFight(int wave) override;
    void Die(fight::FightPos dead, fight::FightPos killer) override;
    void Damage(fight::FightPos pos) override;

    /// With `withinWave` the steps break off when the wave ends under them.
    void play(const Steps& steps, Next then = {}, bool withinWave = false, std::size_t from = 0);

    const Story story;
    std::set<const Wound*> told;
    bool telling = false; ///< of a wound
};

} // namespace story
