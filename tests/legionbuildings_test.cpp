// The buildings of the legion's town: their rules without UI, and their screens in the running game.
#include "engine/store.h"
#include "game/Base/services.h"
#include "game/Base/times.h"
#include "game/Common/home.h"
#include "game/Main/Corps/CorpsMercenary/CorpsMercenaryData.h"
#include "game/Main/Corps/CorpsScienceUp/CorpsScienceData.h"
#include "game/Main/Corps/CorpsSpirit/CorpsSpiritLogic.h"
#include "game/Main/Corps/CorpsWelfare/welfare.h"
#include "game/Network/PacketCmd.h"
#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/mercenary.h"
#include "game/Network/packet/science.h"
#include "game/Network/packet/spirit.h"
#include "game/Network/packet/war.h"
#include "game/Network/packet/welfare.h"
#include "game/Retired/unused/times.h"
#include "server/world/legion.h"
#include "tests/game.h"
#include "tests/warmap.h"

namespace legion {

using Words = std::vector<std::string>;

namespace {

constexpr auto headquarters = E_SCIENCE_TYPE_CORPS_TREE, messHall = E_SCIENCE_TYPE_CORPS_MESS;

} // namespace

TEST(LegionBuildingRules, TheStateOfATechnologyDependsOnFundsAndLevel) {
    using enum ScienceStateType;
    const std::pair<ScienceRecord, ScienceStateType> cases[] = {
        {{messHall, 2, 1, 0, 3}, Zhuzi},        {{messHall, 2, 1, 0, 4}, Yanfa},
        {{messHall, 2, 1, 0, 9}, Yanfa},        {{messHall, 2, 1, 30, 0}, lijiwangcheng},
        {{messHall, 0, 1, 0, 1}, Zhuzi},        {{messHall, 0, 1, 0, 2}, Yanfa},
        {{messHall, 4, 1, 30, 0}, highest},     {{headquarters, 9, 1, 0, 0}, Zhuzi},
        {{headquarters, 10, 1, 0, 0}, highest}, {{E_SCIENCE_TYPE_CORPS_BATTLE, 1}, highest}};
    for (auto [record, state] : cases)
        EXPECT_EQ(stateOf(record), state) << record.m_nType << " at " << record.m_nLevel;
}

TEST(LegionBuildingRules, EnoughSpeedUpItemsCoverTheRemainingTime) {
    EXPECT_EQ((SpeedUpItem{10, {}}.enoughFor(35 * 60)), 4);
    EXPECT_EQ((SpeedUpItem{10, {}}.enoughFor(59)), 1);
    EXPECT_EQ((SpeedUpItem{5, {}}.enoughFor(35 * 60 + 59)), 7);
    EXPECT_EQ((SpeedUpItem{0, {}}.enoughFor(600)), 1);
}

TEST(LegionBuildingRules, TheTreesRipeningTimeCountsItsRemainingSteps) {
    auto until = [](Count most, Count grown, Count step) {
        return secondsUntilRipe({headquarters, 0, step, 0, most, grown, {}, 200});
    };
    EXPECT_EQ(until(100, 40, 10), 3200);
    EXPECT_EQ(until(100, 90, 10), 200);
    EXPECT_EQ(until(100, 95, 10), std::nullopt);
    EXPECT_EQ(until(0, 0, 10), std::nullopt);
    EXPECT_EQ(until(100, 40, 0), std::nullopt);
}

TEST(LegionBuildingRules, TheResetTimeCountsDownToFivePastFour) {
    const std::tuple<const char*, Count, Count> resets[] = {
        {"03:00:00", 1, 5}, {"10:00:15", 18, 5}, {"03:05:01", 1, 0}, {"04:04:30", 0, 1}, {"04:05:00", 24, 0}};
    for (auto [now, hours, minutes] : resets) {
        ResetTime reset = GetResTime(GetTimeUInt(now));
        EXPECT_EQ(std::pair(reset.hours, reset.minutes), std::pair(hours, minutes)) << now;
    }
}

TEST(LegionBuildingRules, ContractsShowTheirTimeAndCanBeRenewedUpToTenDays) {
    const std::tuple<Count, const char*, Count> contracts[] = {
        {-5, "佣兵已过期", 10},
        {30, "剩余:1分", 9},
        {3599, "剩余:60分", 9},
        {aDay, "剩余:1天0小时", 9},
        {aDay + 12000, "剩余:1天3小时", 8}};
    for (auto [seconds, words, days] : contracts) {
        EXPECT_EQ(contractText(seconds), words);
        EXPECT_EQ(mostRenewalDays(seconds), days) << seconds;
    }
}

TEST(LegionBuildingRules, GoldPaysForTheMissingPartOfATribute) {
    TableRow dragon = GetSpiritInfoByLevel(SpiritBeast_QingLong, 0);
    const std::tuple<Count, double, Count> cases[] = {{43, .86, 1}, {0, 0, 5}, {-7, 0, 5}, {60, 1, 0}};
    for (auto [gathered, ratio, gold] : cases) {
        EXPECT_DOUBLE_EQ(Tribute(dragon, gathered).progress(), ratio);
        EXPECT_EQ(Tribute(dragon, gathered).gold(), gold);
    }
    Tribute withoutRow({}, 20);
    EXPECT_EQ(withoutRow.progress(), 0);
    EXPECT_EQ(withoutRow.gold(), 0);
}

/// The veteran leads a legion whose headquarters and prison are at level 5, and everything else at level 2.
struct LegionBuildings : Game {
    static constexpr auto tree = "14017", charity = "14020", camp = "14021", academy = "14022",
                          temple = "14023", kitchen = "14027";

