// How long the game takes to start and to load figures, as on a player's machine.
#include <SDL.h>
#include <benchmark/benchmark.h>

#include <deque>

#include "engine/figure.h"
#include "engine/files.h"
#include "engine/json.h"
#include "engine/stage.h"
#include "game/client.h"
#include "game/serverDB/DataTable.h"
#include "server/channel.h"

using namespace engine;

namespace {

/// An offscreen window. Unlike a hidden stage, it loads files in background threads, as in the real game.
Stage::Options window() {
    SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1);
    SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
    return {.title = "bench", .hidden = false, .clock = {}};
}

void startEngine(benchmark::State& state) {
    for (auto _ : state) {
        Stage stage(window());
        stage.replaceAll(std::make_unique<Scene>());
        stage.frame();
        stage.draw();
    }
}
BENCHMARK(startEngine)->Unit(benchmark::kMillisecond)->UseRealTime();

/// Loads all design tables: TSV files, and one JSON file with the roads of the war map.
void loadDesignTables(benchmark::State& state) {
    addContent("content");
    std::size_t count = 0;
    for (auto _ : state) {
        std::deque<DataTable> tables;
        for (const auto& file :
             std::filesystem::directory_iterator(findContent("tables/coin.tsv").parent_path())) {
            std::string text = *readContent("tables/" + file.path().filename().string());
            if (file.path().extension() == ".json")
                benchmark::DoNotOptimize(Json::parse(text));
            else
                tables.emplace_back(file.path().stem().string(), std::move(text));
        }
        count = tables.size() + 1;
    }
    state.counters["tables"] = double(count);
}
BENCHMARK(loadDesignTables)->Unit(benchmark::kMillisecond);

/// From launch to the first frame of the start scene, including the built-in server.
void startGame(benchmark::State& state) {
    for (auto _ : state) {
        Stage stage(window());
        Dice dice;
        Server server(stage.clock, dice);
        LocalChannel channel(stage.scheduler, &server);
        auto sockets = openSockets();
        Client client(
            stage, {*sockets, channel, dice, {}, {}}, {.g_GSIP = "127.0.0.1", .g_GSPort = server.port()});
        client.start();
        stage.frame();
        stage.draw();
    }
}
BENCHMARK(startGame)->Unit(benchmark::kMillisecond)->UseRealTime();

void loadFigures(benchmark::State& state) {
    std::vector<std::string> names;
    auto index = Json::parse(*readContent("index.json"));
    for (auto& [name, facts] : (*index)["figures"].fields())
        if (name.starts_with("figure/") && facts["slots"].list().size() > 15 &&
            std::ssize(names) < state.range(0))
            names.push_back(name);
    for (auto _ : state) {
        state.PauseTiming();
        auto made = std::make_unique<Stage>(window());
        Stage& stage = *made;
        stage.replaceAll(std::make_unique<Scene>());
        state.ResumeTiming();
        std::size_t loaded = 0;
        double longest = 0;
        stage.figures.load(names, [&](auto&) { ++loaded; });
        while (loaded < names.size()) {
            auto start = std::chrono::steady_clock::now();
            stage.frame();
            longest = std::max(
                longest, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
            SDL_Delay(1);
        }
        state.counters["longest_frame_ms"] = longest * 1e3;
        state.counters["textures_MB"] = double(stage.pictures.memory()) / 1e6;
        state.PauseTiming();
        made.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(loadFigures)->Arg(130)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

} // namespace
