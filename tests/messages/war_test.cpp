// Messages of the country war.
#include "game/Network/packet/war.h"
#include "game/Network/packet/siege.h"
#include "tests/messages.h"

namespace {

struct WarMessages : Messages {
    /// A reply in which Shu owns all cities. Those at the positions `burning` (from 1, not ids) burn.
    static std::string cities(std::vector<int> burning, int words = 8) {
        std::vector<std::int64_t> states(words);
        for (int position : burning) states[(position - 1) / 32] |= std::int64_t(1) << (position - 1) % 32;
        PackedCities packed{
            states, std::vector<std::int64_t>(254), std::vector<COUNTRY_TYPE>(254, COUNTRY_TYPE_SHU)};
        packed.flags[167] = 5;
        return "[1," + codec::write(packed).serialized() + "]";
    }
    std::string lastBody() { return engine::Json(sent.back().body).serialized(); }
    static constexpr const char* team = "[0,60,141,80011,\"刘备\",100,90,0,1,100,-1,-1,-1,-1]";
};

} // namespace

TEST_F(WarMessages, CityStatesAreUnpackedFromTheirBits) {
    reply(MS_C_BS_ALL_CITY_STATE, cities({167, 168, 254}));
    const WarCities& war = *server_CountryWarAllMesDB;
    for (int city : {167, 170, 256}) EXPECT_EQ(war.GetCityState(CityId(city)), COUNTRYWAR_CITY_BURN) << city;
    for (int city : {1, 166, 171, 255})
        EXPECT_EQ(war.GetCityState(CityId(city)), COUNTRYWAR_CITY_PEACE) << city;
    for (int city : {-1, 0, 168, 169, 257}) EXPECT_FALSE(war.find(CityId(city))) << city;
    EXPECT_TRUE(war.GetCityLockByState2(CityId(170)) && war.find(CityId(170))->Confusion);
    EXPECT_FALSE(war.GetCityCenterByState2(CityId(170)));
    EXPECT_EQ(WarCities::unpack(war.pack())->pack().states, war.pack().states);

    reply(MS_C_BS_ALL_CITY_STATE, cities({1}, 7)); // ignored: seven words are too few for 254 cities
    EXPECT_EQ(war.GetCityState(CityId(1)), COUNTRYWAR_CITY_PEACE);
    // The server may send the 32-bit words as signed numbers.
    EXPECT_EQ(WarCities::unpack({{-1}, std::vector<std::int64_t>(30), std::vector<COUNTRY_TYPE>(30)})
                  ->GetCityState(CityId(30)),
              COUNTRYWAR_CITY_BURN);
}

TEST_F(WarMessages, RequestsHaveTheArgumentOrderTheServersExpect) {
    auto body = [&](auto& message, auto... asked) {
        return message.askQuietly(life, {asked...}), lastBody();
    };
    EXPECT_EQ(body(Packet_GetCountryWarInfo, WatchMode::City, 34), R"(["t0k3n",7,1,34])");
    EXPECT_EQ(body(Packet_GetCountryWarFightData, WatchMode::Fog, CityId(60)), R"(["t0k3n",7,2,60])");
    EXPECT_EQ(body(Packet_GetWarTCList, E_PlayerState_Dart, std::vector{TeamId(0), TeamId(3)}),
              R"(["t0k3n",7,8,2,[0,3]])");
    EXPECT_EQ(body(Packet_GetWarTCList, E_PlayerState_Dart, std::vector<TeamId>()), R"(["t0k3n",7,8,0,[]])");
    EXPECT_EQ(body(Packet_CountryWarMove, TeamId(1), E_PlayerState_Move, std::vector{CityId(3), CityId(2)}),
              R"(["t0k3n",7,1,2,2,[3,2]])");
    EXPECT_EQ(body(Packet_CountryWarStopHighOrder, CityId(34), std::vector{TeamId(2)}),
              R"(["t0k3n",7,1,34,1,[2]])");
    EXPECT_EQ(body(Packet_CountryWarStopHighOrder, CityId(), std::vector<TeamId>()), R"(["t0k3n",7,0])");
    stopWatching(WatchMode::Fog);
    EXPECT_EQ(lastBody(), R"(["t0k3n",7,2,-1])");
    EXPECT_EQ(sent.back().type, TYPE_C_BS);
    reportWarMapLoaded();
    EXPECT_EQ(lastBody(), R"(["t0k3n",7,2])");
    EXPECT_EQ(sent.back().type, TYPE_C_MS);
}

