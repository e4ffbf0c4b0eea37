// Each step continues the story only once, even if it calls `next` several times, and never after the battle
// was destroyed.
#include "game/Scene/sequencer.h"

#include "game/Fight/Battle.h"

using namespace fight;

namespace story {

void Sequencer::play(const Steps& steps, Next then, bool withinWave, std::size_t from) {
    if (from == steps.size() || (withinWave && battle().GetFightEnd())) return engine::callBack(then);
    auto passed = std::make_shared<bool>(false);
    steps[from](*this, life.guard([=, this, &steps] {
        if (!std::exchange(*passed, true)) play(steps, then, withinWave, from + 1);
    }));
}

void Sequencer::PlayerEnterScene() {
    play(story.PlayerEnterScene, [this] { story.walksIn ? BasePlayerEnterScene() : StopPlayerEnterScene(); });
}

bool Sequencer::StarFight(int wave) {
    auto steps = story.StarFight.find(wave);
    if (steps == story.StarFight.end()) return false;
    play(steps->second, [this] {
        theatre.showHud(true);
        battle().StarFight();
    });
    return true;
}

bool Sequencer::EndFight(int wave) {
    bool last = wave >= battle().record.m_AllTimes;
    if (!last || story.healsAtTheEnd) TeamPlayRecovery();
    if (last) play(story.lastEnd);
    battle().TakeAllBox.publish();
    auto steps = story.EndFight.find(wave);
    if (steps == story.EndFight.end()) return false;
    play(steps->second, [this] {
        theatre.showHud(true);
        battle().EndFight();
    });
    return true;
}

void Sequencer::Die(FightPos dead, FightPos killer) {
    SceneScript::Die(dead, killer);
    if (auto steps = story.Die.find(dead); steps != story.Die.end()) play(steps->second);
}

void Sequencer::Damage(FightPos pos) {
    // Projectiles may still hit after the fight was paused. These hits must not start a second story.
    if (woundRunning || battle().GetFightEnd()) return;
    for (const Wound& wound : story.Damage) {
        if (wound.who != pos || battle().record.GetTeamData(pos).share() > wound.share) continue;
        if (!playedWounds.insert(&wound).second) continue;
        woundRunning = true;
        battle().PauseFight();
        auto goOn = [this] {
            woundRunning = false;
            theatre.showHud(true);
            if (!battle().GetFightEnd()) battle().ContinueFight();
        };
        return play(wound.steps, goOn, true);
    }
}

} // namespace story
