// Opens and uses the map of the country war, for tests, pictures and benchmarks.
#pragma once

#include "game/Login/LoadingNewLayer.h"
#include "game/Main/CountryWar/CountryWarScene.h"
#include "game/Main/CountryWar/doors.h"
#include "game/Main/CountryWar/host.h"
#include "server/world/war.h"
#include "tests/game.h"

/// The capital of Shu, the kingdom of the lord in the tests.
inline constexpr CityId chengdu(100);

inline war::CountryWarScene& warMap() {
    if (!war::Host::current().map()) throw std::runtime_error("there is no map of the war");
    return *war::Host::current().map();
}

/// Opens the map, scrolled to `city` if one is given, and waits until it has loaded.
inline void goToWar(PlayedGame& game, CityId city = {}) {
    war::OpenCountryWarMap(city);
    game.waitUntil([&] {
        // The type matters: on the map, the markers of the first team's road have the same tag.
        return game.find("ScrollView_Map") && !game.find<LoadingNewLayer>(std::to_string(layerLoading_Tag));
    });
}

/// Gives the lord all four teams, on the server and on the map, which must be open.
inline void fillTeams(PlayedGame& game, const std::string& account = "liubei1") {
    Player& lord = game.server.lord(account);
    for (TeamId number(1); exists(number); ++number.value) {
        WarTeams& teams = War::of(lord).teams;
        if (teams.find(number)) continue;
        TeamRecord team = teams.front();
        team.TeamIndex = number;
        team.TeamRes = table("general").getArrDataByField("Type", 4).at(number.value).id<GeneralId>();
        teams.put(team);
        pushTeam(lord, team);
    }
    game.settle();
}

/// Scrolls to a city and taps it.
inline void tapCity(PlayedGame& game, CityId city) {
    warMap().MoveToHeroPt(city);
    game.pass(.6);
    game.tap("12000/" + std::to_string(city.value));
}
