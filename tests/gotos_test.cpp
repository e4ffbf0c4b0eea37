// The missions' "go to" buttons, and the guide to an item's sources.
#include <gmock/gmock.h>

#include "game/Common/finger.h"
#include "game/Common/home.h"
#include "game/Guide/GuideTotalData.h"
#include "game/Main/MainBtnLayer.h"
#include "game/Main/MissionNormal/doors.h"
#include "game/Main/UIGotoManager.h"
#include "game/Rules/things.h"
#include "tests/game.h"
#include "tests/warmap.h"

using namespace engine;
using testing::ElementsAre;

namespace {

struct GoTos : Game {
    Player& lord = server.lord("liubei1");

    /// The tag of the screen in front; 0 if none is open.
    static int front() {
        Screen* top = HomeScene::host()->top();
        return top ? top->tag : 0;
    }
    void go(const GoTo& way, Node* from = nullptr) {
        ReplaceUI(way, from);
        pass(1);
    }
    bool fingerIsOn(Node* widget) {
        Node* finger = GetGuildeAni();
        if (!finger || !widget || !finger->visible) return false;
        Vec off = finger->toStage({}) - widget->toStage(widget->area().middle());
        return std::abs(off.x) < 30 && std::abs(off.y) < 30;
    }
    Node* at(std::string_view path) { return findShown(*stage.scene(), path); }
    void openGuide(Source thing) {
        sourcesWanted.publish(thing);
        pass(.4);
    }
};

enum Start { City, Town, WarMap, WarMapOverTown };
constexpr const char* startNames[] = {"City", "Town", "WarMap", "WarMapOverTown"};
struct GoTosFrom : GoTos, testing::WithParamInterface<Start> {};
INSTANTIATE_TEST_SUITE_P(Everywhere, GoTosFrom, testing::Values(City, Town, WarMap, WarMapOverTown),
                         [](auto& one) { return startNames[one.index]; });

TEST_P(GoTosFrom, EachScreenOpensAndReturnsToTheMissions) {
    lord.addItem(ItemId(331), 1);
    enter();
    bool inTown = GetParam() == Town || GetParam() == WarMapOverTown;
    if (inTown) go({UI_Corps}), pass(2);
    if (GetParam() >= WarMap) goToWar(*this);
    missions::ShowMissions(Mission_CountryWar);
    pass(.3);
    Node* missions = shown("MissionNormalLayer");

    Grid grid = server_itemDB->GetGridByTempIdAndType(ItemId(208), infoOf(ItemId(208)).kind);
    const struct {
        GoTo way;
        int screen;
        const char* pointedAt = nullptr;
    } cases[] = {
        {{UI_NormalFB, 2, 3}, lyaerActivityList_Tag, "chapter/#3"},
        {{UI_NormalFB, 0, 0}, lyaerActivityList_Tag},
        {{UI_Pata}, layerPataTag},
        {{UI_MainJob}, layerWujiangOperate_Tag},
        {{UI_Wujiang}, layerWujiangList_Tag},
        {{UI_Matrix}, layerMatrix_Tag},
        {{UI_BiWu}, layerCompetition_Tag},
        {{UI_Dobk, 2, 24199}, layerDobk_Tag, "btn_ld"},
        {{UI_Dobk, 2, 0}, layerDobk_Tag},
        {{UI_EliteFB, 0, 4}, lyaerActivityList_Tag, ""},
        {{UI_Activity, 1, 1}, lyaerActivityList_Tag},
        {{UI_JiuGuan, 1}, layerSmithy_Tag, "Button_Sliver_One"},
        {{UI_JiuGuan, 2}, layerSmithy_Tag, "Button_Gold_One"},
        {{UI_Shop, 1, 212}, layerShopTag, "#212"},
        {{UI_Shop, 1}, layerMissionNormal_tag}, // without an item, no shop opens
        {{UI_Bag, 1, grid.value}, layerItemList_Tag, "btn_use"},
        {{UI_Bag, 3}, layerItemList_Tag},
        {{UI_DanYao, 4}, layerItemList_Tag},
        {{UI_Mission, 4}, layerMissionNormal_tag},
        {{UI_Mission}, layerMissionNormal_tag},
    };
    for (auto one : cases) {
        SCOPED_TRACE(one.way.id);
        go(one.way, missions);
        ASSERT_EQ(front(), one.screen);
        EXPECT_EQ(GetGuildeAni() != nullptr, one.pointedAt != nullptr);
        if (one.pointedAt && *one.pointedAt) {
            EXPECT_TRUE(fingerIsOn(at(one.pointedAt)));
        }
        if (one.screen != layerMissionNormal_tag) HomeScene::host()->top()->remove();
        ASSERT_EQ(front(), layerMissionNormal_tag);
    }
    EXPECT_TRUE(find("Panel_Special"));

    go({UI_Vip}, missions);
    ASSERT_TRUE(openScreen(layerVIPCharge_tag));
    openScreen(layerVIPCharge_tag)->remove();

    go({UI_CountryWar, 34}); // does nothing if no calling screen is given
    EXPECT_EQ(front(), layerMissionNormal_tag);
    go({UI_CountryWar, 34}, missions);
    waitFor("Button_Radar");
    pass(3);
    EXPECT_EQ(GetCurParent(), !inTown);
    EXPECT_NEAR(shown("12000/34")->toStage({}).x, Stage::design.width / 2, 30);

    go({UI_Corps});
    pass(2);
    EXPECT_FALSE(GetCurParent());
    EXPECT_EQ(front(), 0);
    expectFault("goto other UI func error 18");
    go({GotoUIType(18)});
}

TEST_F(GoTos, LockedFeaturesShowWhyAndStayClosed) {
    lord.main.level = 2, lord.main.vip = 0, lord.main.nCorps = {};
    enter();
    missions::ShowMissions(Mission_Daily);
    pass(.3);
    const std::pair<GoTo, const char*> cases[] = {
        {{UI_NormalFB, 4, 1}, "等级"}, {{UI_NormalFB, 10, 3}, "等级"},
        {{UI_Pata}, "通天塔将在"},     {{UI_EliteFB}, "精英副本未开启"},
        {{UI_BiWu}, "比武将在"},       {{UI_Dobk, 1, 0}, "夺宝将在"},
        {{UI_CountryWar}, "国战将在"}, {{UI_Corps}, "军团"}};
    for (auto [way, words] : cases) {
        ReplaceUI(way, shown("MissionNormalLayer"));
        pass(.5);
        EXPECT_THAT(toasts(), ElementsAre(testing::HasSubstr(words))) << way.id;
        EXPECT_EQ(front(), layerMissionNormal_tag) << way.id;
        pass(3);
    }
}

TEST_F(GoTos, ClosingAScreenReturnsToTheMissionsExceptFromTheWar) {
    enter();
    missions::ShowMissions(Mission_Daily);
    pass(.3);
    auto follow = [&](std::string_view path) {
        tap(*at(path));
        pass(.5);
    };
    follow("#20/Button_GotoMission");
    EXPECT_TRUE(fingerIsOn(at("#212")));
    tap("ShopLayer/Button_Return");
    follow("#22/Button_GotoMission");
    ASSERT_TRUE(find("Panel_CountryWar"));

    follow("ListView_MissionList_CountryWar/Button_Goto");
    waitFor("Button_Radar");
    pass(2);
    missions::ShowMissions(Mission_CountryWar);
    pass(.3);
    tap("MissionNormalLayer/Button_Return");
    EXPECT_EQ(front(), layerCountryWarTag);
    missions::ShowMissions(Mission_CountryWar);
    pass(.3);
    follow("ListView_MissionList_CountryWar/Button_Goto");
    EXPECT_TRUE(find("Button_Radar"));
    HomeScene::host()->top()->remove();
    EXPECT_EQ(front(), 0);
}

TEST_F(GoTos, TheButtonRingUnfoldsIfTheBagIsAlreadyOpen) {
    enter();
    go({UI_Bag});
    auto* ring = openScreen(layerItemList_Tag)->child<MainBtnLayer>(layerMainBtn_Tag);
    go({UI_DanYao, 1});
    EXPECT_FALSE(ring->GetRootBtnState());
}

TEST_F(GoTos, TheSourceGuideListsTheSourcesOfACurrencyAndOpensThem) {
    lord.main.silver = 1234;
    enter();
    openGuide(CoinId(1));
    EXPECT_EQ(text("Label_own_num"), "1234");
    EXPECT_THAT(texts("ListView_g"), ElementsAre("澜舟小铺", "可以在[澜舟小铺]中购买。", "前往"));
    tap("btn_guide");
    pass(.3);
    EXPECT_FALSE(openScreen(layerGuideTotal_Tag));
    EXPECT_TRUE(fingerIsOn(at("#203")));

    openGuide(CoinId(6));
    EXPECT_EQ(text("ListView_g/0/Label_title_add"), "( 10/10 )") << "attempts left, as in the campaign";
    openGuide(CoinId(8));
    EXPECT_TRUE(says("该武将或者道具暂无掉落") && !find("ListView_g/0") && !find("Label_own"));
}

TEST_F(GoTos, TheSourceGuideLeadsToWhereAnItemIsWonOrCombined) {
    enter();
    openGuide(ItemId(204));
    EXPECT_EQ(text("Label_own_num"), "20");
    EXPECT_THAT(texts("ListView_g/0"),
                ElementsAre("主线副本", "( 20/20 )", "【第1章】黄巾之乱·广宗破营有机会掉落。", "前往"));
    tap("ListView_g/0/btn_guide");
    pass(1);
    EXPECT_TRUE(fingerIsOn(at("chapter/#3")));

    openGuide(ItemId(3201));
    tap("ListView_g/0/btn_guide");
    pass(1);
    EXPECT_TRUE(fingerIsOn(at("btn_ld")) && says("可合成环首刀"));
    EXPECT_LT(GetGuildeAni()->scale.y, 0) << "near the lower edge the finger points down";
}

TEST_F(GoTos, TheSourceGuideCountsEquipmentAndGeneralsToo) {
    enter();
    for (auto [item, count] : {std::pair{1012, "2"}, {6001, "1"}, {6098, "0"}}) {
        openGuide(ItemId(item));
        EXPECT_EQ(text("Label_own_num"), count) << item;
    }
}

TEST_F(GoTos, TheSourceGuideShowsOneHintAtATime) {
    enter();
    openGuide(CoinId(10));
    EXPECT_TRUE(says("军团贡献"));
    auto hints = [&] {
        return std::pair(!!find("ListView_g/0/img_bubble"), !!find("ListView_g/1/img_bubble"));
    };
    tap("ListView_g/0/img_item");
    tap("ListView_g/1/img_item");
    EXPECT_EQ(hints(), std::pair(false, true));
    EXPECT_TRUE(says("国家兴亡，匹夫有责！"));
    tap("ListView_g/1/img_item");
    EXPECT_EQ(hints(), std::pair(false, false));
    tap("ListView_g/0/img_item");
    EXPECT_EQ(hints(), std::pair(true, false));
}

TEST_F(GoTos, EverySourceHasTextsAndValidArguments) {
    for (TableRow road : table("dropguide").rows()) {
        SCOPED_TRACE(road.id());
        EXPECT_NE(sources::GetTitleByType(road, CoinId(1)), "");
        EXPECT_NE(sources::GetSubTitle(road), "");
        GoTo way = sources::ToGuideSubUI(road);
        EXPECT_TRUE(way.id != UI_Mission || way.Cmd_1);
        EXPECT_TRUE((way.id != UI_Shop && way.id != UI_Dobk) || way.Cmd_2);
        EXPECT_TRUE(way.id != UI_DanYao || table("danyao").getDataById(way.Cmd_1.value_or(0)));
    }
}

TEST_F(GoTos, ShopsNamedAsSourcesSellTheItemOrItsMaterial) {
    for (TableRow item : table("item").rows())
        for (TableRow road : sources::GetRoadData(item.id<ItemId>())) {
            if (road.number("Type") != UI_Shop) continue;
            SCOPED_TRACE(road.id());
            TableRow sold = table("item").getDataById(road.number("para2"));
            EXPECT_TRUE(sold == item || sold.number("event_para_B") == item.id());
            auto kind = road.number("para1"); // 3 stands for all legion shops, whose ids are 3 to 6
            EXPECT_TRUE(std::ranges::any_of(
                table("goods").getArrDataByField("ItemID", sold.id()), [&](TableRow goods) {
                    auto shop = goods.number("ShopID");
                    return shop == kind || (kind == 3 && shop > 3 && shop <= 6);
                }));
        }
}

} // namespace
