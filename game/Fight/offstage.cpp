// The hidden stage is the current one only while fight() runs, so the game can call fight() in the middle of
// a frame of its visible stage.
#include "game/Fight/offstage.h"

#include "engine/stage.h"

using namespace engine;

namespace fight {

Offstage::Offstage() : stage(std::make_unique<Stage>(Stage::Options{.hidden = true, .secondary = true})) {}
Offstage::~Offstage() = default;

BattleOutcome Offstage::fight(BattleData record, std::uint32_t seed,
                              const std::function<void(Battle&)>& watch) {
    // The battle's time limit, in seconds. Casts stop the countdown, so a record with endless casts would
    // otherwise never end.
    constexpr double longest = 10 * MaxWaves * FightTimeMax;
    Stage::Use use(*stage);
    stage->replaceAll(std::make_unique<Scene>());
    auto& battle = stage->scene()->add<Battle>(std::move(record), seed);
    bool over = false, timedOut = false;
    auto end = battle.finished.listen([&] { over = true; });
    auto wave = battle.waveEnded.listen([&] {
        timedOut = !battle.living(ownSide).empty() && !battle.living(battle.GetCurTimes()).empty();
    });
    battle.SetFightAuto(true);
    callBack(watch, battle);
    battle.InitPlayAndNpc();
    battle.begin();
    while (!over && battle.scheduler.now() < longest) stage->frame();
    if (!over) {
        battle.OnTimeOver();
        timedOut = true;
    }
    BattleOutcome outcome{
        battle.record, battle.log(), battle.dice().used(), battle.scheduler.now(), timedOut};
    battle.remove();
    stage->frame();
    return outcome;
}

} // namespace fight
