// The bag: the rules for using items, and the screen, tested by taps.
#include <gmock/gmock.h>

#include "game/Common/colors.h"
#include "game/Common/finger.h"
#include "game/Common/screen.h"
#include "game/Common/tutorial.h"
#include "game/Main/Item/ItemLogic.h"
#include "game/Main/Item/doors.h"
#include "game/Network/packet/item.h"
#include "game/Network/packet/login.h"
#include "game/Rules/things.h"
#include "server/world/legion.h"
#include "tests/game.h"

namespace bag {

using testing::ElementsAre;

namespace {

constexpr ItemId pouch{201}, moneyBag{204}, scroll{205}, pill{208}, silverBox{213}, goldBox{214},
    silverKey{215}, ingot{225}, herb{226}, fragment{21031};

} // namespace

TEST(BagRules, UsingAnItemAsksForAnAmountOrSaysWhyItIsRefused) {
    const Count pool = table("expand").getDataById(10).number("Exp_Reserves");
    const struct {
        ItemId item;
        Count held, keys, pooled;
        int level;
        bool crammed;
        Count most;
        bool asks;
        int tip;
        const char* toast;
    } cases[] = {
        {moneyBag, 1, 0, 0, 10, true, 1, false, 0, ""},
        {moneyBag, 2, 0, 0, 10, false, 2, true, 0, ""},
        {silverKey, 3, 0, 0, 10, false, 0, false, 0, "当前物品不可使用"},
        {silverBox, 5, 2, 0, 10, false, 2, true, 0, ""},
        {silverBox, 2, 5, 0, 10, false, 2, true, 0, ""},
        {silverBox, 5, 0, 0, 10, true, 0, false, 0, "对不起，您的银钥匙不足，请购买银钥匙"},
        {goldBox, 1, 9, 0, 10, false, 0, false, 0, "对不起，您的金钥匙不足，请购买金钥匙"},
        {pouch, 3, 0, 0, 10, true, 0, false, 503, ""},
        {pill, 3, 0, pool - 1, 10, false, 3, true, 0, ""},
        {pill, 3, 0, pool, 10, false, 0, false, 203, ""},
        {scroll, 1, 0, 0, 99, false, 1, false, 0, ""},
        {scroll, 1, 0, 0, 100, false, 0, false, 1459, ""},
        {ingot, 1, 0, 0, 10, false, 0, false, 1507, ""}, // he has no legion that could receive it
    };
    for (auto one : cases) {
        // Only the chosen stack counts, not an earlier one of the same item.
        Items items;
        items.push_back({Grid(1), E_BAGITEM_TYPE_DRUG, one.item, 77});
        items.push_back({Grid(2), E_BAGITEM_TYPE_DRUG, one.item, one.held});
        if (one.keys) items.push_back({Grid(3), E_BAGITEM_TYPE_DRUG, silverKey, one.keys});
        MainDataRecord lord;
        lord.level = one.level;
        lord.GeneralExpPool = one.pooled;
        Use use = decideUse(Grid(2), items, lord, one.crammed);
        EXPECT_EQ(std::tuple(use.most, use.asks, use.tip.value, use.toast),
                  std::tuple(one.most, one.asks, one.tip, one.toast))
            << one.item.value;
    }
}

struct Bags : Game {
    Player& lord = server.lord("liubei1");