TEST_F(WarMessages, TheMapDataIsAnnouncedOnceAfterThePlayersData) {
    std::string steps;
    auto note = [&](const char* step) { return [&steps, step] { steps += step; }; };
    auto one = warCitiesArrived.listen(note("c")), two = warTeamsArrived.listen(note("t")),
         three = warFogArrived.listen(note("f"));
    std::string rest;
    for (int i = 0; i < 41; ++i) rest += ",[-1,0,0]";
    auto tell = [&] {
        reply(MS_C_BS_ALL_CITY_STATE, cities({}));
        reply(MS_C_ALL_FOG_DATA, "[1,[[1,4,100]" + rest + "]]");
        reply(MS_C_BS_TEAM_MESS, fmt::format("[1,[{}]]", team));
    };
    tell();
    EXPECT_EQ(steps, "");
    EXPECT_EQ(server_CountryWarTeamMesDB->find(TeamId(0))->TeamName, "刘备");
    reply(MS_C_BS_PLAYER_DATA_RETURN, "[1,[2,-1]]");
    tell();
    tell();
    EXPECT_EQ(steps, "cft");
    EXPECT_EQ(server_CountryWarMistyMesDB->at(0).MonsterNums, 4);
    reply(MS_C_ALL_FOG_DATA, "[1,[[9,9,9]]]"); // ignored: there are always 42 regions
    EXPECT_EQ(server_CountryWarMistyMesDB->at(0).MonsterNums, 4);
    UpdateCityMistyState(FogId(0));
    EXPECT_EQ(server_CountryWarMistyMesDB->at(0).MistyIndex, -1);
    resetCaches();
    EXPECT_FALSE(server_CountryWarTeamMesDB->find(TeamId(0)));
}

TEST_F(WarMessages, ChangesAreAppliedOnlyAfterTheMapIsLoaded) {
    reply(MS_C_BS_ALL_CITY_STATE, cities({}));
    reply(MS_C_BS_TEAM_MESS, fmt::format("[1,[{}]]", team));
    std::string heard;
    auto city = warCityChanged.listen([&](CityId id, bool owner, bool state) {
        heard += fmt::format("c{}{:d}{:d} ", id.value, owner, state);
    });
    auto blood = warTeamBloodChanged.listen([&](TeamId id) { heard += fmt::format("b{} ", id.value); });
    auto changed = warTeamChanged.listen([&](TeamId id, bool fresh) {
        heard += fmt::format("t{}{:d} ", id.value, fresh);
    });
    auto army = expeditionMoved.listen([&](const ExpeditionEvent& one, CityId from, CityId to) {
        heard += fmt::format("e{}:{}-{} ", one.Grid.value, from.value, to.value);
    });
    auto push = [&] {
        reply(MS_C_BS_CITY_STATE, "[1,[34,2,1,3]]");
        reply(MS_C_BS_CITY_STATE, "[1,[34,2,2,3]]");
        reply(MS_C_BS_CITY_STATE, "[1,[168,2,2,3]]");
        reply(MS_C_BS_CORPS_PARAM_UPDATE, "[1,0,0,55]");
        reply(MS_C_BS_CORPS_PARAM_UPDATE, "[1,3,0,55]"); // no such team
        reply(MS_C_BS_UPDATE_CORPS_DATA, "[1,[[2,40,0,10004,\"部曲\",100,100,7,1,100,-1,-1,-1,-1]]]");
        reply(MS_C_BS_UPDATE_CORPS_DATA, "[1,[[2,41,0,10004,\"部曲\",100,100,9,1,100,-1,-1,-1,-1]]]");
        reply(MS_C_BS_EXPEDITION_MOVE, "[1,51,3]");
        reply(MS_C_BS_EXPEDITION_DELETE, "[1,51]");
    };
    reply(MS_C_BS_EXPEDITION_DATA, "[1,[[51,1,2],[52,2,9]]]");
    push();
    EXPECT_EQ(heard, "");
    EXPECT_EQ(server_CountryWarAllMesDB->GetCityCountry(CityId(34)), COUNTRY_TYPE_SHU);
    EXPECT_EQ(server_CountryWarTeamMesDB->find(TeamId(0))->TeamBloodCur, 90);

    g_IsUnlockCountryWar = true;
    push();
    reply(MS_C_BS_EXPEDITION_DATA, "[1,[[53,1,7]]]");
    EXPECT_EQ(heard, "c3411 c3400 b0 t21 t20 e51:2-3 e51:3-0 e53:0-7 ");
    EXPECT_TRUE(server_CountryWarAllMesDB->GetCityCenterByState2(CityId(34)));
    EXPECT_EQ(server_CountryWarTeamMesDB->find(TeamId(2))->TeamID, 7);
    EXPECT_EQ(server_CountryWarTeamMesDB->find(TeamId(2))->TeamLevel, 41);
    EXPECT_EQ(server_CountryWarExpeditionMesDB->size(), 2u);
    reply(MS_C_BS_CORPS_MYTHICAL_CREATURES_INFO, "[1,[1,2,6]]");
    reply(MS_C_BS_CORPS_MYTHICAL_CREATURES_INFO, "[1,[9,2,6]]");
    EXPECT_EQ(server_CountryAnimalBuffDB->of(TeamId(1), SpiritBeast_BaiHu), 6);
    reply(MS_C_MERCENARY_STATE, "[1,0,1,1]");
    reply(MS_C_MERCENARY_STATE, "[1,1,0,5]"); // 5 is no valid state, so team 3 keeps its previous one
    for (int ended : {1, 3}) EXPECT_TRUE(server_CountryWarTeamLifeDB->GetTeamLife(TeamId(ended)));
    for (int other : {0, 2}) EXPECT_FALSE(server_CountryWarTeamLifeDB->GetTeamLife(TeamId(other)));
    reply(MS_C_BS_CREATE_MERCENARY_DATA, "[1]"); // ignored: it names no team
    EXPECT_TRUE(server_CountryWarTeamMesDB->find(TeamId(0)));

    // After a reconnect the server sends everything again. The client removes expeditions that are not sent
    // again.
    heard.clear();
    reply(MS_C_BS_PLAYER_DATA_RETURN, "[1,[2,-1]]");
    reply(MS_C_BS_EXPEDITION_DATA, "[1,[[53,1,8]]]");
    reply(MS_C_BS_EXPEDITION_DATA, "[1,[[54,1,3]]]");
    EXPECT_EQ(heard, "e52:9-0 e53:7-0 e53:0-8 e54:0-3 ");
    EXPECT_EQ(server_CountryWarExpeditionMesDB->size(), 2u);
}

