// The shops: their rules without UI, and their screen in the running game.
#include "game/Network/packet/shop.h"
#include "game/Base/kinds.h"
#include "game/Base/times.h"
#include "game/Common/StackScene.h"
#include "game/Common/finger.h"
#include "game/Main/CoinBar/CoinInfoBar.h"
#include "game/Main/Mall/ShopLogic.h"
#include "game/Main/Mall/doors.h"
#include "game/Retired/unused/times.h"
#include "server/world/legion.h"
#include "tests/game.h"

namespace shop {

TEST(ShopRules, TotalPricesRiseFromTheDiscountedPriceToTheFullLimit) {
    const struct {
        Count number, increment, max, discount, bought, count, total;
    } cases[] = {
        {8, 2, 20, 1000, 3, 5, 14 + 16 + 18 + 20 + 20},
        {8, 6, 20, 500, 1, 4, 7 + 13 + 19 + 20},
        {100, 0, 200, 290, 4, 3, 3 * 29},
        {3, 0, 6, 500, 0, 1, 1},
        {1, 0, 6, 500, 0, 1, 1},
        {0, 0, 0, 1000, 0, 2, 2},
    };
    MainDataRecord lord;
    lord.gold = 87;
    for (auto one : cases) {
        Offer offer{{}, CoinId(2), one.number, one.increment, one.max, one.discount, 10};
        TradeData quote = GetTradeData(offer, one.bought, one.count, lord);
        EXPECT_EQ(quote.TotalPrice, one.total);
        EXPECT_EQ(quote.Enough, one.total <= 87) << one.total;
    }
    EXPECT_EQ(GetTradeData({{}, CoinId(13), 8, 0, 8}, 0, 5, lord).Count, 0) << "no shop takes this currency";
}

TEST(ShopRules, NewGoodsArriveAtTheNextRefreshTime) {
    const std::tuple<int, const char*, const char*> cases[] = {
        {1, "09:29:59", "09:30:00"}, {1, "09:30:00", "18:30:00"}, {1, "18:29:59", "18:30:00"},
        {1, "18:30:00", "09:30:00"}, {1, "00:00:00", "09:30:00"}, {11, "12:00:00", "00:00:00"}};
    for (auto [shop, now, next] : cases)
        EXPECT_EQ(GetTimeString(GetShopRefreshTime(ShopId(shop), GetTimeUInt(now))), next) << now;
}

struct Shop : Game {
    static constexpr auto mall = "14009", wagon = "14019";

    /// The path of the cell at index `place`, or of a widget in it.
    static std::string cell(int place, const std::string& widget = "") {
        std::string path = "ListView_Items/" + std::to_string(place / 2);
        return path + (place % 2 ? "/Image_ShopItem_2" : "/Image_ShopItem_1") +
               (widget.empty() ? "" : "/" + widget);
    }
    void open(ShopType type, ItemId wanted = {}) {
        ShowShopLayers(type, wanted);
        pass(.4);
    }
    void buyAll(int place) {
        tap(cell(place));
        tap("Button_add_ten");
        tap("Button_OK");
    }
    bool grey(int place) {
        return shown<engine::Sprite>(cell(place, "Image_Item"))->look() == engine::Look::Grey;
    }
    /// Advances the clock without playing the frames in between.
    void sleep(Count seconds) {
        stage.clock.set(stage.clock.now() + seconds);
        pass(1);
    }

