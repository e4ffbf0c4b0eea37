// Screens that are open at midnight show the new day's free attempts at once, and sell no extra ones until
// those are used up.
#include "game/Base/times.h"
#include "game/Network/packet/arena.h"
#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/mercenary.h"
#include "server/world/progress.h"
#include "server/world/war.h"
#include "tests/deeds.h"
#include "tests/game.h"

namespace {

struct Midnight : Game {
    Player& lord = server.lord("liubei1");

    void taps(std::initializer_list<std::string_view> paths) {
        for (std::string_view path : paths) tap(path);
    }
    void passMidnight() {
        Count away = untilTomorrow(lord) - 2;
        stage.clock.set(stage.clock.now() + away);
        stage.foreground.publish(double(away));
        pass(10);
    }
    /// Agrees to buy attempts that midnight has renewed since the question opened.
    void confirmOutdatedPurchase() {
        Count gold = lord.main.gold;
        tapText("确定");
        EXPECT_EQ(lord.main.gold, gold);
        EXPECT_TRUE(says("您还有次数没用完"));
    }
};

} // namespace

TEST_F(Midnight, CampaignAndContestAttemptsAreRenewed) {
    Progress& progress = Progress::of(lord);
    progress.eliteFought = 10;
    progress.normal[0].Point[2].Times = 20;
    progress.activity[0].Times = 10;
    progress.tower.FreeReset = 0;
    lord.main.BWTimes = 10;
    lord.main.ChatNum = 0;
    enter();
    taps({"14016", "CheckBox_Elite"});
    EXPECT_EQ(text("Label_Times"), "0");
    passMidnight();
    EXPECT_EQ(text("Label_Times"), "10");
    EXPECT_EQ(server_fubenDB->GetPointLeftTimes(DungeonsType::Normal, SceneId(10100), PointIndex(3)), 0);
    EXPECT_EQ(server_fubenDB->GetPointLeftTimes(DungeonsType::Activity, SceneId(30100)), 0);
    EXPECT_EQ(server_fubenDB->tower->FreeReset, 1);

    tap("Button_Close");
    tap("Image_ChatBtn");
    EXPECT_EQ(text("Label_num"), "10") << "free lines in the chat";
    tap("Image_Return");
    lord.main.BWTimes = 10;
    lord.pushChanges();
    tap("14012");
    EXPECT_EQ(text("Label_times_num"), "0/10");
    passMidnight();
    EXPECT_EQ(text("Label_times_num"), "10/10");
}

TEST_F(Midnight, AttemptsAreAlsoRenewedIfTheConnectionIsBrokenThen) {
    Progress::of(lord).eliteFought = 10;
    enter();
    taps({"14016", "CheckBox_Elite"});
    stage.clock.set(stage.clock.now() + untilTomorrow(lord));
    server.breakConnections();
    pass(3);
    EXPECT_EQ(text("Label_Times"), "10");
}

TEST_F(Midnight, TheNewDaysActivityDungeonsOpenWhenTheScreenIsReopened) {
    enter(); // on a Monday
    taps({"14016", "CheckBox_Activity"});
    passMidnight();
    tapWithoutEffect("Image_Act_2");
    taps({"Image_Act_1", "Image_Level_1", "Button_StartFight"});
    EXPECT_TRUE(says("今天不开放！"));
    taps({"Button_Retrun", "ActivitySelectLayer/Button_Close", "Button_Close", "14016", "CheckBox_Activity"});
    tapWithoutEffect("Image_Act_1");
    tap("Image_Act_2");
    EXPECT_TRUE(find("ActivitySelectLayer"));
}

TEST_F(Midnight, TheSignInBuildingIsMarkedAgain) {
    enter();
    EXPECT_TRUE(find("14010/point"));
    taps({"14010", "Image_button", "btn_confirm", "Button_daliy", "btn_confirm", "Button_return"});
    EXPECT_FALSE(find("14010/point"));
    passMidnight();
    EXPECT_TRUE(find("14010/point"));
}

TEST_F(Midnight, AVictoryJustAfterMidnightDoesNotPreventTheDailyReset) {
    enter();
    taps({"14013", "14018", "ListView_prison/0/Image_item1/Button_btn"});
    pass(3);
    lord.main.BWTimes = 10;
    stage.clock.set(stage.clock.now() + untilTomorrow(lord));
    completeMissions(lord);
    takePrisoner(lord, "曹洪");
    pass(1);
    EXPECT_EQ(lord.main.BWTimes, 0);
    EXPECT_EQ(text("ListView_prison/0/Image_item1/Label_12"), "可领取");
}

TEST_F(Midnight, PrisonCellsAndLegionMissionsAreRenewed) {
    enter();
    taps({"14013", "14018", "ListView_prison/0/Image_item1/Button_btn"});
    EXPECT_TRUE(find("ListView_prison/0/Image_item1/Image_11"));
    pass(3);
    passMidnight();
    EXPECT_EQ(text("ListView_prison/0/Image_item1/Label_12"), "可领取");

    taps({"Button_return", "14024"});
    EXPECT_TRUE(says("可完成6/20次"));
    passMidnight();
    EXPECT_TRUE(says("可完成9/20次"));
    completeMissions(lord);
    pass(.3);
    tap("ListView_MissionList_Corps/0");
    waitFor("btn_confirm", 1);
}

TEST_F(Midnight, TheTowerSellsNoResetWhileAFreeOneIsLeft) {
    TowerRecord& tower = Progress::of(lord).tower;
    tower.CurrentLayer = tower.MaxLayer = 8;
    tower.FreeReset = 0;
    lord.main.VipPata = 1;
    enter();
    tap("14017");
    waitFor("Image_Arrow");
    tap("Button_Reset");
    passMidnight();
    EXPECT_EQ(text("Label_ResetNum"), "1/1");
    confirmOutdatedPurchase();
}

TEST_F(Midnight, TheSecretShopComesForAnotherHour) {
    stage.clock.set(stage.clock.now() + untilTomorrow(lord) - 600);
    enter();
    pass(5);
    tap("14019");
    passMidnight();
    EXPECT_EQ(text("Label_RefreshTime").substr(0, 5), "00:59");
}

TEST_F(Midnight, TheMessHallServesAnotherMeal) {
    enter();
    taps({"14013", "14027", "Image_bulebg/Button_take"});
    pass(3);
    EXPECT_EQ(text("Label_count"), "0");
    tap("Image_add");
    passMidnight();
    EXPECT_EQ(text("Label_count"), "1");
    confirmOutdatedPurchase();
    pass(3);
    tap("Image_add");
    EXPECT_TRUE(says("您还有次数没用完"));
    pass(3);
    tap("Image_bulebg/Button_take");
}

TEST_F(Midnight, AMercenaryShownBeforeMidnightCanStillBeHired) {
    enter();
    taps({"14013", "14021"});
    for (int time = 0; time < 9; ++time) tap("Button_refresh");
    EXPECT_EQ(text("Label_106"), "刷新消耗：");
    std::string shown = text("Image_hero_2/Label_name");
    passMidnight();
    EXPECT_EQ(text("Label_106"), "免费次数：");
    tap("Image_hero_2/Button_cost");
    tapText("雇佣");
    EXPECT_EQ(text("Image_item1_0/Label_name"), shown);
}
