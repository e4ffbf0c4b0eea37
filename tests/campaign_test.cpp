// The campaign: its rules, and its maps and dialogs, tested by taps.
#include <algorithm>

#include <gmock/gmock.h>

#include "game/Base/services.h"
#include "game/Common/finger.h"
#include "game/Main/Dungeon/DungeonLogic.h"
#include "game/Main/Dungeon/doors.h"
#include "game/Network/packet/dungeon.h"
#include "server/world/progress.h"
#include "tests/battles.h"
#include "tests/holdings.h"

using namespace engine;

namespace campaign {

using testing::Contains;
using testing::ElementsAre;

namespace {

constexpr auto Normal = DungeonsType::Normal, Elite = DungeonsType::Elite, Activity = DungeonsType::Activity;
constexpr int silverDungeon = 19, experienceDungeon = 20;

Point at(int scene, int index) { return {SceneIndex(scene), PointIndex(index)}; }

/// Gives three stars to all points up to `last`, and marks the others as not won.
void winUpTo(FubenScenes& chapters, Point last) {
    for (int chapter = 1; chapter <= std::ssize(chapters); ++chapter) {
        auto& points = chapters[chapter - 1].Point;
        for (int index = 1; index <= std::ssize(points); ++index) {
            bool won =
                chapter < last.scene.value || (chapter == last.scene.value && index <= last.index.value);
            points[index - 1].Stars = won ? 3 : -1;
        }
    }
}

struct CampaignRules : testing::Test {
    CampaignRules() {
        for (int index = 1; index <= silverDungeon + 3; ++index) {
            SceneIndex scene(index);
            progress.campaign[GetSceneType(scene)].push_back(
                {GetSceneId(scene), 0, std::vector<FubenPoint>(GetPointCount(scene))});
        }
        lord.level = 60, lord.tili = 100;
    }

    Fuben progress;
    FubenScenes& chapters = progress.campaign[Normal];
    MainDataRecord lord;
    DungeonLogic rules{progress, lord, 1000, 1};
};

} // namespace

TEST_F(CampaignRules, RefusalReasonsAreCheckedInOrder) {
    FubenSceneRecord& dungeon = progress.campaign[Activity][1];
    dungeon.Point[1].CD = rules.now, dungeon.Times = 10, lord.tili = 0, lord.level = 24;
    const std::pair<ErrorCode, std::function<void()>> refusals[] = {
        {ErrorCode::CoolDown, [&] { ++rules.now; }},
        {ErrorCode::NotEnoughTimes, [&] { dungeon.Times = 9; }},
        {ErrorCode::PremiseError, [&] { dungeon.Point[0].Stars = 0; }},
        {ErrorCode::NotEnoughTiLi,
         [&] { lord.tili = GetNeedTiLi(GetPointRuleId(at(experienceDungeon, 2))); }},
        {ErrorCode::NotEnoughLv, [&] { lord.level = 25; }},
        {ErrorCode::WrongWeekDay, [&] { rules.weekday = 7; }},
        {ErrorCode::Success, [] {}}};
    for (auto& [code, mend] : refusals) {
        EXPECT_EQ(rules.IsCanFight(at(experienceDungeon, 2)), code);
        mend();
    }
    EXPECT_EQ(rules.IsCanFight(at(1, 6)), std::nullopt) << "there is no such point";
}

TEST_F(CampaignRules, TheNextPointDependsOnVictoriesAndLevel) {
    const struct {
        Point won;
        int level;
        Point frontier;
        const char* asked;
    } cases[] = {
        {at(1, 0), 1, at(1, 1), "4"},          {at(1, 5), 3, at(1, 5), "4"}, {at(1, 5), 4, at(2, 1), "4"},
        {at(3, 4), 60, at(3, 5), "6"},         {at(3, 9), 7, at(4, 9), "8"}, {at(3, 9), 8, at(4, 1), "8"},
        {at(17, 15), 100, at(17, 15), nullptr}};
    for (auto [won, level, frontier, asked] : cases) {
        winUpTo(chapters, won), lord.level = level;
        EXPECT_EQ(rules.GetLastSceneIdxAndPointIdx(Normal), frontier)
            << won.scene.value << " at level " << level;
        if (!asked) continue;
        EXPECT_EQ(rules.GetErrorCodeText(ErrorCode::NotEnoughLv),
                  std::string("主将等级达到") + asked + "级开启下一章节");
    }
}

TEST_F(CampaignRules, TheEliteCampaignOpensAtTheAnnouncedLevel) {
    winUpTo(chapters, at(2, 4)), lord.level = 12; // lords have usually got this far at this level
    EXPECT_TRUE(rules.CheckEliteOpen());
    EXPECT_TRUE(rules.CheckEliteDunOpen(at(18, 1)));
}

TEST_F(CampaignRules, IncompleteOrFaultyProgressIsTolerated) {
    chapters.resize(1);
    chapters[0].Point.resize(2);
    EXPECT_EQ(rules.attempts(at(1, 3)).left(), 20) << "a point that is not listed was never fought";
    EXPECT_EQ(rules.CheckMopup(at(1, 3), 1), MopupState::Not3Stars);

    chapters[0].Point.assign(40, {.Stars = 9});
    chapters.push_back({SceneId(77), 0, {{.Stars = 3}}});
    EXPECT_EQ(rules.GetLastSceneIdxAndPointIdx(Normal), at(1, 5));

    progress.campaign.clear();
    EXPECT_EQ(rules.GetLastSceneIdxAndPointIdx(Normal), at(1, 1));
    EXPECT_EQ(rules.IsCanFight(at(1, 1)), ErrorCode::CoolDown);
    EXPECT_FALSE(rules.CheckEliteOpen());
    EXPECT_EQ(GetOpenRuleStr(0b110001), "一、五、六");
}

struct Campaign : Game {
    Player& lord = server.lord("liubei1");
    Progress& progress = Progress::of(lord);

