// Battles without graphics. The counter "faster" is how many times faster they run than on the screen: it
// should be at least 5,000.
#include <benchmark/benchmark.h>

#include "game/Fight/FightServer.h"
#include "game/Fight/offstage.h"
#include "server/world/fights.h"
#include "server/world/others.h"

namespace {

/// A ranked contest with five generals and a guardian on each side.
ServerBattle fullContest() {
    return {SceneId(1000), PointIndex(1), 1, otherLord(100).lineUp(), otherLord(101).lineUp()};
}

void fightInMemory(benchmark::State& state, fight::BattleData record) {
    fight::Offstage offstage;
    double seconds = 0;
    std::uint32_t seed = 0;
    for (auto _ : state) seconds += offstage.fight(record, ++seed).seconds;
    state.counters["faster"] = {seconds, benchmark::Counter::kIsRate};
}

void contestInMemory(benchmark::State& state) {
    fightInMemory(state, *fight::InitServerPKData(fullContest()));
}
BENCHMARK(contestInMemory)->Unit(benchmark::kMillisecond);

void threeWavesInMemory(benchmark::State& state) {
    fightInMemory(
        state, *fight::InitServerFightData({SceneId(11000), PointIndex(15), 1, {}, fullContest().team}));
}
BENCHMARK(threeWavesInMemory)->Unit(benchmark::kMillisecond);

/// A whole battle on the built-in server, including the time to create the stage and load the figures.
void serverDecides(benchmark::State& state) {
    engine::Dice dice(1);
    for (auto _ : state) {
        ServerBattle battle = fullContest();
        benchmark::DoNotOptimize(fightBattle(battle, dice));
    }
}
BENCHMARK(serverDecides)->Unit(benchmark::kMillisecond);

} // namespace
