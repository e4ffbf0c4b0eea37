// Messages of the legion: members, technologies, welfare, mercenaries, spirit beasts and prison.
#include "game/Network/packet/corps.h"
#include "game/Network/packet/prison.h"
#include "game/Network/packet/science.h"
#include "game/Network/packet/spirit.h"
#include "game/serverDB/gains.h"
#include "game/serverDB/mercenary.h"
#include "tests/messages.h"

using Corps = Messages;

TEST_F(Corps, RequestsHaveTheArgumentsTheServersExpect) {
    auto body = [&](auto& request, auto asked) {
        request.ask(life, asked);
        return engine::Json(sent.back().body).serialized();
    };
    EXPECT_EQ(body(Packet_CreateCorps, std::tuple{"虎贲", ImageId(203)}), R"(["t0k3n",7,"虎贲",203,2])");
    EXPECT_EQ(body(Packet_CorpsFindOne, std::tuple{CorpsId(31)}), R"(["t0k3n",7,1,31])");
    EXPECT_EQ(body(Packet_CorpsGetList, std::tuple{Applications::Received}), R"(["t0k3n",7,1,2])");
    EXPECT_EQ(body(Packet_CorpsApplyOperator, std::tuple{PlayerId(9), true}), R"(["t0k3n",7,9,1])");
    EXPECT_EQ(
        body(Packet_CorpsSettingInfo, std::tuple{CorpsSettingKind::NeedLevel, "30"}), R"(["t0k3n",7,4,30])");
    EXPECT_EQ(
        body(Packet_CorpsSettingInfo, std::tuple{CorpsSettingKind::Notice, "30"}), R"(["t0k3n",7,7,"30"])");
    EXPECT_EQ(body(Packet_AniCountryInfo, std::tuple{}), R"(["t0k3n",7])");
    EXPECT_EQ(sent.back().type, TYPE_C_MS);
}

TEST_F(Corps, RepliesFillTheLegionsRecords) {
    reply(MS_C_CORPS_GET_INFO, R"([1,[31,"虎贲",3,20,10,203,2,"简介",1,900,12000,"公告",54321,17]])");
    EXPECT_EQ(server_CorpsGetInfoDB->m_uCorpsMoney, 12000);
    EXPECT_EQ(server_CorpsGetInfoDB->m_notice, "公告");
    EXPECT_EQ(server_CorpsGetInfoDB->cur_num, 17);

    for (auto kind : {Applications::Sent, Applications::Received}) Packet_CorpsGetList.ask(life, {kind});
    reply(MS_C_CORPS_GET_LIST, R"([1,[[31,"虎贲",3,20,10,203,2,"简介",1,17]]])");
    EXPECT_EQ(server_CorpsGetListDB->sent.at(0).cur_num, 17);
    reply(MS_C_CORPS_GET_LIST, R"([1,[[9,0,45,"1001",7000,0,0,0,0,0]]])");
    EXPECT_TRUE(server_CorpsGetListDB->sent.empty());
    EXPECT_EQ(server_CorpsGetListDB->received.at(0).name, "1001");
    reply(MS_C_CORPS_GET_LIST, "[1]");
    EXPECT_TRUE(server_CorpsGetListDB->received.empty());

    reply(MS_C_CORPS_GET_MEMBER_LIST,
          R"([1,[[9,141,45,7000,1,1700000000,30,400,"甲"],[10,0,5,70,77,0,0,0,"乙"]]])");
    EXPECT_EQ(server_CorpsMember->at(0).totalContibute, 400);
    EXPECT_EQ(server_CorpsMember->at(0).position, CorpsOfficial::Deputy);
    EXPECT_EQ(server_CorpsMember->at(1).position, CorpsOfficial::Member);
}

TEST_F(Corps, RefusalsShowTheMessageOfTheirCode) {
    struct Case {
        int reply;
        const char* body;
        const char* said;
    };
    for (auto [id, body, said] : std::initializer_list<Case>{
             {MS_C_CORPS_CREATE, "[0,1059,725]", "1475 0 12 5"},
             {MS_C_CORPS_CREATE, "[0,1023]", "113 元宝"},
             {MS_C_CORPS_APPLY, "[0,1059,90061]", "1475 25 1 1"},
             {MS_C_CORPS_APPLY, "[0,1063]", "1408"},
             {MS_C_CORPS_GET_MEMBER_LIST, "[0,1045]", " 军团不存在"},
             {MS_C_CORPS_LEAVE, "[0,7]", ""},
             {MS_C_CORPS_EXPEL, "[0,7]", "1646"},
             {MS_C_CORPS_SCIENCE_UP, "[0,1220,4,3]", "1482 军团食堂科技 3"},
             {MS_C_CORPS_SCIENCE_UP, "[0,46]", "读取配置表失败"},
             {MS_C_CORPS_SCIENCE_UP, "[0,47]", ""},
             {MS_C_CORPS_SCIENCE_MESS_GET, "[0,1006]", "1621"},
             {MS_C_MERCENARY_HIRE, "[0,1066]", "1615"},
             {MS_C_MERCENARY_REFRESH_RESERVE, "[0,1066]", "1066"},
             {MS_C_ANIMAL_GET_PRESTIGE, "[0,1054]", "1054"},
             {MS_C_ACTIVATE_JALL_GRID, "[0,1225]", "1225"},
             {MS_C_CATCH_LIST, "[0]", " 获取牢房抓捕列表失败"},
         }) {
        notes.said = "";
        reply(id, body);
        EXPECT_EQ(notes.said, said) << id << body;
    }
}