    void open(DungeonsType tab = Normal, Point wanted = {}) {
        if (!entered) enter();
        entered = true;
        ShowDungeon(tab, wanted.scene, wanted.index);
        pass(.4);
    }
    static std::string point(int index, const std::string& part = "pointImg") {
        return "point_" + std::to_string(index) + "/" + part;
    }
    /// Starts a battle from the open dialog, wins it and returns to the map.
    void win() {
        tap("Button_StartFight");
        fight::Battle& battle = awaitField(*this);
        for (int frames = 0; frames < 2000 && !find("Button_next_level"); ++frames) {
            if (find("Panel_all"))
                tapThroughDialogue(*this);
            else if (!battle.GetFightEnd())
                killSide(battle, battle.GetCurTimes());
            pass(.2);
        }
        pass(5);
        tap("Button_next_level");
        pass(1);
    }
    int starsOn(int index) {
        Node* row = find(point(index, "star_Layout"));
        return row ? int(std::ranges::count_if(row->children(), [](auto& star) { return star->visible; }))
                   : 0;
    }
    bool flagged(int index) {
        Node* widget = shown("point_" + std::to_string(index));
        return widget->find("place_flag_small")->children().size() +
               widget->find("place_flag_big")->children().size();
    }
    bool fingerOn(const std::string& path) {
        Node* finger = GetGuildeAni();
        return finger && finger->visible && (finger->toStage({}) - shown(path)->toStage({})).length() < 15;
    }
    /// Sends the client the progress that the test has changed on the server.
    void push(DungeonsType type) { pushProgress(lord, type), pass(.1); }

