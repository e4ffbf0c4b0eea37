// Prepares sieges, teams and cities of the country war, for tests and pictures.
#pragma once

#include "game/Network/PacketCmd.h"
#include "game/Network/packet/siege.h"
#include "server/answers.h"
#include "tests/warmap.h"

/// Two towns of Shu near its capital.
inline constexpr CityId guangduTown(103), hanjiaTown(97);

inline Player& warLord(PlayedGame& game) { return game.server.lord("liubei1"); }

/// Logs in and opens the map, with all four teams.
inline void openWarWithTeams(PlayedGame& game) {
    game.enter();
    goToWar(game);
    fillTeams(game);
    game.pass(.3);
}

inline void setCity(PlayedGame& game, CityId city, COUNTRY_TYPE owner, COUNTRYWAR_CITY_STATE state) {
    changeCity(warLord(game), city, owner, state);
    game.settle();
}

/// Changes a team on the server, which notifies the client.
inline void changeTeam(PlayedGame& game, int team, const std::function<void(TeamRecord&)>& change) {
    TeamRecord& record = *War::of(warLord(game)).teams.find(TeamId(team));
    change(record);
    pushTeam(warLord(game), record);
    game.pass(.2);
}

inline void jail(PlayedGame& game, int team, Count seconds) {
    changeTeam(game, team, [&](TeamRecord& record) {
        record.TeamState = E_PlayerState_Cell;
        record.TeamBloodWCity = CityId(-1);
        record.CellTime = warLord(game).clock.now() + seconds;
    });
}

/// Opens the ring of buttons around a city and waits until it is complete.
inline void openRing(PlayedGame& game, CityId city) {
    warMap().closeRing();
    tapCity(game, city);
    game.pass(1);
}

/// Starts a siege of 广都屯田, defended by the lord's first `teams` teams against `attackers` teams.
inline void defendTown(PlayedGame& game, int teams, Count attackers = 8) {
    Player& lord = warLord(game);
    setCity(game, guangduTown, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_BURN);
    findOrStartBattle(lord, WatchMode::City, guangduTown.value)->others[0] = attackers;
    for (int team = 0; team < teams; ++team)
        stopTeam(lord, *War::of(lord).teams.find(TeamId(team)), guangduTown);
    game.settle();
}

inline void watchTown(PlayedGame& game) {
    openRing(game, guangduTown);
    game.tap("btn_gz");
}

/// Pushes the result of the watched battle.
inline void pushResult(PlayedGame& game, const WarResult& result) {
    warLord(game).pushBody(MS_C_BS_BATTLE_RESULT, replyFields(result).body);
    game.pass(.1);
}