TEST_F(Corps, ApplicationsTreatAnyPositiveStatusAsSuccess) {
    Packet_CorpsApply.ask(life, {CorpsId(31)}, [&] { ++called; });
    reply(MS_C_CORPS_APPLY, "[2]");
    Packet_CorpsLeave.ask(life, {}, [&] { ++called; });
    reply(MS_C_CORPS_LEAVE, "[2]");
    EXPECT_EQ(called, 1);
}

TEST_F(Corps, ThePromptForMissingFundsOpensTheDonations) {
    auto listening = EnterPresentLayer.listen([&] { ++called; });
    for (bool button : {true, false}) {
        Packet_CorpsASSET_INJECTION.ask(life, {E_SCIENCE_TYPE_CORPS_MESS});
        reply(MS_C_CORPS_SCIENCE_ASSET_INJECTION, "[0,1218]");
        EXPECT_EQ(notes.said, "1218");
        notes.answer(button);
        EXPECT_EQ(called, button ? 0 : 1);
    }
}

TEST_F(Corps, APushedTechnologyLevelUpdatesTheCacheAndLeavesRequestsPending) {
    auto level = [](Science_Type type) { return nthOrEmpty(*server_ScienceLevelDB, type).m_nLevel; };
    // A push of a new level makes the client request all levels, even if it has none yet.
    reply(MS_C_CORPS_SCIENCE_LEVEL_UP, "[1,2,2]");
    EXPECT_FALSE(server_ScienceLevelDB);
    ASSERT_EQ(sent.size(), 2u);
    EXPECT_EQ(sent[0].id, C_MS_CORPS_SCIENCE_LEVELE);
    EXPECT_EQ(sent[1].id, C_MS_CORPS_GET_INFO);
    EXPECT_FALSE(notes.overlay);
    reply(MS_C_CORPS_SCIENCE_LEVELE, "[1,[[2,2,0,0,1],[99,1,0,0,0],[1,3,0,60,2]]]");
    EXPECT_EQ(level(E_SCIENCE_TYPE_CORPS_TREE), 3);
    EXPECT_EQ(level(E_SCIENCE_TYPE_CORPS_MEMBER), 2);
    EXPECT_EQ(level(E_SCIENCE_TYPE_CORPS_MESS), 0);

    Packet_ScienceLevel.ask(life, {}, [&] { ++called; });
    reply(MS_C_CORPS_SCIENCE_LEVEL_UP, "[1,1,4]");
    EXPECT_EQ(level(E_SCIENCE_TYPE_CORPS_TREE), 4);
    EXPECT_EQ(nthOrEmpty(*server_ScienceLevelDB, 1).m_CurAmount, 2);
    EXPECT_TRUE(notes.overlay);
    reply(MS_C_CORPS_SCIENCE_LEVELE, "[1,[[1,4],[2,2]]]");
    EXPECT_EQ(called, 1);
    EXPECT_FALSE(notes.overlay);
    reply(MS_C_CORPS_SCIENCE_LEVELE, "[1,[[1,4],[2,2]]]");
    EXPECT_EQ(called, 1);

    for (std::string odd : {"[1,0,9]", "[1,13,9]", "[1,-1,9]", "[0,1,9]", "[1,7,9]"})
        reply(MS_C_CORPS_SCIENCE_LEVEL_UP, odd);
    EXPECT_EQ(level(E_SCIENCE_TYPE_CORPS_TREE), 4);
    EXPECT_EQ(server_ScienceLevelDB->size(), 2u);
}

TEST_F(Corps, CampTempleAndPrisonRepliesFillTheirCaches) {
    reply(MS_C_MERCENARY_SERVICE,
          R"([1,[["甲",30,300111,6003,900,86400,1,501],[],["乙",31,300112,6004,901,0,2,502]]])");
    EXPECT_EQ(nthOrEmpty(*server_MercenaryInfoDB, 2).id, 0);
    EXPECT_EQ(nthOrEmpty(*server_MercenaryInfoDB, 3).onlyID, MercenaryId(502));
    EXPECT_EQ(nthOrEmpty(*server_MercenaryInfoDB, 4).id, 0);
    reply(MS_C_GET_MERCENARY_INFO, "[1,0,[[1,0,500]],[[0,231,2]],[[6003,30,4],[],[],[],[],[7001,20,1]]]");
    EXPECT_EQ(server_MercenaryCampInfo->hire.at(0).id, ItemId(231));
    EXPECT_EQ(server_MercenaryCampInfo->team.at(5).FaceID, GeneralId(7001));

    reply(MS_C_CORPS_SCIENCE_UP, "[1,3,600]");
    EXPECT_EQ(*server_CorpsScienceUpDB, 600);
    reply(MS_C_ANIMAL_GET_PRESTIGE, "[1,[[43,0],[50,1]]]");
    EXPECT_TRUE(nthOrEmpty(*server_AniPerstigeDB, SpiritBeast_BaiHu).is_open);

    reply(MS_C_JALL_GRID_INFO, "[1,46,[[1,1,40,0],[2,0,0,0]]]");
    EXPECT_EQ(server_GetPrisonGridInfo->total, 46);
    EXPECT_EQ(server_GetPrisonGridInfo->cells.at(0).cur_num, 40);
    int shown = 0;
    auto listening = goodsReceived.listen([&](const Gains& gains) { shown += int(gains.items.size()); });
    for (std::string goods : {"[]", "[[204,1],[205,3]]"}) {
        Packet_GetPrisonBoxReward.ask(life, {}, [&] { ++called; });
        reply(MS_C_JALL_GET_BOX, "[1,0," + goods + "]");
    }
    EXPECT_EQ(shown, 2);
    EXPECT_EQ(called, 2);
}