TEST_F(WarMessages, InvalidTeamNumbersInRepliesAreRejected) {
    std::string told;
    for (const char* answer : {"[1,[2]]", "[1,[4]]", "[1,[]]", "[0,[1]]"}) {
        Packet_WarSingleFight.ask(life, {CityId(34)}, [&](std::optional<TeamId> team) {
            told += team ? std::to_string(team->value) : "-";
        });
        reply(MS_C_BS_SINGLE_BATTLE_RETURN, answer);
    }
    for (const char* answer : {"[1,3,1]", "[1,4,1]"}) {
        Packet_CountryWarUnlockCell.ask(
            life, {TeamId(3)},
            [&](TeamId team, bool free) { told += fmt::format(" {}{:d}", team.value, free); },
            [&](int) { told += " ?"; });
        reply(MS_C_BS_RELEASE_PRISON_RESULT, answer);
    }
    EXPECT_EQ(told, "2--- 31 ?");
    EXPECT_FALSE(notes.overlay);
}

TEST_F(WarMessages, EveryMarchOrderGetsItsOwnReply) {
    std::string gone;
    for (auto order : {"0a", "2b", "0c", "1d", "0e"})
        Packet_CountryWarMove.askQuietly(life, {TeamId(order[0] - '0'), E_PlayerState_Move, {CityId(3)}},
                                         [&, order] { gone += order[1]; });
    reply(MS_C_BS_MOVE_RESULT, "[1,[2,1]]");
    reply(MS_C_BS_MOVE_RESULT, "[1,[0,0]]"); // refuses order a
    reply(MS_C_BS_MOVE_RESULT, "[1,[0,1]]");
    reply(MS_C_BS_MOVE_RESULT, "[0,0]"); // names no team: refuses d, the oldest pending order
    reply(MS_C_BS_MOVE_RESULT, "[1,[1,1]]");
    reply(MS_C_BS_MOVE_RESULT, "[1,[0,1]]");
    reply(MS_C_BS_MOVE_RESULT, "[1,[0,1]]");
    EXPECT_EQ(gone, "bce");
}

