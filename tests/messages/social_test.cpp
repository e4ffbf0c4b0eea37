// Messages about chat, notices, names and missions.
#include "game/Network/packet/account.h"
#include "game/Network/packet/chat.h"
#include "game/Network/packet/mission.h"
#include "game/serverDB/notice.h"
#include "tests/messages.h"

TEST_F(Messages, ChatRequestsCompleteWithTheLordsOwnLine) {
    std::vector<std::string> lines;
    auto listening = chatLine.listen([&](const ChatRecord& line) {
        lines.push_back(line.SenderName + ":" + line.ChatMsg);
    });
    Packet_GetChatInfo.askQuietly(life, {E_CHAT_WORLD, "", "你好"}, [&] { ++called; });
    reply(MS_C_CHAT, R"([1,1,8,"孙策",0,30,1700000000,142,"0","江东\n欢迎%s你|color|1,2,3|"])");
    EXPECT_EQ(called, 0);
    reply(MS_C_CHAT, R"([1,1,7,"刘备",0,30,1700000000,141,"0","你好"])");
    EXPECT_EQ(called, 1);
    reply(MS_C_CHAT, R"([1,9,7,"刘备",0,30,0,141,"0","哪里"])"); // no such channel
    EXPECT_EQ(lines, (std::vector<std::string>{"孙策:江东 欢迎%s你|color|1,2,3|", "刘备:你好"}));

    Packet_GetChatInfo.askQuietly(life, {E_CHAT_GUILD, "", "集合"}, [&] { ++called; });
    reply(MS_C_CHAT, "[1]"); // without a text it only confirms the message, which is already shown
    EXPECT_EQ(called, 2);
    EXPECT_EQ(lines.size(), 2u);
}

TEST_F(Messages, ChatRefusalsDependOnTheChannel) {
    for (auto [channel, code, said] :
         {std::tuple{E_CHAT_WORLD, 1, "1102"},
          {E_CHAT_PRIVATE, 2, "1101"},
          {E_CHAT_GUILD, 1060, "1507"},
          {E_CHAT_WORLD, 1072, "1072"},
          {E_CHAT_GUILD, 1072, ""},
          {E_CHAT_WORLD, 5, ""}}) {
        notes.said.clear();
        Packet_GetChatInfo.askQuietly(life, {channel, "", "…"});
        reply(MS_C_CHAT, fmt::format("[0,{}]", code));
        EXPECT_EQ(notes.said, said) << channel << " " << code;
    }
    Count pause = 0;
    auto listening = chatPause.listen([&](Count seconds) { pause = seconds; });
    reply(MS_C_CHAT, "[0,1236,15]");
    EXPECT_EQ(pause, 15);
}

TEST_F(Messages, NoticesAppearWhereTheirTableRowSays) {
    std::string shown;
    auto banner = scrollingNotice.listen([&](const std::string& text, NoticeScene scene) {
        shown += fmt::format("banner{} {}", int(scene), text);
    });
    auto centre = centreNotice.listen([&](const std::string& text, NoticeScene scene) {
        shown += fmt::format("centre{} {}", int(scene), text);
    });
    auto chat = chatLine.listen([&](const ChatRecord& line) {
        shown += fmt::format("chat{} {} ", int(line.ChannelID), line.ChatMsg);
    });
    reply(MS_C_SYSTEM_NOTICE, R"([1,2,"%s赵云",2,208])");
    EXPECT_NE(shown.find("banner3 【%s赵云】竟然得到了传说中的【"), shown.npos) << shown;
    EXPECT_EQ(shown.find("【】"), shown.npos);
    shown.clear();
    reply(MS_C_CUSTOM_NOTICE, R"([1,14,"停机"])");
    EXPECT_EQ(shown, "chat1 停机 centre0 停机");
    shown.clear();
    reply(MS_C_CUSTOM_NOTICE, R"([1,9999,"无处可去"])");
    reply(MS_C_SYSTEM_NOTICE, "[0,1]");
    EXPECT_EQ(shown, "");
}