    bool entered = false;
};

TEST_F(Campaign, AVictoryUnlocksTheNextCampaignPointOrChapter) {
    winUpTo(progress.normal, at(2, 4));
    enter();
    tap("14016");
    EXPECT_EQ(text("Label_Name"), "【第2章】董卓乱政");
    EXPECT_FALSE(find("Button_Right"));
    EXPECT_TRUE(flagged(5) && find(point(5, "Image_Marker")));
    EXPECT_EQ(findShown(*stage.scene(), "DungeonLayer/chapter/#5"), shown(point(5)));
    tapWithoutEffect(point(4));
    tapWithoutEffect(point(6));

    tap(point(5));
    EXPECT_FALSE(find("Label_LeftTimes") || find("Panel_Stars")) << "this point can be won only once";
    tapWithoutEffect("Button_Fight_1");
    win();
    EXPECT_THAT(sent(Packet_BattleEnd), ElementsAre("[10200,5,3]"));
    EXPECT_FALSE(find("EnterPointLayer") || flagged(5) || find(point(5, "Image_Marker")));
    EXPECT_TRUE(flagged(6));
    tapWithoutEffect(point(5));

    tap(point(6, "pointLayout"));
    win();
    EXPECT_EQ(starsOn(6), 3);
    EXPECT_EQ(starsOn(7), 0);
    tap(point(6));
    EXPECT_EQ(text("Label_LeftTimes"), "19/20");
    tap("Button_Retrun");

    tap(point(7));
    win();
    EXPECT_EQ(text("Label_Name"), "【第3章】诸侯讨董");
    EXPECT_TRUE(flagged(1));

    tap("Button_Left");
    tap(point(7));
    win();
    EXPECT_EQ(text("Label_Name"), "【第2章】董卓乱政")
        << "a victory in an earlier chapter does not turn the page";
}

TEST_F(Campaign, ChaptersAndTabsOpenAtTheirLevel) {
    winUpTo(progress.normal, at(3, 9));
    lord.main.level = 7;
    open(Normal, at(4, 1));
    open(Elite);
    EXPECT_THAT(toasts(), ElementsAre("主将等级达到8级开启下一章节", "精英副本未开启"));
    EXPECT_FALSE(find("DungeonManagerLayer"));
    pass(3);

    open();
    EXPECT_EQ(text("Label_Name"), "【第3章】诸侯讨董");
    tap("Button_Right");
    EXPECT_THAT(toasts(), ElementsAre("主将等级达到8级开启下一章节"));
    tapWithoutEffect("CheckBox_Elite");
    tapWithoutEffect("CheckBox_Activity");

    server_mainDB.update([](MainDataRecord& main) { main.level = 12; });
    tap("Button_Right");
    EXPECT_EQ(text("Label_Name"), "【第4章】逐鹿中原");
    tapWithoutEffect("CheckBox_Activity");
    tap("CheckBox_Elite");
    EXPECT_TRUE(find("ScrollView_Elite") && !find("Button_Left"));
}

TEST_F(Campaign, TheFingerMarksTheRequestedPointOrTheNextOpenOne) {
    winUpTo(progress.normal, at(5, 2));
    const struct {
        Point wanted;
        const char* chapter;
        int index;
    } cases[] = {
        {at(2, 6), "第2章", 6}, {at(5, 2), "第5章", 2}, {at(5, 9), "第5章", 3}, {at(9, 1), "第5章", 3}};
    for (auto [wanted, chapter, index] : cases) {
        if (entered) tap("Button_Close");
        open(Normal, wanted);
        EXPECT_TRUE(says(chapter) && fingerOn(point(index))) << chapter << index;
    }
    tap(point(3));
    EXPECT_FALSE(GetGuildeAni());
    tap("Button_Retrun");
    open(Elite, at(2, 0));
    EXPECT_TRUE(fingerOn(point(1)));
}

TEST_F(Campaign, NoPointIsHiddenByItsNeighbours) {
    lord.main.level = MAX_PLAYER_LEVEL;
    open();
    for (int chapter = 1; chapter <= GetSceneCount(Normal); ++chapter)
        for (int index = 1; index <= GetPointCount(SceneIndex(chapter)); ++index) {
            server_fubenDB.update([&](Fuben& fuben) {
                winUpTo(fuben.campaign[Normal], at(chapter, index - 1));
            });
            ShowDungeon(Normal, SceneIndex(chapter), PointIndex(index));
            if (Node* name = find(point(index, "Image_Sign")))
                for (int other = 1; other <= GetPointCount(SceneIndex(chapter)); ++other) {
                    Vec middle = shown("point_" + std::to_string(other))->toStage({});
                    EXPECT_FALSE(name->area().contains(name->fromStage(middle)))
                        << GetPointName(at(chapter, index));
                }
            tap(point(index));
            ASSERT_EQ(text("Label_Title"), GetPointName(at(chapter, index)));
            shown("EnterPointLayer")->remove();
        }
}

TEST_F(Campaign, NoBattleStartsWithoutStamina) {
    lord.main.tili = 0;
    open(Normal, at(1, 3));
    tap(point(3));
    tap("Button_StartFight");
    EXPECT_THAT(toasts(), ElementsAre("体力不足！"));
    EXPECT_TRUE(sent(Packet_BattleBegin).empty());

    // The server checks the stamina too.
    expectFault("refused with code 1007");
    server_mainDB.update([](MainDataRecord& main) { main.tili = 100; });
    tap("Button_StartFight");
    EXPECT_THAT(sent(Packet_BattleBegin), ElementsAre("[10100,3]"));
    EXPECT_TRUE(says("战况有变，请刷新后再试！"));
    EXPECT_EQ(stage.scenes(), 1);
    tap("Button_Retrun");
}

TEST_F(Campaign, ADefeatCostsAndUnlocksNothing) {
    winUpTo(progress.normal, at(5, 1));
    open();
    Holdings holdings;
    holdings.changes();
    tap(point(2));
    tap("Button_StartFight");
    fightToTheEnd(*this, [](fight::Battle& battle) { killSide(battle, fight::ownSide); });
    pass(1);
    EXPECT_THAT(sent(Packet_BattleEnd), ElementsAre("[10500,2,-1]"));
    EXPECT_EQ(holdings.changes(), "");
    EXPECT_TRUE(find(point(2, "Image_Marker")));
    tapWithoutEffect(point(3));
}

TEST_F(Campaign, BuyingAttemptsWithoutGoldOpensTheTopUp) {
    FubenPoint& state = progress.normal[0].Point[2];
    lord.main.gold = 0;
    open(Normal, at(1, 3));
    state.Times = 20, state.SurPlusTimes = 1;
    push(Normal);
    tap(point(3));
    tap("Button_AddTimes");
    tapText("确定");
    EXPECT_TRUE(sent(Packet_BuyVIPNum).empty());
    tap("ListView_vipItem/0/Image_item1");
    tap("VIPChargeLayer/Button_return");
    tap("Button_AddTimes");
    tapText("确定");
    EXPECT_EQ(text("Label_LeftTimes"), "20/20");
}

TEST_F(Campaign, SweepsUseUpAttemptsAndMoreCanBeBought) {
    FubenPoint& state = progress.normal[0].Point[2];
    open(Normal, at(1, 3));
    state.Times = 7, state.Stars = 2, state.SurPlusTimes = 1;
    push(Normal);
    tap(point(3));
    tapWithoutEffect("Button_AddTimes");
    tap("Button_Fight_1");
    EXPECT_THAT(toasts(), ElementsAre("未3星通关！"));
    state.Stars = 3;
    push(Normal);

    tap("Button_Fight_10");
    EXPECT_TRUE(says("第1战") && !says("第3战"));
    waitFor("Image_Done");
    EXPECT_TRUE(says("第10战"));
    tap("MopupLayer/Button_Close");
    EXPECT_EQ(text("Label_LeftTimes"), "3/20");

    server_mainDB.update([](MainDataRecord& main) { main.tili = 59; });
    tap("Button_Fight_10");
    EXPECT_THAT(toasts(), ElementsAre("体力不足！"))
        << "ten sweeps need stamina for ten, even with only three attempts left";
    server_mainDB.update([](MainDataRecord& main) { main.tili = 60; });
    tap("Button_Fight_10");
    tap("MopupLayer/Button_Close");
    EXPECT_THAT(sent(Packet_BattleMopUp), ElementsAre("[10100,3,10]", "[10100,3,3]"));
    EXPECT_EQ(text("Label_LeftTimes"), "0/20");

    tap("Button_Fight_1");
    EXPECT_TRUE(says("今日还可购买1次"));
    tapText("确定");
    EXPECT_THAT(sent(Packet_BuyVIPNum), ElementsAre("[11,10100,3]"));
    EXPECT_EQ(text("Label_LeftTimes"), "20/20");

    refuse(Packet_BattleMopUp, 1014);
    tap("Button_Fight_1");
    EXPECT_THAT(toasts(), Contains("扫荡失败"));
    EXPECT_FALSE(find("MopupLayer"));

    server_mainDB.update([](MainDataRecord& main) { main.VIP_Limite = 0, main.tili = 100; });
    tap("Button_Fight_10");
    EXPECT_TRUE(says("即可使用此功能"));
    EXPECT_EQ(sent(Packet_BattleMopUp).size(), 3u);
}

TEST_F(Campaign, ElitePointsUnlockAndShareTheirAttempts) {
    open(Elite);
    progress.eliteFought = 9;
    push(Elite);
    EXPECT_TRUE(find("cloud_3") && !find("point_3") && !find("cloud_2") && !find("Button_AddTimes"));
    winUpTo(progress.normal, at(5, 13));
    push(Normal);
    EXPECT_TRUE(!find("cloud_3") && find("point_3") && find("cloud_4"));

    tap(point(1));
    EXPECT_FALSE(find("Button_Fight_1"));
    lord.main.VipFuben = 1;
    win();
    EXPECT_EQ(starsOn(1), 3);
    EXPECT_EQ(text("Label_Times"), "0");
    EXPECT_EQ(shown<ScrollView>("ScrollView_Elite")->inner().size.width, 1248);
    tap(point(2));
    tap("Button_StartFight");
    EXPECT_THAT(toasts(), Contains("次数不足！"));
    tap("Button_Retrun");

    server_mainDB.update([](MainDataRecord& main) { main.gold = 0; });
    tap("Button_AddTimes");
    tapText("确定");
    EXPECT_THAT(toasts(), Contains("金币不足"));
    server_mainDB.update([&](MainDataRecord& main) { main.gold = lord.main.gold; });
    server.refuseWith(Packet_BuyVIPNum, {1, 12}); // agrees, but does not send the new number of attempts
    tap("Button_AddTimes");
    tapText("确定");
    EXPECT_EQ(text("Label_Times"), "10");
    push(Elite);
    tap("Button_AddTimes");
    tapText("确定");
    EXPECT_THAT(sent(Packet_BuyVIPNum), ElementsAre("[12,0,0]", "[12,0,0]"));
    EXPECT_EQ(text("Label_Times"), "10");

    progress.eliteFought = 10;
    push(Elite);
    tap("Button_AddTimes");
    EXPECT_TRUE(says("今日次数已全部用完")) << "that was the last purchase";
}

TEST_F(Campaign, AnElitePointNamesTheLevelThatItNeeds) {
    winUpTo(progress.normal, at(4, 11));
    lord.main.level = 14;
    open(Elite);
    tap(point(2));
    tap("Button_StartFight");
    EXPECT_TRUE(says("将在主将17级时开启")) << "the next chapter needs only level 12";
    EXPECT_TRUE(sent(Packet_BattleBegin).empty());
}

TEST_F(Campaign, TheEliteMapAndItsBarsFitTallWindows) {
    auto middle = [&](const char* name) { return TestStage::middle(*shown(name)); };
    stage.resize({1024, 768});
    enter(), entered = true;
    Vec currency = middle("img_icon_bg1");
    open(Elite);
    EXPECT_LT((middle("img_icon_bg1") - currency).length(), 1) << "it does not move when a screen opens";
    for (Size window : {Size{1024, 768}, stage.design}) {
        stage.resize(window);
        Rect screen = stage.visibleArea();
        EXPECT_NEAR(middle("Button_Close").y, screen.top() - 32, 1) << window.width;
        EXPECT_NEAR(middle("CheckBox_Elite").y, screen.y + 28, 1) << window.width;
        Node& map = *shown("ScrollView_Elite");
        EXPECT_NEAR(map.toStage().boundingBoxOf(map.area()).top(), screen.top(), 1) << window.width;
    }
}

TEST_F(Campaign, ActivityDungeonsOpenByWeekday) {
    enter(), entered = true;
    // Three cases: a Monday, a Tuesday and a Sunday. Each has the number of days since the previous case, and
    // the dungeons that are closed on that day.
    const std::pair<int, std::vector<int>> closedAfterDays[] = {{0, {2}}, {1, {1, 3}}, {5, {}}};
    for (auto& [days, expected] : closedAfterDays) {
        stage.clock.set(stage.clock.now() + days * 86400);
        waitUntil([&] { return GetCurDate().weekday == stage.clock.date().weekday; }, 250);
        open(Activity);
        std::vector<int> closed;
        for (int dungeon = 1; dungeon <= 4; ++dungeon) {
            std::string card = "Image_Act_" + std::to_string(dungeon);
            if (!find(card + "/Image_OpenRule")) continue;
            closed.push_back(dungeon);
            EXPECT_EQ(text(card + "/Label_Info_1"), dungeon == 2 ? "二、四、六、日" : "一、三、五、日");
            tapWithoutEffect(card);
        }
        EXPECT_EQ(closed, expected);
        tap("Button_Close");
    }
}

TEST_F(Campaign, ActivityDungeonsUnlockDifficultiesAndSellAttempts) {
    open(Activity);
    tap("Image_Act_1");
    tapWithoutEffect("Image_Level_2");
    EXPECT_TRUE(find("Image_Level_2/Image_Premise"))
        << "the level suffices, but the difficulty before it is not won";
    EXPECT_FALSE(find("Image_Level_8/Image_Premise"));
    EXPECT_EQ(text("Image_Level_2/Label_NeedLv"), "25");
    EXPECT_EQ(text("Image_Level_8/Label_NeedLv"), "85");
    tap("Image_Level_1");
    win();
    EXPECT_EQ(text("ActivitySelectLayer/Label_Times"), "9/10");
    tapWithoutEffect("Image_Level_3");

    progress.activity[0].Times = progress.activity[2].Times = 10;
    push(Activity);
    server_mainDB.update([](MainDataRecord& main) { main.VipActivity = 1; });
    tap("Image_Level_2");
    tap("Button_AddTimes");
    EXPECT_TRUE(says("今日还可购买1次"));
    tapText("确定");
    EXPECT_THAT(sent(Packet_BuyVIPNum), ElementsAre("[13,30100,2]"));
    EXPECT_EQ(text("Image_Act_1/Label_Times"), "10/10");
    EXPECT_EQ(text("Image_Act_3/Label_Times"), "0/10");
    tap("Button_StartFight");
    EXPECT_EQ(awaitField(*this).record.origin.point, PointIndex(2));
}

} // namespace campaign