TEST_F(WarMessages, AHighOrdersResultIsNotMistakenForAReply) {
    bool done = false;
    int ended = 0;
    auto listening = server_BloorOrDefenseResultDB.changed.listen([&](Change) { ++ended; });
    Packet_CountryWarStopHighOrder.askQuietly(life, {CityId(34), {TeamId(0)}}, [&](bool now) { done = now; });
    reply(MS_C_BS_PLAYER_BLOOD_RETURN, "[1,2,0,3,120,80,[[1,5000]],[[208,2]]]");
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(server_BloorOrDefenseResultDB->win, -1);
    EXPECT_EQ(server_BloorOrDefenseResultDB->ItemReWard.at(0).id, ItemId(208));
    EXPECT_FALSE(done);
    reply(MS_C_BS_PLAYER_BLOOD_RETURN, "[1,1,1]");
    EXPECT_TRUE(done);
    reply(MS_C_BS_PLAYER_BLOOD_RETURN, "[1]"); // ignored: too short to tell a reply from a result
    EXPECT_EQ(ended, 1);
}

TEST_F(WarMessages, WatchedRoundsAreQueuedInOrder) {
    auto round = [](int win) {
        return fmt::format(
            "[1,0,34,[[10004,2,\"甲\",\"\",9,100,60,40,3],[10005,1,\"乙\",\"\",9,100,0,100,2]],{},8,60]",
            win);
    };
    std::string told;
    auto watch = [&](WatchMode mode, int target) {
        Packet_GetCountryWarInfo.ask(life, {mode, target}, [&](bool there) { told += there ? "+" : "-"; });
    };
    watch(WatchMode::City, 34);
    reply(MS_C_BS_LOOK_RESULT, round(1)); // ignored: the map is not loaded yet
    EXPECT_TRUE(server_getCountryWarInfo->rounds.empty());
    g_IsUnlockCountryWar = true;
    watch(WatchMode::Fog, 0);
    reply(MS_C_BS_LOOK_RESULT, round(1));
    reply(MS_C_BS_LOOK_RESULT, round(0));
    ASSERT_EQ(server_getCountryWarInfo->rounds.size(), 2u);
    EXPECT_EQ(server_getCountryWarInfo->rounds[0].nWin, 1);
    EXPECT_EQ(server_getCountryWarInfo->rounds[0].fightDB[1].nHPConsume, 100);
    server_getCountryWarInfo.edit().DeleteBufferTableDB();
    EXPECT_EQ(server_getCountryWarInfo->rounds[0].nWin, 0);
    stopWatching(WatchMode::City);
    reply(MS_C_BS_LOOK_RESULT, round(1));
    EXPECT_EQ(server_getCountryWarInfo->rounds.size(), 1u);
    watch(WatchMode::City, 34);
    reply(MS_C_BS_LOOK_RESULT, "[0,0]");
    EXPECT_EQ(told, "++-");
    EXPECT_FALSE(notes.overlay);
}

TEST_F(WarMessages, FogRepliesNeedALoadedMapAndCountryDataARequest) {
    std::vector<int> results;
    Packet_CountryWarBeginMistyWar.ask(
        life, {FogId(3), {TeamId(0)}}, [&](MistyWarResult one) { results.push_back(int(one)); });
    reply(MS_C_CORPS_START_FOG_WAR_RETURN, "[1,1]");
    EXPECT_FALSE(notes.overlay);
    EXPECT_TRUE(results.empty());
    g_IsUnlockCountryWar = true;
    reply(MS_C_CORPS_START_FOG_WAR_RETURN, "[1,2]");
    EXPECT_EQ(results, std::vector{2});

    reply(MS_C_BS_QUERY_COUNTRY_INFO_RETURN, "[1,[2,3,9,2800,1,\"a\",1,2,\"b\",2],[1,4,5],[3,6,7]]");
    EXPECT_FALSE(server_countryLevelUpDB);
    Packet_GetCountryLevelUpData.ask(life, {COUNTRY_TYPE_SHU});
    reply(MS_C_BS_QUERY_COUNTRY_INFO_RETURN, "[1,[2,3,9,2800,1,\"a\",1,2,\"b\",2],[1,4,5],[3,6,7]]");
    EXPECT_EQ(server_countryLevelUpDB->Exp, 2800);
    EXPECT_EQ(server_countryLevelUpDB->Enemy_2.Level, 6);

    for (auto [code, said] : {std::pair{1, "1479"}, {3, "1481"}, {4, ""}}) {
        notes.said.clear();
        Packet_RewardGet.ask(life, {-1});
        reply(MS_C_BS_REWARD_RETURN, fmt::format("[0,{}]", code));
        EXPECT_EQ(notes.said, said);
        EXPECT_FALSE(notes.overlay);
    }
    int entered = 0;
    Packet_CountryWarLoadFinish.ask(life, {}, [&](WarEntry) { ++entered; });
    reply(MS_C_LOGIN_BS_UP, "[1,1]");
    reply(MS_C_LOGIN_BS_UP, "[1,1]");
    EXPECT_EQ(entered, 2);
}
