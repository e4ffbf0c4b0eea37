// The missions: the rules of their lists without UI, and their screen in the running game.
#include "game/Common/finger.h"
#include "game/Common/home.h"
#include "game/Main/CoinBar/CoinInfoBar.h"
#include "game/Main/Corps/doors.h"
#include "game/Main/MissionNormal/MissionNormalData.h"
#include "game/Main/MissionNormal/MissionNormalLogic.h"
#include "game/Main/MissionNormal/doors.h"
#include "game/Network/PacketCmd.h"
#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/mission.h"
#include "server/world/goals.h"
#include "server/world/legion.h"
#include "tests/deeds.h"
#include "tests/game.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

using namespace engine;

namespace missions {

using testing::ElementsAre;

namespace {

MissionTaskRecord mission(int id, MissionState state) {
    MissionTaskRecord one;
    one.TaskID = MissionId(id);
    one.TaskState = state;
    return one;
}

/// The id of a main line mission, by its group and its order in the group.
int mainLineId(int group, int order) {
    return int(table("maintask").first("GroupID", group, "Order", order).id());
}

TEST(MissionRules, ScoreBarThresholdsDependOnTheLordsLevel) {
    const std::pair<int, Count> firstChests[] = {{1, 10}, {30, 10}, {31, 20}, {80, 20}, {81, 40}, {100, 40}};
    for (auto [level, score] : firstChests) EXPECT_EQ(scoreBar(level, 700)[0].threshold, score) << level;

    std::vector<float> places;
    for (BoxPlace box : scoreBar(30, 700)) places.insert(places.end(), {box.chest, box.marker});
    EXPECT_THAT(places, ElementsAre(-300, -250, -150, -50, 50, 150, 250, 350));
}

TEST(MissionRules, ADailyMissionMovesInTheListOnlyWhenItsStateChanges) {
    MissionTasks list{
        mission(5, NotFinished),         mission(9, FinishedNotReceived), mission(0, NotFinished),
        mission(2, FinishedNotReceived), mission(1, HaveReceived),        mission(7, NotFinished)};
    SortMissionByState_2(list); // now 2 and 9 (claimable), 5 and 7 (unfinished), 1 (claimed)
    ASSERT_EQ(list.size(), 5u);
    EXPECT_EQ(placeDaily(list, mission(7, NotFinished)), (Move{3, 3}));
    EXPECT_EQ(placeDaily(list, mission(7, FinishedNotReceived)), (Move{3, 1}));
    EXPECT_EQ(placeDaily(list, mission(2, HaveReceived)), (Move{0, 4}));
    EXPECT_FALSE(placeDaily(list, mission(7, MissionFaied)));
    EXPECT_FALSE(placeDaily(list, mission(8, FinishedNotReceived)));
}

TEST(MissionRules, AChangedMainMissionMovesToItsPlaceInTheList) {
    const MissionTasks list{
        mission(mainLineId(1, 0), FinishedNotReceived), mission(mainLineId(2, 0), FinishedNotReceived),
        mission(mainLineId(3, 0), NotFinished), mission(mainLineId(4, 0), NotFinished),
        mission(mainLineId(5, 0), MissionLock)};
    const struct {
        int group, order;
        MissionState state;
        std::optional<Move> move;
    } cases[] = {
        {4, 0, FinishedNotReceived, Move{3, 0}}, {4, 0, NotFinished, Move{3, 3}},
        {1, 0, HaveReceived, std::nullopt},      {2, 1, FinishedNotReceived, Move{1, 0}},
        {1, 1, NotFinished, Move{0, 1}},         {1, 1, MissionLock, Move{0, 4}},
        {5, 0, NotFinished, Move{4, 2}},         {6, 0, FinishedNotReceived, std::nullopt},
    };
    for (auto one : cases)
        EXPECT_EQ(placeMainLine(list, mission(mainLineId(one.group, one.order), one.state)), one.move)
            << one.group << " " << one.order << " " << one.state;
}

TEST(MissionRules, MissionNamesDescribeTheirTarget) {
    MissionTaskRecord task = mission(3001, NotFinished);
    EXPECT_EQ(GetMissionName(Mission_CountryWar, task, true), "攻城略地 : ");
    EXPECT_EQ(destinationOf(Mission_CountryWar, task).Cmd_1, 145);
    task.DefenseType = 2, task.DefenseID = CityId(100);
    EXPECT_THAT(
        GetMissionName(Mission_CountryWar, task, true), testing::StartsWith("攻城略地 : 防守蜀国城池成都"));
    task.AttackType = 1, task.AttackID = CityId(34);
    EXPECT_THAT(
        GetMissionName(Mission_CountryWar, task, true), testing::StartsWith("攻城略地 : 进攻魏国城池"));
    EXPECT_EQ(destinationOf(Mission_CountryWar, task).Cmd_1, 34);
    EXPECT_EQ(destinationOf(Mission_Special, task).Cmd_1, 145);
    EXPECT_EQ(GetMissionName(Mission_Corps, mission(4004, NotFinished)), "小试牛刀·守城(魏国)");
    EXPECT_EQ(GetMissionName(Mission_Corps, mission(4074, NotFinished)), "军营操练");
}

struct MissionScreen : Game {
    static constexpr auto daily = "ListView_MissionList", mainLine = "ListView_MissionList_MainLine",
                          war = "ListView_MissionList_CountryWar", corps = "ListView_MissionList_Corps",
                          special = "ListView_MissionList_Special";