    Player& lord() { return server.lord("liubei1"); }
    Legion& corps() { return Legion::of(lord()); }
    ScienceRecord& science(Science_Type type) { return corps().sciences[type - 1]; }
    void visit(const char* building) {
        enter();
        tap("14013");
        tap(building);
    }
    void reopen(const char* building) {
        tap("Button_return");
        tap(building);
    }
    void sleep(Count seconds) {
        stage.clock.set(stage.clock.now() + seconds);
        pass(1.1);
    }
    void expectToast(std::string_view words) {
        EXPECT_TRUE(says(words)) << words;
        waitUntil([&] { return !says(words); }, 5);
    }
    float percent(std::string_view bar) { return shown<engine::LoadingBar>(bar)->percent; }
};

// Technologies.

TEST_F(LegionBuildings, AFullyFundedTechnologyIsResearchedToTheNextLevel) {
    visit(academy);
    tap("ListView_TechType/3/Image_pcontrol");
    EXPECT_EQ(text("Label_TechName"), "军团食堂Lv2");
    EXPECT_EQ(text("Panel_money/Label_costNum"), "4000");
    for (int step = 1; step <= 4; ++step) {
        EXPECT_EQ(text("Button_btn"), "注资");
        tap("Button_btn");
        EXPECT_EQ(percent("ProgressBar_5"), 25 * step);
    }
    EXPECT_EQ(text("Label_MNum"), "284,000");
    EXPECT_EQ(text("Label_IsTech"), "可研发");
    tap("Button_btn");
    EXPECT_EQ(text("Label_IsTech"), "研发中");
    EXPECT_EQ(text("Label_Needtime"), "01:00:00");

    sleep(3590);
    waitForText("科技升级成功!!!", 15);
    pass(.5);
    EXPECT_EQ(toasts(), (Words{"科技升级成功!!!"}));
    EXPECT_EQ(text("ListView_TechType/3/Label_4"), "Lv.3");
    EXPECT_EQ(text("Label_IsTech"), "可注资");
    EXPECT_EQ(percent("ProgressBar_5"), 0);
}

TEST_F(LegionBuildings, ATechnologySelectedWhileAnotherResearchStartsShowsItsOwnState) {
    science(messHall).m_CurAmount = 4;
    visit(academy);
    tap("ListView_TechType/3/Image_pcontrol");
    server.hold();
    tap("ListView_TechType/4/Image_pcontrol");
    tap("Button_btn"); // the mess hall is still selected
    server.release();
    pass(.1);
    EXPECT_EQ(text("Label_TechName"), "军团慈善Lv2");
    EXPECT_EQ(text("Label_IsTech"), "可注资");
}

TEST_F(LegionBuildings, AResearchCountdownThatEndsEarlyDoesNotRestart) {
    visit(academy);
    lord().push(MS_C_CORPS_SCIENCE_LEVELE, std::vector<ScienceRecord>{{headquarters, 5, 1, 2, 5}});
    settle();
    server.hold();
    for (auto time : {"00:00:02", "00:00:01", "00:00:00"}) {
        EXPECT_EQ(text("Label_Needtime"), time);
        EXPECT_EQ(toasts(), Words());
        pass(1.02);
    }
    EXPECT_EQ(toasts(), (Words{"科技升级成功!!!"}));
    pass(3.5);
    EXPECT_TRUE(find("Panel_money"));
    EXPECT_EQ(toasts(), Words());
}

TEST_F(LegionBuildings, MembersCanOnlySpeedUpRunningResearch) {
    corps().find(lord().id)->position = CorpsOfficial::Member;
    corps().researched = messHall;
    corps().researchEnds = stage.clock.now() + 35 * 60 + 50;
    visit(academy);
    tapWithoutEffect("Button_btn");
    tap("ListView_TechType/3/Image_pcontrol");
    tap("Button_btn");

    tap("Button_sub");
    expectToast("数量不能再少了");
    tap("Button_addTen");
    EXPECT_EQ(text("Label_cumNum"), "4");
    EXPECT_EQ(text("Label_sec"), "40");
    tap("Button_add");
    expectToast("数量已经够多了");
    tap("Button_sub");
    tap("Button_certain");
    EXPECT_EQ(sent(Packet_CorpsScienceSpeedUp), (Words{"[4,3]"}));
    EXPECT_EQ(text("Label_Needtime").substr(0, 5), "00:05");

    tap("Button_btn");
    refuse(Packet_ScienceLevel, 0);
    tap("Button_return");
    std::string before = text("Label_Needtime");
    pass(2);
    EXPECT_LT(text("Label_Needtime"), before) << "the countdown continues without a new list";

    tap("Button_btn");
    tap("Button_certain");
    EXPECT_FALSE(find("Button_certain"));
    EXPECT_EQ(text("Label_Level"), "Lv:3");
}

TEST_F(LegionBuildings, NoMoreItemsThanNeededSpeedUpResearchThatGoesOnMeanwhile) {
    corps().researched = messHall;
    corps().researchEnds = stage.clock.now() + 35 * 60;
    visit(academy);
    tap("ListView_TechType/3/Image_pcontrol");
    tap("Button_btn");
    tap("Button_addTen");
    EXPECT_EQ(text("Label_cumNum"), "4");
    sleep(10 * 60);
    EXPECT_EQ(text("Label_cumNum"), "3");
}

TEST_F(LegionBuildings, ResearchIsNotSpedUpWithoutItems) {
    science(headquarters).m_CurAmount = 5;
    lord().addItem(GetSpeedUpDataByID().item, -20);
    visit(academy);
    tap("Button_btn");
    tap("Button_btn");
    tap("Button_addTen");
    expectToast("您还没有加速道具");
    EXPECT_EQ(text("Label_cumNum"), "1");
    tap("Button_certain");
    EXPECT_TRUE(find("Button_certain")) << "it stays open after a refusal";

    lord().addItem(GetSpeedUpDataByID().item, 2);
    pass(2);
    tap("Button_add");
    EXPECT_EQ(text("Label_yetnum"), "2");
    EXPECT_EQ(text("Label_cumNum"), "2") << "items received meanwhile count";
}

TEST_F(LegionBuildings, MissingTechnologyOpensResearchAndMissingFundsOpenTheCharity) {
    science(messHall).m_nLevel = 0;
    science(headquarters).m_nLevel = 10;
    corps().info.m_uCorpsMoney = 4000;
    visit(kitchen);
    tapText("前往");
    EXPECT_EQ(text("Label_Level"), "Lv:0");
    EXPECT_EQ(texts("ListView_TechType/3"), (Words{"Lv.0", "军团食堂Lv1"}));
    tap("Button_btn");
    EXPECT_EQ(percent("ProgressBar_5"), 50);

    tap("ListView_TechType/0/Image_pcontrol");
    EXPECT_EQ(text("Label_IsTech"), "科技已达到最高级");
    EXPECT_FALSE(find("Button_btn"));

    tap("ListView_TechType/3/Image_pcontrol");
    tap("Button_btn");
    tapText("前往捐献");
    EXPECT_EQ(text("Label_countLabel"), "剩余捐献次数:");
    tap("Button_return");
    EXPECT_FALSE(find("ListView_TechType"));
}

TEST_F(LegionBuildings, AnOpenBuildingRisesWithItsTechnology) {
    auto raise = [this](Science_Type technology) {
        corps().researched = technology;
        pass(1.5);
    };
    visit(tree);
    raise(headquarters);
    EXPECT_EQ(texts("Image_imgs"), (Words{"2900"}));
    tap("Button_return");
    tap(camp);
    raise(E_SCIENCE_TYPE_CORPS_MERCENARY);
    EXPECT_EQ(text("Label_wordLevel"), "佣兵营地Lv3");
    tap("Button_return");
    tap(kitchen);
    raise(messHall);
    EXPECT_EQ(text("Image_yellowbg/Panel_line_3/Label_costNum"), "70");
    EXPECT_TRUE(find("Image_yellowbg/Button_take"));
    tap("Button_return");
    tap("Image_Manage");
    tapText("成员");
    raise(E_SCIENCE_TYPE_CORPS_MEMBER);
    EXPECT_EQ(text("Label_menNum"), "15/60");
}

// Tree, mess hall and charity.

TEST_F(LegionBuildings, TheTreeCanBeHarvestedEarlyAndRipensAgain) {
    visit(tree);
    EXPECT_EQ(text("Label_VIPWord"), "VIP9增加3.5倍经验");
    tap("Button_get");
    EXPECT_TRUE(says("恭喜您获得了2296武将经验"));
    EXPECT_TRUE(says("其中VIP9额外获得1640武将经验"));
    EXPECT_FALSE(find("Image_icon"));
    tap("Button_29");

    tap(tree);
    tap("Button_get");
    expectToast("神树还没有结果");
    EXPECT_EQ(sent(Packet_CorpsTreeGet).size(), 1u);
    sleep(aDay / 2);
    EXPECT_NEAR(percent("ProgressBar_bar"), 50, 1);
    tap("Button_get");
    EXPECT_EQ(sent(Packet_CorpsTreeGet).size(), 1u) << "it was bare when its window was opened";
    sleep(aDay);
    EXPECT_TRUE(find("Label_ripe"));
    refuse(Packet_CorpsTreeGet, 0);
    tap("Button_get");
    tap("Button_get");
    EXPECT_TRUE(says("恭喜您获得了9100武将经验"));
    EXPECT_EQ(texts("Image_icon"), std::vector<std::string>{"2600"}) << "without the VIP bonus";
    tap("Button_29");
    EXPECT_EQ(shown<engine::Figure>(tree)->movement(), "Animation1") << "the tree in the town is bare again";
}

TEST_F(LegionBuildings, AnotherMealCanBeBoughtOnceTheDailyOneIsEaten) {
    visit(kitchen);
    tap("Image_add");
    expectToast("您还有次数没用完");
    Count stamina = server_mainDB->tili;
    tap("Image_yellowbg/Button_take");
    expectToast("饱餐一顿");
    EXPECT_EQ(text("Label_MNum"), std::to_string(stamina + 60));

    Packet_CorpsScienceUpDate.send({headquarters});
    settle();
    EXPECT_EQ(text("Label_count"), "0");
    EXPECT_TRUE(find("Image_yellowbg/Image_Revice"));
    EXPECT_FALSE(find("Button_take"));

    tap("Image_add");
    tapText("确定");
    EXPECT_EQ(sent(Packet_BuyVIPNum), (Words{"[17,1,1]"}));
    EXPECT_FALSE(find("Image_Revice"));
    tap("Image_bulebg/Button_take");
    EXPECT_EQ(sent(Packet_CorpsMessHall), (Words{"[2]", "[1]"}));
    EXPECT_EQ(text("Label_count"), "0");
}

TEST_F(LegionBuildings, MoreDonationsCanBeBoughtOnceTheDailyOnesAreUsedUp) {
    visit(charity);
    for (int left = 9; left >= 0; --left) {
        tap(left > 6 ? "Image_pink/Button_take" : "Image_bulebg/Button_take");
        expectToast("捐献成功");
        EXPECT_EQ(text("Label_count"), std::to_string(left));
    }
    EXPECT_EQ(clientStore().at("countFree").integer(), 0);
    EXPECT_EQ(text("Label_MNum"), "328,200");
    reopen(charity);
    EXPECT_EQ(text("Image_bulebg/Label_given"), "7");
    EXPECT_EQ(text("Image_pink/Label_given"), "3");
    EXPECT_FALSE(find("Button_take"));
    tap("Image_add");
    tapText("确定");
    EXPECT_EQ(text("Label_count"), "10");
    corps().info.m_uCorpsMoney = 400'000;
    tap("Button_return");
    EXPECT_EQ(text("Label_MNum"), "400,000") << "other members give too";
}

TEST_F(LegionBuildings, ADoubleTapSpendsGoldOnlyOnce) {
    visit(charity);
    tapQuickly("Image_pink/Button_take");
    EXPECT_EQ(text("Label_count"), "9");
    tapQuickly("Image_bulebg/Button_take"); // costs only silver, so every tap counts
    EXPECT_EQ(text("Label_count"), "5");
}

TEST_F(LegionBuildings, ALockedMealOpensTheTopUpWhichReturnsToTheMessHall) {
    lord().main.vip = 0;
    visit(kitchen);
    EXPECT_EQ(text("Image_pink/Label_vip"), "VIP等级3级开启");
    EXPECT_FALSE(find("Image_yellowbg/Label_vip"));
    tap("Image_pink/Button_take");
    tapText("前往充值");
    EXPECT_EQ(sent(Packet_CorpsMessHall), Words());
    EXPECT_FALSE(find("Image_pink"));
    tap("VIPChargeLayer/Button_return");
    EXPECT_EQ(text("Label_countLabel"), "剩余领取次数:");
}

// Mercenaries.

TEST_F(LegionBuildings, MercenariesCanBeHiredRenewedAndDismissed) {
    visit(camp);
    EXPECT_EQ(text("Label_my"), "我的佣兵：1/3");
    tap("Image_hero/Button_cost");
    tapText("雇佣");
    expectToast("已经受雇于您");
    tap("Button_return");

    std::string name = text("Image_hero_2/Label_name");
    Count gold = server_mainDB->gold, price = std::stoi(text("Image_hero_2/Label_costNum"));
    EXPECT_EQ(text("Image_hero_2/Image_rebate"), "9折");
    EXPECT_FALSE(find("Image_hero_1/Image_rebate"));
    tap("Image_hero_2/Image_heroIcon");
    tapText("雇佣");
    expectToast("雇佣成功");
    EXPECT_EQ(sent(Packet_HireMercenary), (Words{"[4]"}));
    EXPECT_EQ(server_mainDB->gold, gold - price);
    EXPECT_EQ(text("Image_item1_0/Label_name"), name);
    EXPECT_TRUE(find("Image_hero_2/Image_Hire"));

    tap("Image_item1/Panel_yongbing");
    tap("Button_xuqi");
    tapWithoutEffect("Button_sun");
    tap("Button_most");
    tapWithoutEffect("Button_add");
    EXPECT_EQ(text("Label_curDay"), "该佣兵剩余3天,续费7天");
    Count silver = server_mainDB->silver - std::stoi(text("Panel_cost/Label_costNum"));
    tap("Button_xuqi1");
    EXPECT_EQ(server_mainDB->silver, silver);
    EXPECT_EQ(text("Image_item1/Label_shengyutime"), "剩余:9天19小时");

    sleep(aDay);
    tap("Image_item1/Panel_yongbing");
    EXPECT_EQ(text("Label_time"), "8天19小时");
    tap("Button_fire");
    tapText("确定");
    EXPECT_EQ(text("Image_item1/Label_42"), "虚席以待");
    EXPECT_EQ(text("Label_my"), "我的佣兵：1/3");
}

TEST_F(LegionBuildings, MercenaryCandidatesKeepTheirSlotsAndExactPrices) {
    lord().main.level = 30, lord().main.vip = 0;
    visit(camp);
    EXPECT_EQ(text("Image_item1_0/Label_42"), "虚席以待");
    EXPECT_EQ(text("Image_item1_1/Label_42"), "35级或VIP2级解锁");
    lord().main.vip = 2;
    lord().pushChanges();
    settle();
    EXPECT_EQ(text("Image_item1_1/Label_42"), "虚席以待");

    MercenaryCandidates offered = *server_MercenaryRobotDB;
    offered.list[1] = {};
    lord().pushBody(MS_C_MERCENARY_RESERVE, replyFields(offered).body);
    settle();
    EXPECT_FALSE(find("Image_hero_0/Button_cost"));
    MercenaryCampRecord details{{}, {{CoinId(2), {}, 55}}, {}};
    server.refuseWith(Packet_MercenaryCamp, replyFields(details).body);
    tap("Image_hero_2/Button_cost");
    EXPECT_EQ(sent(Packet_MercenaryCamp), (Words{"[4,0]"}));
    EXPECT_EQ(text("Panel_rebated/Label_costNum"), "49.5");
}

TEST_F(LegionBuildings, TheDoNotAskAgainChoiceForRefreshesEndsWithTheDay) {
    auto useUpFreeOnes = [this] {
        EXPECT_EQ(text("Label_108"), "9/9");
        for (int time = 0; time < 9; ++time) tap("Button_refresh");
        EXPECT_EQ(text("Label_106"), "刷新消耗：");
    };
    visit(camp);
    useUpFreeOnes();
    Count gold = server_mainDB->gold;
    tap("Button_refresh");
    tap("CheckBox_18");
    tap("Button_cancel");
    tap("Button_refresh");
    tap("CheckBox_18");
    tap("Button_certain");
    tapQuickly("Button_refresh"); // pays only once
    EXPECT_EQ(server_mainDB->gold, gold - 20);

    int today = stage.clock.date().day;
    do stage.clock.set(stage.clock.now() + aDay);
    while (stage.clock.date().day != today);
    reopen(camp);
    EXPECT_EQ(text("Image_item1/Label_shengyutime"), "佣兵已过期");
    useUpFreeOnes();
    tap("Button_refresh");
    EXPECT_EQ(text("Label_refreshnum"), "(已刷新9次)");
    lord().main.gold = 0;
    tap("Button_certain");
    expectToast("元宝不足");
}

// Spirit beasts.

TEST_F(LegionBuildings, PayingTributeInGoldUnlocksTheBlessingOfATeam) {
    corps().raise(E_SCIENCE_TYPE_CORPS_ANIMAL, 1);
    visit(temple);
    EXPECT_EQ(text("Panel_spirit_2/Label_bar"), "43/50");
    tap("Panel_spirit_2/Button_spirit");
    EXPECT_TRUE(says("1元宝"));
    corps().researched = E_SCIENCE_TYPE_CORPS_ANIMAL;
    pass(1.5);
    tapText("确定");
    EXPECT_TRUE(says("3元宝")) << "the beast demands more at the temple's next level";
    server.hold();
    tapText("确定");
    tap("Panel_spirit_2/Button_spirit"); // once more, before the reply
    server.release();
    pass(.1);
    EXPECT_FALSE(says("是否花费")) << "nothing is left to pay";
    EXPECT_EQ(text("Panel_spirit_2/Button_spirit"), "灵兽赐福");
    EXPECT_TRUE(find("Panel_spirit_2/Panel_awake"));

    tap("Panel_spirit_2/Button_spirit");
    tap("Imageitem1_0");
    tap("Imageitem1_1"); // an empty slot
    tap("Button_certain");
    EXPECT_EQ(sent(Packet_AniBless), (Words{"[4,2]"}));
    EXPECT_TRUE(std::ranges::count(texts("GetGoodsLayer"), "玄武之魂")) << "the beast's own reward";
    tap("btn_confirm");
    expectToast("玄武之魂赐福成功");
    EXPECT_EQ(text("Panel_spirit_2/Label_bar"), "0/70");
}

TEST_F(LegionBuildings, TheLegionBeastTakesTributeAndEmptySlotsOpenTheCamp) {
    addBeastPrestige(lord(), SpiritBeast_Corps, 20);
    visit(temple);
    EXPECT_FLOAT_EQ(shown("Image_bian")->position.y, -34);
    sleep(4 * aDay);
    tap("Button_64");
    tap("Button_zhuzhan");
    tapText("确定");
    EXPECT_EQ(text("Button_zhuzhan"), "灵兽助战");
    EXPECT_FLOAT_EQ(shown("Image_bian")->position.y, -138);

    tap("Button_zhuzhan");
    tap("Imageitem1_0");
    expectToast("契约已经到期");
    EXPECT_TRUE(find("Imageitem1/chosen"));
    tap("Imageitem1_1/Button_1");
    EXPECT_TRUE(find("Label_my"));
    tap("Button_return");
    EXPECT_FALSE(find("Button_64"));
}

TEST_F(LegionBuildings, AGarrisonShowsItsCityAfterTheCountdownAndOpensTheWarMap) {
    enter();
    tap("14013");
    constexpr CityId city{225};
    server.refuseWith(
        Packet_AniCountryInfo, reply(std::vector<GarrisonEntry>{{SpiritBeast_Corps, city, 2, 600}}).body);
    tap(temple);
    EXPECT_EQ(texts("ListView_ItemView/3"), (Words{"未知"}));
    EXPECT_FALSE(find("Image_btom"));
    waitForText("00:00 后刷新", 3);
    EXPECT_FALSE(find("Label_city"));
    pass(1.02);
    EXPECT_EQ(texts("ListView_ItemView/0"), (Words{"巴哈姆特", "成德"}));

    refuse(Packet_CountryWarLoadFinish, 0);
    tap("ListView_ItemView/0/Image_bg");
    EXPECT_TRUE(find("Button_64") && find("Label_MNum")) << "after a refusal the temple stays open";
    tap("ListView_ItemView/0/Image_bg");
    waitFor("Button_Radar");
    HomeScene::host()->top()->remove();
    pass(.1);
    EXPECT_FALSE(find("Button_64"));
}

TEST_F(LegionBuildings, TheTempleOpenedFromTheWarReturnsToTheMap) {
    enter();
    goToWar(*this);
    tap("Button_Animal");
    EXPECT_EQ(text("Label_corpsLevel"), "灵兽祭坛Lv2");
    EXPECT_EQ(text("Label_MNum"), "300,000");
    tap("ListView_ItemView/0/Image_bg");
    waitFor("Button_Radar");
    EXPECT_FALSE(find("Button_64"));
    EXPECT_TRUE(GetCurParent());
}

} // namespace legion
