// Irregular replies of real servers: unused values of any type must not turn a success into a failure.
#include "game/Network/packet/account.h"
#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/equip.h"
#include "game/Network/packet/login.h"
#include "game/Network/packet/mission.h"
#include "game/serverDB/corps.h"
#include "game/serverDB/mail.h"
#include "game/serverDB/notice.h"
#include "game/serverDB/science.h"
#include "game/serverDB/siege.h"
#include "game/serverDB/war.h"
#include "tests/messages.h"

TEST_F(Messages, UnusedValuesInRepliesMayHaveAnyType) {
    reply(MS_C_MAIL_GET_ONE, R"([1,5,1,0,"题","人","文",0,0,"x"])");
    EXPECT_EQ(server_mailInfoDB->Content, "文");
    reply(MS_C_CUSTOM_NOTICE, R"([1,1,"停服","x",[]])");
    EXPECT_EQ(server_NoticeCustomDB->name, "停服");
    reply(MS_C_NOTIFY_TASK_RELEASE, R"([1,1,4,[],"x"])");
    EXPECT_TRUE(server_MissionCountryWarStateDB->LevelUpTask);
    reply(MS_C_CORPS_DYNAMIC, R"([1,[[1,"关羽",0,"x",[],77]]])");
    EXPECT_EQ(server_CorpsDynamicDB->at(0).time, 77);
    g_IsUnlockCountryWar = true;
    reply(MS_C_BS_UPDATE_CORPS_DATA, R"([1,[[1,30],"x"]])");
    EXPECT_TRUE(server_CountryWarTeamMesDB->find(TeamId(1)));

    Packet_BattleMopUp.ask(life, {}, [&](int result) { called += result == 0; });
    reply(C_MS_BATTLEMOPUP_RETURN, "[1,0,0,0]");
    EXPECT_EQ(called, 1);
    Packet_StrengthenEquip.ask(life, {}, [&](auto) { ++called; });
    reply(MS_C_STRENGTHENEQUIP_RETURN, R"([1,"ok"])");
    EXPECT_EQ(called, 2);
    life.keep(missionOver.listen([&](auto) { ++called; }));
    reply(MS_C_NOTIFY_TASK_UPDATE, "[1,2,99,1001]");
    EXPECT_EQ(called, 3);

    DynamicId gateway = 0;
    Packet_LoginGS.ask(life, {}, [&](auto, auto, auto, auto, DynamicId id) { gateway = id; });
    packets.Excute(TYPE_GS_C, GS_C_LOGIN_RETURN, R"([1,7,"guest",[],"t",5000000000])");
    EXPECT_EQ(gateway, 5'000'000'000);
}

TEST_F(Messages, ARenameCanStillSucceedAfterItWasRefused) {
    int refused = 0;
    Packet_ChangeName.ask(life, {"关羽"}, [&] { ++called; }, [&](int code) { refused = code; });
    reply(MS_C_CHANGE_NICKNAME, "[11]");
    reply(MS_C_CHANGE_NICKNAME, "[1]");
    EXPECT_EQ(refused, 11);
    EXPECT_EQ(called, 1);
}

TEST_F(Messages, ARefusalWithCodeZeroShowsAnErrorButOneWithoutACodeDoesNot) {
    for (int id : {MS_C_DANYAO_RETURN, MS_C_TOURNAMENT_LIST, MS_C_OPEN_SNATCH}) {
        notes.said.clear();
        reply(id, "[0]");
        EXPECT_EQ(notes.said, "") << id;
        reply(id, "[0,0]");
        EXPECT_EQ(notes.said, "服务器数据错误") << id;
    }
}

TEST_F(Messages, AMapLoginWithStatusTwoShowsThatItFailed) {
    Packet_LoginMS.ask(life, {1});
    reply(MS_C_LOGIN_RETURN, "[2,0,45]");
    EXPECT_EQ(notes.said, "登陆失败，请重新登陆");
}

TEST_F(Messages, UnknownRewardSlotsAndTechnologiesAreIgnored) {
    reply(MS_C_BS_SEND_REWARD, R"([1,[[-1,5,""],[19,5,""],[20,5,""],[2147483647,5,""]]])");
    ASSERT_EQ(server_RewardDB->size(), 1u);
    EXPECT_EQ(server_RewardDB->front().id, 19);
    reply(MS_C_CORPS_SCIENCE_ASSET_INJECTION, "[1,2,3]");
    reply(MS_C_CORPS_SCIENCE_ASSET_INJECTION, "[1,99,4]");
    EXPECT_EQ(server_ScienceAssetDB->amount, 3);
}