    Player& lord = server.lord("liubei1");
};

TEST_F(Shop, TheServerChargesThePriceShownInTheDialog) {
    enter();
    tap(mall);
    EXPECT_EQ(text("Image_ShopName"), "澜舟小铺");
    Count gold = lord.main.gold, held = lord.items.GetItemNumberByTempId(ItemId(203));

    buyAll(2); // ten items; the price rises from 8 to 20 in steps of 2
    constexpr Count total = 8 + 10 + 12 + 14 + 16 + 18 + 4 * 20;
    EXPECT_EQ(sent(Packet_BuyItem), std::vector<std::string>{"[1,1,3,10]"});
    EXPECT_EQ(server_mainDB->gold, gold - total);
    EXPECT_EQ(server_itemDB->GetItemNumberByTempId(ItemId(203)), held + 10);
    EXPECT_TRUE(says("恭喜您获得10个"));

    tap(cell(9)); // costs 50, at half price
    EXPECT_EQ(text(cell(9, "Label_CostNum")), "50");
    EXPECT_EQ(text(cell(9, "Label_count")), "25");
    EXPECT_EQ(text("Label_num_02"), "25");
    float scrolled = shown<engine::ListView>("ListView_Items")->percent().x;
    tap("Button_OK");
    EXPECT_EQ(server_mainDB->gold, gold - total - 25);
    EXPECT_EQ(shown<engine::ListView>("ListView_Items")->percent().x, scrolled);
}

TEST_F(Shop, PricesRiseUntilAnOfferIsSoldOut) {
    enter();
    tap(mall);
    tap(cell(0));
    tap("Button_add");
    tap("Button_OK");
    EXPECT_EQ(text(cell(0, "Label_CostNum")), "12");
    EXPECT_EQ(text(cell(0, "LabelNum")), "3");
    EXPECT_FALSE(grey(0) || find(cell(0, "Image_Soldout")));

    tap(cell(0));
    EXPECT_EQ(text("Label_num_02"), "12");
    tap("Button_add_ten");
    EXPECT_EQ(text("Label_num_02"), std::to_string(12 + 14 + 16));
    tap("Button_OK");
    EXPECT_TRUE(grey(0) && find(cell(0, "Image_Soldout")));
    EXPECT_FALSE(find("Image_Talk"));
    tap(cell(0));
    EXPECT_FALSE(find("Button_OK"));
    EXPECT_TRUE(says("这件卖光啦") || says("这件没货啦"));

    tap("Button_Refresh");
    sleep(3600); // new goods arrive at 09:30
    EXPECT_EQ(text(cell(0, "LabelNum")), "5") << "in the open shop, too";
    tapText("确定");
    EXPECT_TRUE(sent(Packet_RefreshShop).empty()) << "he would pay for nothing";
    EXPECT_EQ(text("Label_RefreshTime"), "18:30:00");
    tap("Button_Return");
    tap(mall);
    EXPECT_EQ(text(cell(0, "LabelNum")), "5");

    sleep(10 * anHour);
    buyAll(0);
    EXPECT_TRUE(grey(0)) << "purchases count after the last new goods of the day, too";
}

TEST_F(Shop, RefusedPurchasesShowTheirReason) {
    lord.main.vip = 0;
    lord.main.gold = 7;
    enter();
    tap(mall);
    tap(cell(9));
    EXPECT_TRUE(grey(9) && says("VIP1以上"));
    EXPECT_FALSE(find("Button_OK"));

    buyAll(0);
    EXPECT_TRUE(says("元宝不足"));
    EXPECT_EQ(text(cell(0, "LabelNum")), "5");

    lord.main.gold = 20;
    tap("Button_Refresh");
    lord.main.vip = 1;
    pass(1.1);
    tapText("确定");
    EXPECT_EQ(sent(Packet_RefreshShop).size(), 1u) << "he still gets the refresh that he has agreed to";
    tap(cell(9));
    EXPECT_TRUE(find("Button_OK")) << "the shop is still open when he reaches VIP 1";
}

TEST_F(Shop, NoPurchaseDialogOpensWhenTheBagIsFull) {
    lord.items.resize(MAX_BAG_ITME_COUNT, lord.items.front());
    for (ItemRecord& stack : lord.items) stack.Grid = lord.newGrid();
    enter();
    tap(mall);
    tap(cell(0));
    EXPECT_TRUE(says("背包放不下了"));
    EXPECT_FALSE(find("Button_OK"));
}

TEST_F(Shop, EachRefreshCostsMoreUntilNoneIsLeft) {
    enter();
    tap(mall);
    buyAll(0);
    tap("Button_Refresh");
    tapText("取消");
    EXPECT_TRUE(sent(Packet_RefreshShop).empty());

    for (Count price : {20, 40, 60, 80, 100}) {
        Count gold = server_mainDB->gold;
        tap("Button_Refresh");
        EXPECT_TRUE(says("花费" + std::to_string(price) + "元宝")) << price;
        tapText("确定");
        EXPECT_EQ(server_mainDB->gold, gold - price);
    }
    EXPECT_FALSE(grey(0));
    tap("Button_Refresh");
    EXPECT_TRUE(says("刷新次数已用完"));
}

TEST_F(Shop, UnknownGoodsAndAnOddNumberOfThemAreShown) {
    enter();
    engine::Json::List goods;
    // Five of these offers are missing from the tables, and so is the item 99999.
    for (int grid = 1; grid <= 17; ++grid) goods.push_back(engine::Json::List{grid, 99999, 0, 1});
    server.refuseWith(Packet_GetShopList, {1, engine::Json::List{1, 1, 0, 0, 0}, goods});
    tap(mall);
    EXPECT_TRUE(find(cell(16)));
    EXPECT_FALSE(find(cell(17)));
    EXPECT_FALSE(find("Image_Refresh"));
}

TEST_F(Shop, TheFingerPointsAtTheWantedItemUntilItIsTapped) {
    enter();
    open(ShopType::Contest, ItemId(218)); // the last of 14 offers
    pass(.5);
    ASSERT_TRUE(GetGuildeAni());
    EXPECT_LT((GetGuildeAni()->toStage(engine::Vec()) - TestStage::middle(*shown(cell(13)))).length(), 1);
    tap(TestStage::middle(*shown(cell(13))));
    EXPECT_TRUE(find("Button_OK"));
    EXPECT_FALSE(GetGuildeAni());
}

TEST_F(Shop, TheLegionShopDependsOnItsTechnologyLevel) {
    Legion::of(lord).raise(E_SCIENCE_TYPE_CORPS_SHOP, 3);
    enter();
    open(ShopType::Legion);
    EXPECT_EQ(text("Image_ShopName"), "高级军团商店");
    std::string before = text("Label_Purse");
    tap(cell(0));
    tap("Button_OK");
    EXPECT_NE(text("Label_Purse"), before);
    EXPECT_EQ(text("Label_Purse"), withCommas(lord.main.Family_Prestige));

    tap(cell(0));
    Legion::of(lord).raise(E_SCIENCE_TYPE_CORPS_SHOP, 4);
    pass(1.1);
    EXPECT_EQ(text("Image_ShopName"), "特需军团商店");
    tap("Button_OK");
    EXPECT_TRUE(says("店里刚换了新货")) << "he does not get what is sold in the same place now";
}

TEST_F(Shop, TheSecretShopAppearsAtItsLevelAndClosesWhenItsTimeEnds) {
    lord.main.level = 9;
    enter();
    EXPECT_FALSE(find(wagon));
    lord.main.level = 20;
    pass(1.5);
    waitFor("HeroUpGrade/Button_return");
    pass(.3);
    tap("HeroUpGrade/Button_return");
    tap(wagon);
    EXPECT_EQ(text("Image_ShopName"), "熊猫小店");

    sleep(3000);
    tap("Button_Refresh");
    tapText("确定");
    EXPECT_LT(GetTimeUInt(text("Label_RefreshTime")), 600) << "a refresh does not extend the time";

    tap(cell(0));
    sleep(600);
    pass(2);
    EXPECT_FALSE(find("ShopLayer") || find("Button_OK") || find(wagon));
    open(ShopType::Secret);
    EXPECT_FALSE(find("ShopLayer"));

    sleep(aDay);
    EXPECT_TRUE(find(wagon));
}

TEST_F(Shop, ATimedShopThatClosesUnderAnotherScreenKeepsThatOpen) {
    struct Other : Screen {
        Other() : Screen("ItemListLayer") {}
    };
    enter();
    server.refuseWith(Packet_GetShopList, {1, engine::Json::List{4, 11, 1, 0, 3}, engine::Json::List{}});
    tap(wagon);
    Screen* other = PushUILayer<Other>(layerItemList_Tag);
    pass(5);
    ASSERT_TRUE(find("ItemListLayer"));
    other->remove();
    pass(.1);
    EXPECT_FALSE(find("ShopLayer"));
}

} // namespace shop