    void openWith(std::vector<ItemAmount> stacks, ENUM_TYPE_BOX tab = ENUM_TYPE_BOX_XH) {
        lord.items.clear();
        for (auto [item, count] : stacks) lord.addItem(item, count);
        enter();
        ShowItemList(tab);
        pass(.1);
    }
    void pick(ItemId item) { tap(*findShown(*stage.scene(), "ItemListLayer/" + pathOf(item))); }
    bool framed(const std::string& cell) { return find("scrollview_bi/" + cell + "/70"); }
};

TEST_F(Bags, TabsAndButtonsDependOnTheKindOfItem) {
    openWith({{silverKey, 1}, {herb, 5}, {moneyBag, 2}, {fragment, 9}, {ItemId(36001), 20}});
    Items kinds;
    for (int kind = 1; kind <= 9; ++kind) kinds.push_back({Grid(kind), E_BAGITEM_TYPE(kind), moneyBag, 1});
    Items own = std::exchange(server_itemDB.edit(), kinds);
    EXPECT_THAT(GetTableDataByType(ENUM_TYPE_BOX_XH), ElementsAre(Grid(1)));
    EXPECT_THAT(
        GetTableDataByType(ENUM_TYPE_BOX_SP), ElementsAre(Grid(2), Grid(6), Grid(7), Grid(8), Grid(9)));
    EXPECT_THAT(GetTableDataByType(ENUM_TYPE_BOX_JH), ElementsAre(Grid(3), Grid(4), Grid(5)));
    server_itemDB.edit() = own;

    EXPECT_EQ(text("label_num_bag"), "5/240");
    EXPECT_FALSE(find("btn_use")) << "a key can only be sold";
    float wide = shown("btn_sell")->size.width;
    pick(herb);
    EXPECT_EQ(text("btn_use"), "炼化");
    EXPECT_LT(shown("btn_sell")->size.width, wide);
    EXPECT_TRUE(framed("0/cell_2") && !framed("0/cell_1"));
    pick(moneyBag);
    EXPECT_EQ(text("btn_use"), "使用");

    tap("box_sp_bi");
    EXPECT_EQ(text("label_count"), "9/10");
    EXPECT_EQ(shown<engine::Label>("label_count")->style().colour, kit::red);
    tapText("合成");
    EXPECT_THAT(toasts(), ElementsAre("碎片数量不够"));
    tap("box_jh_bi");
    EXPECT_EQ(text("label_count"), "20") << "he already has this general";
    std::erase_if(lord.generals, [](auto& one) { return one.ItemID == GeneralId(6001); });
    server_generalDB.fill(lord.generals);
    EXPECT_EQ(text("label_count"), "20/50");
    tap("box_bw_bi");
    EXPECT_EQ(text("label_num_own"), "品级");
    EXPECT_EQ(text("label_num_bag"), std::to_string(lord.equips.size()) + "/240");
}

TEST_F(Bags, OpeningBoxesIsLimitedByTheKeys) {
    openWith({{silverBox, 5}, {silverKey, 2}});
    tap("btn_use");
    tap("Button_add_ten");
    tap("Button_OK");
    tap("btn_confirm");
    EXPECT_EQ(text("label_count"), "3");
    tap("btn_use");
    EXPECT_THAT(toasts(), ElementsAre("对不起，您的银钥匙不足，请购买银钥匙"));
    EXPECT_EQ(sent(Packet_UseItem).size(), 1);
}

TEST_F(Bags, ASingleItemIsUsedWithoutAskingHowMany) {
    Count funds = Legion::of(lord).info.m_uCorpsMoney;
    openWith({{scroll, 1}, {ingot, 1}});
    tapQuickly("btn_use");
    EXPECT_EQ(text("label_name"), "军团银锭") << "the scroll is used up without a message";
    tap("btn_use");
    EXPECT_TRUE(says("恭喜您获得1000军团银币"));
    EXPECT_EQ(Legion::of(lord).info.m_uCorpsMoney, funds + 1000);
}

TEST_F(Bags, TheFirstStackIsSelectedWhenOneIsSoldOut) {
    openWith({{herb, 1}, {moneyBag, 3}});
    pick(moneyBag);
    tap("btn_sell");
    tap("Button_add");
    tap("Button_OK");
    EXPECT_TRUE(says("获得250银币"));
    EXPECT_EQ(text("label_name"), "一串银币");
    for (auto left : {"车前草", "主公大人"}) {
        tap("btn_sell");
        tap("Button_OK");
        EXPECT_TRUE(says(left));
    }
    EXPECT_FALSE(find("btn_sell"));
    tap("btn_back_bi");
    EXPECT_TRUE(find("Image_left"));
}

TEST_F(Bags, HerbsAreSmeltedUntilTooFewAreLeft) {
    openWith({{herb, 6}});
    tap("btn_use");
    tap("btn_confirm");
    pick(herb);
    tap("btn_use");
    EXPECT_THAT(toasts(), ElementsAre("可炼化数量不够"));
    EXPECT_EQ(sent(Packet_Refining_Equip).size(), 1);
}

TEST_F(Bags, FragmentsAreCombinedIntoEquipment) {
    openWith({{fragment, 10}}, ENUM_TYPE_BOX_SP);
    tap("btn_use");
    EXPECT_TRUE(says("恭喜您成功合成惊鸿佩"));
    EXPECT_TRUE(find("Panel_empty"));
}

TEST_F(Bags, EquipmentCanBeSoldOrSmelted) {
    lord.equips.clear();
    for (int i = 0; i < 3; ++i) lord.addEquip(EquipId(1031));
    lord.equips[1].Updatlevel = 5;
    openWith({}, ENUM_TYPE_BOX_EQUIP);
    Count silver = lord.main.silver, price = std::stoll(text("label_price"));
    tap("btn_sell");
    tap("Button_OK");
    EXPECT_GT(lord.main.silver, silver + price) << "what was spent on it is returned";
    silver = lord.main.silver;
    auto* returns = openScreen(layerGetReturnTag);
    ASSERT_TRUE(returns);
    returns->remove();

    tap("btn_sell");
    tap("Button_OK");
    EXPECT_TRUE(says("获得" + text("label_price") + "银币"));
    EXPECT_EQ(lord.main.silver, silver + price);
    lord.equips.front().Updatlevel = 5;
    tap("btn_use");
    EXPECT_GT(lord.main.silver, silver + price) << "smelting returns it too";
    tap("btn_confirm");
    EXPECT_TRUE(lord.equips.empty() && !lord.items.empty());
    EXPECT_TRUE(find("Panel_empty"));
}

TEST_F(Bags, TheLargeIconOpensSourcesOrEquipmentDetails) {
    openWith({{ItemId(208), 1}});
    tap("img_item");
    EXPECT_TRUE(says("获取途径"));
    tap("btn_close");
    tap("box_equip_bi");
    tap("img_item");
    EXPECT_TRUE(find("Equip_Property_Layer"));
    EXPECT_FALSE(says("获取途径"));
}

TEST_F(Bags, OpeningTheBagForAnItemSelectsIt) {
    lord.items.clear();
    for (ItemId item(201); item.value < 240; ++item.value) lord.addItem(item, 2);
    for (int second : {305, 303}) lord.addItem(ItemId(second), 1);
    enter();
    ShowItemList(ENUM_TYPE_BOX_XH, GetItemGridByID(ItemId(238)));
    pass(.1);
    EXPECT_EQ(text("label_name"), "青龙之魂");
    EXPECT_TRUE(framed("12/cell_2"));
    EXPECT_GT(shown<engine::ListView>("scrollview_bi")->percent().y, 80);
    EXPECT_TRUE(GetGuildeAni());
    tap("box_sp_bi");
    EXPECT_FALSE(GetGuildeAni());

    tap("btn_back_bi");
    ShowPills(1);
    pass(.1);
    EXPECT_EQ(text("label_name"), infoOf(ItemId(303)).name);
    EXPECT_FALSE(GetGuildeAni());

    tap("btn_back_bi");
    ShowPills(2);
    pass(.1);
    EXPECT_TRUE(says("背包里没有金丹壹转所需的丹药"));
    EXPECT_EQ(text("label_name"), "锦囊");
}

TEST_F(Bags, UsingThePillInTheTutorialReportsTheStage) {
    lord.main.Guide = 0b11111;
    session.data.OPEN_GUIDE = false;
    openWith({{moneyBag, 1}, {pill, 5}});
    PostPacket(life, Enum_NewGuide_Type_6);
    pick(pill);
    tap("btn_use");
    tap("Button_OK");
    EXPECT_EQ(sent(Packet_SetNewGuide).size(), 1);
    EXPECT_TRUE(says("恭喜您获得500武将经验"));
    EXPECT_EQ(text("label_count"), "4");
}

} // namespace bag
