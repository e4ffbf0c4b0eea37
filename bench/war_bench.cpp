// What the map of the war costs besides its frames: the longest search for a route, and building the map.
#include <benchmark/benchmark.h>

#include "tests/warmap.h"

namespace {

/// From one corner of the land to the other, with nothing in the way, so that every city is looked at.
void routeAcrossTheMap(benchmark::State& state) {
    WarCities cities;
    cities.assign(war::cities().size(), {COUNTRYWAR_CITY_PEACE, COUNTRY_TYPE_SHU});
    FogSlots fog;
    war::Front front{cities, fog, COUNTRY_TYPE_SHU};
    for (auto _ : state)
        if (front.PathFinding(CityId(2), CityId(241)).way.empty()) state.SkipWithError("there is no route");
}
BENCHMARK(routeAcrossTheMap)->Unit(benchmark::kMillisecond);

/// The work behind the loading screen, without its pictures.
void buildingTheMap(benchmark::State& state) {
    PlayedGame game;
    game.enter();
    goToWar(game);
    for (auto _ : state) war::CountryWarScene map(chengdu);
}
BENCHMARK(buildingTheMap)->Iterations(10)->Unit(benchmark::kMillisecond);

} // namespace
