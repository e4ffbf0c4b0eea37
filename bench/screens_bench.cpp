// Opens every screen of tests/round.h for a lord with full lists. Measures each screen's slowest frame, and
// the memory that a hundred openings leave behind. Also measures the memory that a hundred battles leave
// behind.
//     work_ms    slowest frame of the first opening, without drawing: should be under 16
//     drawn_ms   slowest frame of the second opening, with drawing; the pictures are loaded by then
//     left_KB    memory allocated during the hundred openings or battles and not freed
#include <benchmark/benchmark.h>

#include <algorithm>

#include "bench/meter.h"
#include "game/serverDB/DataTable.h"
#include "server/world/progress.h"
#include "tests/battles.h"
#include "tests/round.h"
#include "tests/sight.h"

using namespace engine;

namespace {

constexpr int repetitions = 100;

void fillLists(Player& lord) {
    for (TableRow item : table("item").rows())
        if (lord.items.size() < 300) lord.addItem(item.id<ItemId>(), 99);
    for (TableRow piece : table("equipt").rows())
        if (lord.equips.size() < 200) lord.addEquip(piece.id<EquipId>());
    for (TableRow general : table("general").getArrDataByField("Type", 4))
        if (std::ranges::count(lord.generals, general.id<GeneralId>(), &GeneralRecord::ItemID) == 0)
            lord.addGeneral(general.id<GeneralId>());
}

struct SlowestFrame {
    double work = 0, drawn = 0;

    /// Taps a widget and measures each frame of the following second, leaving out the built-in server's work.
    void tap(PlayedGame& game, std::string_view path) {
        game.scrollTo(path);
        Vec point = sight::pointThatReaches(*game.shown(path)).value();
        game.stage.draw();
        for (int frame = 0; frame < 60; ++frame) {
            finishDrawing();
            game.server.pump();
            double start = cpuSeconds();
            if (frame < 2) game.stage.touches.finger(frame ? TouchPhase::Ended : TouchPhase::Began, point);
            game.transport->UpNetWork();
            game.stage.frame();
            work = std::max(work, cpuSeconds() - start);
            game.stage.draw();
            drawn = std::max(drawn, cpuSeconds() - start);
        }
    }
};

/// Calls `once` a hundred times to fill all caches, and then a hundred times more. Reports the memory that
/// the second hundred calls leave behind.
void reportLeftMemory(benchmark::State& state, PlayedGame& game, const std::function<void()>& once) {
    game.server.onRequest = {}; // otherwise PlayedGame would record every request
    for (int i = 0; i < repetitions; ++i) once();
    double before = allocatedMemory();
    for (auto _ : state) once();
    state.counters["left_KB"] = (allocatedMemory() - before) * 1e3;
}

void opening(benchmark::State& state, const Stop& stop, bool inTown) {
    PlayedGame game;
    fillLists(game.server.lord("liubei1"));
    game.enter();
    if (inTown) game.tap("14013");
    auto leave = [&] {
        for (std::string_view path : stop.out) game.tap(path);
    };
    SlowestFrame first, again;
    for (SlowestFrame* visit : {&first, &again}) {
        for (std::string_view path : stop.in) visit->tap(game, path);
        leave();
    }
    state.counters["work_ms"] = first.work * 1e3;
    state.counters["drawn_ms"] = again.drawn * 1e3;
    reportLeftMemory(state, game, [&] {
        for (std::string_view path : stop.in) game.tap(path);
        leave();
    });
}

void battles(benchmark::State& state) {
    PlayedGame game;
    game.enter();
    reportLeftMemory(state, game, [&] {
        Player& lord = game.server.lord("liubei1");
        lord.main.tili = 100, lord.main.exp = 0;
        lord.pushChanges();
        Progress::of(lord).normal[3].Point[2].Times = 0;
        pushProgress(lord, DungeonsType::Normal);
        game.tap("14016");
        for (auto path : {"Button_Left", "point_3/pointImg", "Button_StartFight"}) game.tap(path);
        fightToTheEnd(game);
        game.pass(1);
        game.tap("Button_Close");
    });
}
BENCHMARK(battles)->Iterations(repetitions)->Unit(benchmark::kMillisecond);

const bool registered = [] {
    for (auto [round, inTown] : {std::pair{&cityRound, false}, {&townRound, true}})
        for (const Stop& stop : *round)
            benchmark::RegisterBenchmark(("opening/" + std::string(stop.name)).c_str(), opening, stop, inTown)
                ->Iterations(repetitions)
                ->Unit(benchmark::kMillisecond);
    return true;
}();

} // namespace