TEST_F(Messages, ARenameCallbackIsCalledForEverySuccess) {
    Packet_ChangeName.ask(life, {"子龙"}, [&] { ++called; });
    reply(MS_C_CHANGE_NICKNAME, "[1]");
    reply(MS_C_CHANGE_NICKNAME, "[1]");
    EXPECT_EQ(called, 2);
}

TEST_F(Messages, ARefusedRenameHasItsErrorCodeAsStatus) {
    for (auto [code, said] : {std::pair{11, "901"}, {1023, "资源不足"}, {0, "修改失败"}}) {
        reply(MS_C_CHANGE_NICKNAME, fmt::format("[{}]", code));
        EXPECT_EQ(notes.said, said);
    }
}

TEST_F(Messages, EachMissionListHasItsOwnCacheAndCallback) {
    reply(MS_C_GET_DALIY_TASK_INFO, "[1,0,[[1,0,501,1,0]]]");
    EXPECT_TRUE(server_NormalMissionMainLineDB->empty()); // ignored: the client has not requested a list
    Packet_GetNormalMissionData.ask(life, {Mission_Daily}, [&] { ++called; });
    reply(MS_C_GET_DALIY_TASK_INFO, R"([1,1,"35",[[0,541],[1,542]],[[3,0,501,1,0],[4,1,502,0,0]]])");
    EXPECT_EQ(called, 1);
    EXPECT_EQ(server_NormalMissionDB->Score, 35);
    EXPECT_EQ(server_NormalMissionDB->box(2).BoxRewardID, RewardId(542));
    EXPECT_EQ(server_NormalMissionDB->box(3).BoxRewardID, RewardId());
    EXPECT_EQ(server_NormalMissionDB->Mission[0].TaskState, FinishedNotReceived);

    std::string order;
    Packet_GetReceiveMissionCWarData.ask(life, {E_WORLD_TASK_THREE_KINGDOMS}, [&] { order += "k"; });
    Packet_GetReceiveMissionCWarData.ask(life, {E_WORLD_TASK_LV_UP_SHU}, [&] { order += "l"; });
    Packet_GetReceiveMissionCWarData.ask(life, {E_WORLD_TASK_TRIAL}, [&] { order += "t"; });
    reply(MS_C_GET_WAR_TASK_INFO, "[1,5,[[1,3101,1,637,4,0]],[]]");
    EXPECT_EQ(order, "l");
    reply(MS_C_GET_WAR_TASK_INFO, "[1,1,600,[],[[2,3204,0,638,1,0]]]");
    reply(MS_C_GET_WAR_TASK_INFO, "[1,0,90,606,1,[[1,3005,1,635,1,0,1,34,0,0]],[]]");
    EXPECT_EQ(order, "ltk");
    EXPECT_EQ(server_NormalMissionCWarLevelUpDB->Type, E_WORLD_TASK_LV_UP_SHU);
    EXPECT_EQ(server_NormalMissionCWarShiLianDB->PersonalMissionShiLian[0].Index, 2);
    EXPECT_EQ(server_NormalMissionCWarDB->CWarMission[0].AttackID, CityId(34));
    EXPECT_FALSE(notes.overlay);
}

TEST_F(Messages, MissionRequestsRecogniseEveryFormOfSuccessAndRefusal) {
    Packet_GetReceiveMissionCorpsData.ask(life, {}, [&] { ++called; });
    EXPECT_EQ(engine::Json(sent[0].body).serialized(), R"(["t0k3n",7,2])");
    int refused = 0;
    reply(MS_C_SEND_CORPS_TASK_DATA, "[1,3,4]"); // the reply has no list
    EXPECT_EQ(called, 1);
    EXPECT_TRUE(server_NormalMissionCorpsDB->CorpsMission.empty());
    Packet_GetReceiveMissionCorpsData.ask(life, {}, [&] { ++called; }, [&](int) { ++refused; });
    reply(MS_C_GET_DALIY_TASK_INFO, "[0]");
    EXPECT_FALSE(notes.overlay);
    EXPECT_EQ(refused, 1);

    Packet_GetReceiveMissionCorpsRefresh.ask(life, {}, [&](bool done) { called += done ? 100 : 10; });
    reply(MS_C_CORPS_TASK_REFRESH, "[0,1004]");
    EXPECT_EQ(called, 11);
    Packet_GetReceiveMissionBoxData.ask(life, {0}, [&] { called = 0; });
    reply(MS_C_GET_DALIY_TASK_TREASURE_REWARD, "[1,0]");
    EXPECT_EQ(called, 11);
    reply(MS_C_GET_DALIY_TASK_TREASURE_REWARD, "[1,1]");
    EXPECT_EQ(called, 0);
}

