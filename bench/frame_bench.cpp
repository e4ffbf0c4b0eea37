// The cost of a frame, compared with sending the same draw calls directly to the graphics library.
#include <benchmark/benchmark.h>

#include <random>
#include <vector>

#include "bench/meter.h"
#include "engine/figure.h"
#include "engine/label.h"
#include "engine/sprite.h"
#include "engine/stage.h"
#include "game/Main/CountryWar/camera.h"
#include "tests/battles.h"
#include "tests/warmap.h"

using namespace engine;

namespace {

const char* people[] = {"guanyu", "zhangfei", "zhaoyun", "machao",     "huangzhong",
                        "caocao", "liubei",   "sunquan", "zhugeliang", "lvbu"};

struct Crowd {
    Stage stage{{.title = "bench", .hidden = true, .clock = {}}};
    std::mt19937 dice{7};

    Vec place() { return {float(dice() % 1140), float(dice() % 640)}; }
    Crowd() { stage.replaceAll(std::make_unique<Scene>()); }

    void sprites(int count) {
        const char* names[] = {
            "icon/银币", "icon/元宝", "icon/银币袋", "icon/小经验丹", "icon/肉包子", "icon/烤鸡腿"};
        for (int i = 0; i < count; ++i) {
            auto& one = stage.scene()->add<Sprite>(names[i % 6]);
            one.position = place();
            one.scale = {.4f, .4f};
            one.run(forever(rotateBy(2, 360)));
            one.run(forever(sequence(moveBy(1, {40, 10}), moveBy(1, {-40, -10}))));
        }
    }
    void figures(int count) {
        for (int i = 0; i < count; ++i) {
            auto& one = stage.scene()->add<Figure>(people[i % 10]);
            one.position = place();
            one.play(i % 3 ? "run" : "attack");
            one.onMovement = [&one](MovementEvent what, auto&) {
                if (what == MovementEvent::Complete) one.play("attack");
            };
        }
    }
    void labels(int count) {
        for (int i = 0; i < count; ++i) {
            auto& one = stage.scene()->add<Label>(
                "第" + std::to_string(i) + "名 桃园三结义", TextStyle{.outlineWidth = i % 2 ? 1.5f : 0});
            one.position = place();
        }
    }
};

/// Measures whole frames, and their draw calls alone (`bare`).
void measure(Stage& stage, benchmark::State& state) {
    for (int i = 0; i < 20; ++i) stage.frame(), stage.draw(), finishDrawing();
    double update = 0, whole = 0, bare = 0;
    std::size_t calls = 0;
    for (auto _ : state) {
        double start = cpuSeconds();
        stage.frame();
        double updated = cpuSeconds();
        stage.draw();
        double drawn = cpuSeconds();
        finishDrawing();

        std::vector<Call> same = recordCalls(stage);
        calls = same.size();
        finishDrawing();
        double again = cpuSeconds();
        repeatCalls(same);
        bare += cpuSeconds() - again;
        whole += drawn - start;
        update += updated - start;
        state.SetIterationTime(drawn - start);
        finishDrawing();
    }
    auto each = [&](double seconds) {
        return benchmark::Counter(seconds * 1e3 / double(state.iterations()));
    };
    state.counters["update_ms"] = each(update);
    state.counters["bare_ms"] = each(bare);
    state.counters["calls"] = double(calls);
    state.counters["times_bare"] = whole / bare;
}

void crowdedFrame(benchmark::State& state) {
    Crowd crowd;
    crowd.sprites(int(state.range(0)));
    crowd.figures(int(state.range(1)));
    crowd.labels(int(state.range(2)));
    measure(crowd.stage, state);
}
BENCHMARK(crowdedFrame)
    ->ArgNames({"sprites", "figures", "labels"})
    ->Args({1000, 40, 300})
    ->Args({1000, 0, 0})
    ->Args({0, 40, 0})
    ->Args({0, 0, 300})
    ->Args({0, 0, 0})
    ->Iterations(100)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

/// A full battle with its HUD, five generals and a guardian per side. Measures the average time of a frame
/// after 8 s, the time of the slowest other frame (`worst_ms`), and how much more memory the game needs than
/// with an empty window. That includes the city, which stays loaded during the battle.
void battle(benchmark::State& state) {
    PlayedGame game;
    game.stage.show();
    game.stage.draw();
    double before = residentMemory();
    game.enter();
    fight::Battle& fought = challenge(game);
    double worst = 0;
    auto playUntil = [&](auto reached) {
        while (!reached()) {
            double start = cpuSeconds();
            game.stage.frame();
            game.stage.draw();
            worst = std::max(worst, cpuSeconds() - start);
            finishDrawing();
        }
    };
    game.stage.draw(); // not measured: for players, the loading screen covers this slow first frame
    playUntil([&] { return fought.scheduler.now() > 8; });
    measure(game.stage, state);
    playUntil([&] { return fought.GetFightEnd(); });
    state.counters["worst_ms"] = worst * 1e3;
    state.counters["textures_MB"] = double(game.stage.pictures.memory()) / 1e6;
    state.counters["memory_MB"] = residentMemory() - before;
}
BENCHMARK(battle)->Iterations(100)->UseManualTime()->Unit(benchmark::kMillisecond);

/// Measures the average time of a frame in the main city, and the memory that the city needs.
void city(benchmark::State& state) {
    PlayedGame game;
    game.stage.show();
    game.stage.draw();
    double before = residentMemory();
    game.enter();
    measure(game.stage, state);
    state.counters["textures_MB"] = double(game.stage.pictures.memory()) / 1e6;
    state.counters["memory_MB"] = residentMemory() - before;
}
BENCHMARK(city)->Iterations(100)->UseManualTime()->Unit(benchmark::kMillisecond);

/// The war map while it scrolls and four teams march, after every area has been shown once.
void warMapScrolling(benchmark::State& state) {
    PlayedGame game;
    game.stage.show();
    game.stage.draw();
    double before = residentMemory();
    game.enter();
    game.stage.draw();
    goToWar(game);
    fillTeams(game);
    for (int area = 1; area <= war::areas; ++area) {
        warMap().MoveToPt(war::middleOf(area));
        game.pass(.7);
        game.stage.draw();
    }
    warMap().zhaoji(CityId(167));
    game.pass(1);
    warMap().run(every(.25, [] { warMap().MoveToPt(warMap().state.teams.GetCurPt(TeamId(0))); }));
    game.pass(1);
    measure(game.stage, state);
    state.counters["textures_MB"] = double(game.stage.pictures.memory()) / 1e6;
    state.counters["memory_MB"] = residentMemory() - before;
}
BENCHMARK(warMapScrolling)->Iterations(100)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
