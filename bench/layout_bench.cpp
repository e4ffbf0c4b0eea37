// How long it takes to read a layout, to build a screen from it, and to scroll a list.
#include <benchmark/benchmark.h>

#include "engine/layout.h"
#include "engine/scroll.h"
#include "engine/stage.h"

using namespace engine;

namespace {

struct Bench {
    Stage stage{{.title = "bench", .hidden = true, .clock = {}}};
    Bench() { stage.replaceAll(std::make_unique<Scene>()); }
};

void readBag(benchmark::State& state) {
    Bench bench;
    for (auto _ : state) {
        LayoutFiles files(bench.stage.content);
        benchmark::DoNotOptimize(files.read("ItemListLayer"));
    }
}
BENCHMARK(readBag)->Unit(benchmark::kMicrosecond);

void buildBag(benchmark::State& state) {
    Bench bench;
    auto first = Layout::load("ItemListLayer"); // keeps the layout's pictures loaded between the runs
    for (auto _ : state) benchmark::DoNotOptimize(Layout::load("ItemListLayer"));
}
BENCHMARK(buildBag)->Unit(benchmark::kMicrosecond);

/// One frame of scrolling through a list of 200 rows.
void scrollList(benchmark::State& state) {
    Bench bench;
    auto& list = bench.stage.scene()->add(std::make_unique<ListView>(Size{500, 500}));
    for (int i = 0; i < 200; ++i) {
        auto row = Layout::load("ItemListLayer");
        row->size = {500, 90};
        list.append(std::move(row));
    }
    float percent = 0;
    for (auto _ : state) {
        list.scrollTo({0, percent = percent > 99 ? 0 : percent + .1f});
        bench.stage.frame();
    }
}
BENCHMARK(scrollList)->Unit(benchmark::kMicrosecond);

} // namespace
