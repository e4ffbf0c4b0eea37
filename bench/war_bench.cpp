// The war map: the longest route search, and building the map. frame_bench.cpp measures its frames.
#include <benchmark/benchmark.h>

#include "tests/warmap.h"

namespace {

/// From corner to corner of a map without obstacles, so that the search visits every city.
void routeAcrossTheMap(benchmark::State& state) {
    WarCities cities;
    cities.assign(war::cities().size(), {COUNTRYWAR_CITY_PEACE, COUNTRY_TYPE_SHU});
    FogSlots fog;
    war::Front front{cities, fog, COUNTRY_TYPE_SHU};
    for (auto _ : state)
        if (front.PathFinding(CityId(2), CityId(241)).way.empty()) state.SkipWithError("there is no route");
}
BENCHMARK(routeAcrossTheMap)->Unit(benchmark::kMillisecond);

/// Builds the war map, as the game does behind the loading screen, but without loading pictures.
void buildingTheMap(benchmark::State& state) {
    PlayedGame game;
    game.enter();
    goToWar(game);
    for (auto _ : state) war::CountryWarScene map(chengdu);
}
BENCHMARK(buildingTheMap)->Iterations(10)->Unit(benchmark::kMillisecond);

} // namespace
