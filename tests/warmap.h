// The country war for tests, pictures and benchmarks: the way onto its map, and what is done there again and
// again.
#pragma once

#include "game/Main/CountryWar/CountryWarScene.h"
#include "game/Main/CountryWar/doors.h"
#include "game/Main/CountryWar/host.h"
#include "server/answers/war.h"
#include "tests/game.h"

/// The lord of the tests is of Shu; this is his capital.
inline constexpr CityId chengdu(100);

inline war::CountryWarScene& warMap() {
    if (!war::Host::current().map()) throw std::runtime_error("there is no map of the war");
    return *war::Host::current().map();
}

/// From the city onto the map, when it has loaded.
inline void goToWar(PlayedGame& game, CityId city = {}) {
    war::OpenCountryWarMap(city);
    game.waitUntil([&] {
        return game.find("ScrollView_Map") && !game.find(std::to_string(layerLoading_Tag));
    });
}

/// Gives the lord, who is on the map, all four teams; the server has them too.
inline void fillTeams(PlayedGame& game, const std::string& account = "liubei1") {
    Player& lord = game.server.lord(account);
    for (TeamId number(1); exists(number); ++number.value) {
        WarTeams& teams = War::of(lord).teams;
        if (teams.find(number)) continue;
        TeamRecord team = teams.front();
        team.TeamIndex = number;
        team.TeamRes = table("general").getArrDataByField("Type", 4).at(number.value).id<GeneralId>();
        teams.put(team);
        showTeam(lord, team);
    }
    game.settle();
}

/// Scrolls to a city and taps it.
inline void tapCity(PlayedGame& game, CityId city) {
    warMap().MoveToHeroPt(city);
    game.pass(.6);
    game.tap("12000/" + std::to_string(city.value));
}