TEST_F(Messages, MissionPushesNotifyTheirListeners) {
    std::string told;
    life.keep(missionChanged.listen([&](MissionKind kind, const MissionTaskRecord& one) {
        told += fmt::format("{}:{}#{} ", int(kind), one.TaskID.value, one.Index);
    }));
    life.keep(
        missionListChanged.listen([&](MissionKind kind) { told += fmt::format("list{} ", int(kind)); }));
    life.keep(missionOver.listen([&](MissionId id) { told += fmt::format("over{} ", id.value); }));
    life.keep(dailyScoreChanged.listen([&](Count score, int box, MissionState) {
        told += fmt::format("box{}={} ", box, score);
    }));
    life.keep(worldMissionsReleased.listen([&](auto type) { told += fmt::format("out{} ", int(type)); }));
    reply(MS_C_NOTIFY_TASK_UPDATE, "[1,0,2,4001,0,631,1,0,5]");
    reply(MS_C_NOTIFY_TASK_UPDATE, R"([1,0,0,2,1,501,0,0,"x"])");
    reply(MS_C_NOTIFY_TASK_UPDATE, "[1,1,1,0,0,0,0,0,0]");
    reply(MS_C_NOTIFY_TASK_UPDATE, "[1,2,0,29,0,0,0,0,0]");
    for (const char* box : {"[1,1,0,30]", "[1,-2,1,35]", "[1,77,1,36]", "[1,2,0,-1]"})
        reply(MS_C_DALIY_TREASURE_STATE_CHANGE, box);
    for (const char* release : {"[1,1,0,0,12,0,20,5]", "[1,1,4]", "[1,1,1,9]", "[1,1,3]"})
        reply(MS_C_NOTIFY_TASK_RELEASE, release);
    EXPECT_EQ(told, "2:4001#5 0:2#0 list1 over29 box2=30 box0=35 box0=36 out0 out4 out1 ");
    EXPECT_EQ(server_MissionCountryWarStateDB->SanGuoTask->min2, 5);
    EXPECT_EQ(server_MissionCountryWarStateDB->LevelUpTask->Type, E_WORLD_TASK_LV_UP_WEI);
    EXPECT_EQ(server_MissionCountryWarStateDB->ShiLianTask->Time, 1);

    reply(MS_C_SEND_WAR_COUNTRY_TASK_DATA, "[1,0,77,[[1,3005,2,635,3,0]]]");
    reply(MS_C_SEND_WAR_COUNTRY_TASK_DATA, "[1,6,[[4,3101,0,637,20,0]]]");
    EXPECT_EQ(server_NormalMissionCWarDBByArray->SurPlusTime, 77);
    EXPECT_EQ(server_NormalMissionCWarLevelUpDBByArray->CWarArray[0].Index, 4);

    reply(MS_C_NOTIFY_TASK_RED_POINT, "[1,1,1]");
    EXPECT_TRUE(server_MissionPromptDB->GetRedPointState());
    EXPECT_FALSE(server_MissionPromptDB->GetRedPointStateByCWar());
    reply(MS_C_NOTIFY_TASK_RED_POINT, "[1,3,1]");
    EXPECT_TRUE(server_MissionPromptDB->GetRedPointStateByCWar());
    for (const char* kind : {"-1", "7", "4000000000"})
        reply(MS_C_NOTIFY_TASK_RED_POINT, fmt::format("[1,{},1]", kind));
    EXPECT_FALSE(notes.overlay);
}