    Player& lord = server.lord("liubei1");

    void open(MissionKind tab) {
        enter();
        ShowMissions(tab);
        pass(.3);
    }
    int rows(std::string_view list) { return shown<ListView>(list)->count(); }
    Node& row(std::string_view list, int key) { return *findShown(*shown(list), pathOf(key)); }
    int rowIndex(std::string_view list, int key) { return shown<ListView>(list)->placeOf(row(list, key)); }
    std::string pathTo(std::string_view list, int key) {
        return fmt::format("{}/{}", list, rowIndex(list, key));
    }

    /// `key`: the mission's id for the daily and main line lists, its `Index` for the others.
    void report(MissionKind kind, int key, MissionState state, int count = 0) {
        lord.push(MS_C_NOTIFY_TASK_UPDATE, 0, kind, key, state, 501, count, 0, key);
        pass(.05);
    }
    void takeGoods() {
        waitFor("btn_confirm", 1);
        pass(.4);
        tap("btn_confirm");
    }
};

TEST_F(MissionScreen, DailyMissionsLoadInBatchesAndBlockTapsMeanwhile) {
    enter();
    ShowMissions(Mission_Daily);
    settle();
    EXPECT_EQ(rows(daily), 10);
    shown<CheckBox>("Image_MainLineBtn")->onChange(true);
    shown<Button>("ListView_MissionList/0/Button_GotoMission")->onTap();
    pass(.06);
    EXPECT_EQ(rows(daily), 20);
    pass(.06);
    EXPECT_EQ(rows(daily), std::ssize(server_NormalMissionDB->Mission));
    EXPECT_THAT(sent(Packet_GetNormalMissionData), ElementsAre("[1]"));
    EXPECT_EQ(HomeScene::host()->top(), shown("MissionNormalLayer"));

    tap("Image_MainLineBtn");
    EXPECT_GT(rows(mainLine), 0);
    tap("Image_DailyBtn");
    tap("Image_MainLineBtn");
    EXPECT_THAT(sent(Packet_GetNormalMissionData), ElementsAre("[1]", "[0]"))
        << "each list is requested once";
    tap("Button_Return");
    EXPECT_FALSE(find("MissionNormalLayer"));
}

TEST_F(MissionScreen, TabsTappedBeforeAnyReplyAreAllFilled) {
    open(Mission_CountryWar);
    server.hold();
    tap("Image_DailyBtn");
    tap("Image_MainLineBtn");
    EXPECT_TRUE(find(war));
    server.release();
    pass(.3);
    EXPECT_GT(rows(mainLine), 0);
    tap("Image_DailyBtn");
    EXPECT_EQ(rows(daily), std::ssize(server_NormalMissionDB->Mission));
}

TEST_F(MissionScreen, ARefusedTabKeepsTheCurrentOneOpen) {
    lord.main.level = 5, lord.main.vip = 0;
    open(Mission_Daily);
    EXPECT_FALSE(find("Image_CountryWarBtn/Image_Point") || find("Image_SpecialBtn/Image_Point"));
    for (auto [tab, name] : {std::pair{"Image_CountryWarBtn", "国战任务将在"},
                             {"Image_SpecialBtn", "国战任务将在"},
                             {"Image_CorpsBtn", "军团任务将在"}}) {
        tap(tab);
        EXPECT_TRUE(says(name)) << tab;
        pass(3);
    }
    refuse(Packet_GetNormalMissionData, 0);
    tap("Image_MainLineBtn");
    EXPECT_THAT(toasts(), ElementsAre("任务数据错误"));
    EXPECT_TRUE(find(daily) && shown<CheckBox>("Image_DailyBtn")->selected());
    EXPECT_THAT(sent(Packet_GetReceiveMissionCWarData), ElementsAre());
}

TEST_F(MissionScreen, ARefusedTabDoesNotOpenWhenItsListArrivesLater) {
    open(Mission_Daily);
    refuse(Packet_GetReceiveMissionCWarData, 0);
    tap("Image_CountryWarBtn");
    EXPECT_THAT(toasts(), ElementsAre("请求国战任务数据失败"));
    lord.push(MS_C_NOTIFY_TASK_RELEASE, 1, E_WORLD_TASK_THREE_KINGDOMS, 1, 12, 0, 20, 5);
    pass(.3);
    EXPECT_TRUE(find(daily));
    tap("Image_CountryWarBtn");
    EXPECT_TRUE(find(war));
}

TEST_F(MissionScreen, AMissionUpdateMovesOnlyItsRow) {
    open(Mission_Daily);
    Handle<Node> other = row(daily, 1);
    std::string reward = text(pathTo(daily, 5) + "/Label_Reward_1");
    Handle<Node> counted = row(daily, 5);
    report(Mission_Daily, 5, NotFinished, 7);
    EXPECT_TRUE(counted) << "a finger may be on it";
    EXPECT_EQ(rowIndex(daily, 5), 4);
    EXPECT_EQ(text(pathTo(daily, 5) + "/Label_MissionNum"), "7/10");
    report(Mission_Daily, 5, FinishedNotReceived, 10);
    EXPECT_EQ(rowIndex(daily, 5), 0);
    EXPECT_FALSE(find(pathTo(daily, 5) + "/Button_GotoMission"));
    EXPECT_EQ(text(pathTo(daily, 5) + "/Label_Reward_1"), reward) << "an update does not change the reward";
    report(Mission_Daily, 5, HaveReceived, 10);
    EXPECT_EQ(rowIndex(daily, 5), 21);
    EXPECT_TRUE(find(pathTo(daily, 5) + "/Image_receiveReward"));
    EXPECT_FALSE(find(pathTo(daily, 5) + "/Label_Points"));
    EXPECT_TRUE(other);

    lord.push(MS_C_NOTIFY_TASK_UPDATE, 1, Mission_Daily, 0, 0, 0, 0, 0, 0);
    pass(.8);
    EXPECT_EQ(rowIndex(daily, 5), 4) << "the whole list was requested again";
}

TEST_F(MissionScreen, AMonthCardsMissionCanBeClaimedAfterAPaymentThroughTheChannel) {
    open(Mission_Daily);
    session.data.g_SDK_Version = 1;
    const int phoenixCard = 1;
    tap(pathTo(daily, phoenixCard) + "/Button_GotoMission");
    tap("ListView_vipItem/2/Image_item1");
    tap("VIPChargeLayer/Button_return");
    pass(1);
    EXPECT_FALSE(find(pathTo(daily, phoenixCard) + "/Button_GotoMission"));
    EXPECT_TRUE(find("Image_DailyBtn/Image_Point"));
}

TEST_F(MissionScreen, ClaimingAMainLineMissionGivesItsRewardAndTheNextMission) {
    open(Mission_MainLine);
    server.refuseWith(Packet_GetReceiveMissionNormalData, {1, 0});
    tap(row(mainLine, 1));
    EXPECT_THAT(toasts(), ElementsAre("领取失败"));
    EXPECT_FALSE(find("GetGoodsLayer"));

    int listed = rows(mainLine);
    tap(row(mainLine, 1));
    takeGoods();
    EXPECT_THAT(sent(Packet_GetReceiveMissionNormalData), ElementsAre("[0,1]", "[0,1]"));
    EXPECT_EQ(rowIndex(mainLine, 2), 0);
    EXPECT_EQ(rows(mainLine), listed);

    report(Mission_MainLine, mainLineId(1, 2), MissionLock);
    EXPECT_EQ(rowIndex(mainLine, mainLineId(1, 2)), listed - 1);
    EXPECT_TRUE(find(pathTo(mainLine, mainLineId(1, 2)) + "/Image_DarkBg"));
    lord.push(MS_C_NOTIFY_TASK_UPDATE, 2, Mission_MainLine, 1);
    pass(.1);
    EXPECT_EQ(rows(mainLine), listed - 1);
}

TEST_F(MissionScreen, ADailyMissionDoneAfterARiseInLevelElsewhereCanBeClaimedOnReturn) {
    lord.main.level = 30;
    open(Mission_Daily);
    tap(pathTo(daily, 5) + "/Button_GotoMission");
    lord.main.level = 31; // brings better rewards, so the list is replaced
    lord.pushChanges();
    pass(2);
    tap("HeroUpGrade/Button_return");
    countTask(lord, 2001, 10);
    pass(2);
    tap("Button_Close");
    pass(1);
    EXPECT_EQ(rowIndex(daily, 5), 0);
}

TEST_F(MissionScreen, ChestRewardsAreShownOnlyIfTheServerGrantsThem) {
    lord.main.level = 30;
    open(Mission_Daily);
    tap("Image_Box_1");
    EXPECT_TRUE(says("10积分每日任务奖励"));
    EXPECT_FALSE(find("Button_Receive"));
    tap("MissionRewardLayer/Button_Return");

    lord.main.level = 31;
    lord.pushChanges();
    pass(2);
    tap("HeroUpGrade/Button_return");
    EXPECT_EQ(text("Label_Score_1"), "20");
    lord.push(MS_C_DALIY_TREASURE_STATE_CHANGE, 0, FinishedNotReceived, 20);
    pass(.1);
    EXPECT_EQ(text("Label_InterNum"), "20");
    EXPECT_TRUE(find("Image_Box_1/Image_Ready") && !find("Image_Box_2/Image_Ready"));
    EXPECT_FLOAT_EQ(shown<LoadingBar>("Panel_Daily/ProgressBar_Mission")->percent, 25);

    tap("Image_Box_1");
    EXPECT_THAT(texts("MissionRewardLayer"), testing::Contains("x10000")) << "the rewards of level 31";
    tap("Button_Receive"); // refused: on the server, the lord's daily score is still 0
    EXPECT_THAT(toasts(), ElementsAre("领取宝箱奖励失败"));
    EXPECT_FALSE(find("GetGoodsLayer"));
    server.refuseWith(Packet_GetReceiveMissionBoxData, {1, 0});
    tap("Image_Box_1");
    tap("Button_Receive");
    EXPECT_THAT(toasts(), testing::Contains("领取失败"));
    server.refuseWith(Packet_GetReceiveMissionBoxData, {1, 1});
    tap("Image_Box_1");
    tap("Button_Receive");
    takeGoods();
    EXPECT_THAT(sent(Packet_GetReceiveMissionBoxData), ElementsAre("[0]", "[0]", "[0]"));
}

TEST_F(MissionScreen, TheWarChestOpensAfterAllWarMissions) {
    open(Mission_CountryWar);
    auto percent = [&] { return int(shown<LoadingBar>("ProgressBar_CWarMission")->percent); };
    int done = server_NormalMissionCWarDB->PersonalMission.at(0).Index, before = percent();
    for (int repeated = 0; repeated < 2; ++repeated) report(Mission_CountryWar, done, FinishedNotReceived);
    EXPECT_EQ(percent(), before + 100 / rows(war)) << "a repeated update counts once";
    tap("Image_Chest");
    EXPECT_THAT(toasts(), ElementsAre("任务未完成,无法领取奖励"));

    completeMissions(lord);
    pass(.3);
    EXPECT_EQ(percent(), 100);
    tap(row(war, done));
    takeGoods();
    tap("Image_Chest");
    takeGoods();
    tap("Image_Chest");
    EXPECT_THAT(sent(Packet_GetReceiveMissionNormalData), ElementsAre(fmt::format("[3,{}]", done), "[3,0]"));
}

TEST_F(MissionScreen, TheWarCountdownRunsOnlyOnItsTab) {
    open(Mission_CountryWar);
    server.refuseWith(Packet_GetReceiveMissionCWarData, {1, 0, 65, 0, 1, Json::List{}, Json::List{}});
    lord.push(MS_C_NOTIFY_TASK_RELEASE, 1, E_WORLD_TASK_THREE_KINGDOMS, 1, 12, 0, 20, 5);
    pass(.1);
    EXPECT_EQ(text("Label_Time"), "01 : 05");
    tap("Image_DailyBtn");
    pass(30);
    tap("Image_CountryWarBtn");
    EXPECT_THAT(text("Label_Time"), testing::AnyOf("01 : 05", "01 : 04"));
    waitForText("00 : 00", 70);
    pass(1.1);
    EXPECT_EQ(text("Label_Time"), "00 : 00");
    pass(1);
    EXPECT_EQ(text("Label_TimeTitle_2"), "每日12:0和20:5发布国家任务");
}

TEST_F(MissionScreen, CountryLevelAndTrialMissionsUpdateSeparately) {
    open(Mission_ShiLian);
    EXPECT_THAT(sent(Packet_GetReceiveMissionCWarData),
                ElementsAre(fmt::format("[{}]", int(levelUpOf(lord.main.nCountry))), "[1]"));
    ASSERT_EQ(rows(special), 10);
    EXPECT_TRUE(find("Label_Info_2")) << "a veteran has a running trial";

    lord.push(MS_C_NOTIFY_TASK_RELEASE, 1, levelUpOf(lord.main.nCountry));
    pass(.1);
    EXPECT_EQ(rows(special), 10) << "the new rows replace the old ones";
    lord.push(MS_C_NOTIFY_TASK_RELEASE, 0, levelUpOf(lord.main.nCountry));
    pass(.1);
    ASSERT_EQ(rows(special), 6);

    report(Mission_Special, 1, MissionFaied);
    EXPECT_TRUE(find(pathTo(special, 1) + "/Button_Goto"));
    report(Mission_ShiLian, 1, MissionFaied);
    EXPECT_FALSE(find(pathTo(special, 1) + "/Button_Goto"));

    completeMissions(lord);
    pass(.3);
    int done = server_NormalMissionCWarShiLianDB->PersonalMissionShiLian.at(0).Index;
    tap(row(special, done));
    takeGoods();
    EXPECT_FALSE(row(special, done).touchable);
    EXPECT_THAT(sent(Packet_GetReceiveMissionNormalData), ElementsAre(fmt::format("[5,{}]", done)));
}

TEST_F(MissionScreen, MoreLegionMissionCompletionsCanBeBought) {
    open(Mission_Corps);
    completeMissions(lord);
    pass(.3);
    tapWithoutEffect("Button_Add");
    for (int left = 3; left > 0; --left) {
        EXPECT_EQ(text("Label_AddInfo"), fmt::format("可完成{}/20次，每日增加三次", left));
        tap("ListView_MissionList_Corps/0");
        takeGoods();
    }
    tap("ListView_MissionList_Corps/0");
    EXPECT_THAT(toasts(), ElementsAre("可完成次数不足"));
    EXPECT_FALSE(find("Image_CorpsBtn/Image_Point")) << "nothing can be claimed now";
    tap("Button_Add");
    tapText("确定");
    EXPECT_EQ(text("Label_AddInfo"), "可完成1/20次，每日增加三次");
    EXPECT_THAT(sent(Packet_BuyVIPNum), ElementsAre("[20,0,0]"));
}

TEST_F(MissionScreen, TheFirstRefreshesOfLegionMissionsAreFree) {
    lord.main.gold = 10;
    open(Mission_Corps);
    for (int left = 4; left > 0; --left) {
        EXPECT_EQ(text("Label_RefreshNum"), fmt::format("刷新次数 {}", left));
        tapQuickly("Button_Refresh"); // refreshes only once
    }
    for (int paid = 0; paid < 2; ++paid) {
        tap("Button_Refresh");
        EXPECT_TRUE(says("是否花费10元宝刷新任务"));
        tapText("确定");
    }
    EXPECT_THAT(toasts(), ElementsAre("元宝不足"));
    EXPECT_EQ(rows(corps), 7);

    lord.main.gold = 10;
    completeMissions(lord);
    pass(3);
    tap("Button_Refresh");
    tapText("确定");
    EXPECT_THAT(toasts(), ElementsAre("目前没有可更换的任务"));
    EXPECT_EQ(lord.main.gold, 10) << "he would have paid for the same list";
}

TEST_F(MissionScreen, LegionMissionsAreNotRefreshedIfThereAreNoOthers) {
    lord.main.nCountry = COUNTRY_TYPE_WU; // its teams cannot reach other kingdoms yet
    open(Mission_Corps);
    tap("Button_Refresh");
    EXPECT_THAT(toasts(), ElementsAre("目前没有可更换的任务"));
    EXPECT_EQ(text("Label_RefreshNum"), "刷新次数 4");
    completeMissions(lord);
    pass(3);
    tap("ListView_MissionList_Corps/0");
    takeGoods();
    tap("Button_Refresh"); // offers the claimed mission again
    EXPECT_EQ(text("Label_RefreshNum"), "刷新次数 3");
}

TEST_F(MissionScreen, TheLegionTabExplainsThatTheLordHasNoLegion) {
    CorpsId legion = std::exchange(lord.main.nCorps, {});
    open(Mission_Daily);
    tap("Image_CorpsBtn");
    EXPECT_TRUE(find("Label_CorpsInfo_1") && !find("Panel_Corps"));
    tap("Image_DailyBtn");
    EXPECT_TRUE(!find("Label_CorpsInfo_1") && find("Panel_Daily"));

    tap("Image_CorpsBtn");
    lord.main.nCorps = legion; // the legion accepts him
    lord.pushChanges();
    pass(.3);
    EXPECT_FALSE(find("Label_CorpsInfo_1"));
    EXPECT_GT(rows(corps), 0);
}

TEST_F(MissionScreen, DailyAndMainLineTabsAreHiddenInTheLegionTown) {
    enter();
    legion::ShowCorpsScene();
    waitUntil([] { return !GetCurParent(); });
    pass(2);
    ShowMissions(Mission_Corps);
    pass(.3);
    EXPECT_FALSE(find("Image_DailyBtn") || find("Image_MainLineBtn"));
    tap("Image_CountryWarBtn");
    tap("Image_SpecialBtn");
    EXPECT_TRUE(find(special));
}

TEST_F(MissionScreen, LegionFundsInTheTownUpdateAfterAMission) {
    enter();
    completeMissions(lord);
    for (auto path : {"14013", "14024", "ListView_MissionList_Corps/0"}) tap(path);
    takeGoods();
    tap("MissionNormalLayer/Button_Return");
    EXPECT_EQ(text("Label_MNum"), withCommas(Legion::of(lord).info.m_uCorpsMoney));
    EXPECT_GT(Legion::of(lord).info.m_uCorpsMoney, 300'000);
}

} // namespace

} // namespace missions
