// Plunder in the running game: fragments and combining them, rivals, cards, ten raids at once, the box.
#include <gmock/gmock.h>

#include "game/Base/kinds.h"
#include "game/Common/finger.h"
#include "game/Main/Dobk/DobkLogic.h"
#include "game/Main/Dobk/doors.h"
#include "game/Network/packet/dobk.h"
#include "game/Network/packet/item.h"
#include "game/Rules/things.h"
#include "server/answers.h"
#include "tests/game.h"

namespace plunder {

using testing::Contains;
using testing::ElementsAre;
using testing::SizeIs;
using testing::StartsWith;

struct Plunder : Game {
    static constexpr ItemId horse{24201}; ///< a fragment; five make one horse
    static constexpr auto once = "ListView_dobk/0/img_dobk_bg", tenTimes = "ListView_dobk/0/img_dobk_ten_bg";
    Player& lord = server.lord("liubei1");

    void visit(Count held, Count endurance = 120) {
        lord.addItem(horse, held - lord.items.GetItemNumberByTempId(horse));
        lord.main.naili = endurance;
        enter();
        ShowDobk(DOBK_TYPE_BW, horse);
        pass(.4);
    }
    void setResults(std::vector<DobkTryRecord> raids) {
        server.refuseWith(Packet_GetDobkResult, reply(raids).body);
    }
    static DobkTryRecord raid(bool won, bool fragment) {
        return {.fightResult = won, .dobkWin = fragment, .items = {{ItemId(208), 1}, {ItemId(219), 2}}};
    }
};

TEST_F(Plunder, TheArrowsScrollInSteps) {
    visit(4);
    for (auto [arrow, percent] :
         {std::pair{"btn_left", 0},
          {"btn_right", 55},
          {"btn_right", 100},
          {"btn_left", 0},
          {"btn_right", 100},
          {"box_sw", 0},
          {"btn_right", 55}}) {
        tap(arrow);
        EXPECT_NEAR(shown<engine::ListView>("ListView_sp")->percent().x, percent, .1) << arrow;
    }
}

TEST_F(Plunder, RaidsCollectFragmentsUntilTheyCanBeCombined) {
    visit(4);
    EXPECT_EQ(text("Label_num"), "4/5");
    EXPECT_TRUE(GetGuildeAni());
    tap("btn_ld");
    EXPECT_FALSE(GetGuildeAni());
    EXPECT_THAT(sent(Packet_DobkEnemy), ElementsAre("[0,24201]"));
    for (const DobkRivalRecord& rival : *server_dobkEnemyListDB) EXPECT_NEAR(rival.level, lord.main.level, 3);

    while (find("DobkListLayer")) {
        tap(once);
        waitFor("img_3");
        pass(.4);
        EXPECT_FALSE(find("btn_hc"));
        tap("img_3");
        EXPECT_EQ(text("img_3/Label_prize"), infoOf(server_dobkResultData->at(0).items.at(0).id).name);
        EXPECT_EQ(text("btn_hc"), lord.items.GetItemNumberByTempId(horse) == 5 ? "去合成" : "确定");
        tap("btn_hc");
    }
    EXPECT_EQ(text("Label_num"), "5/5");
    EXPECT_EQ(text("btn_ld"), "合成");
    auto pieces = lord.equips.size();
    tap("btn_ld");
    EXPECT_EQ(lord.equips.size(), pieces + 1);
    EXPECT_EQ(text("Label_num"), "0/5");
    EXPECT_EQ(text("btn_ld"), "夺宝");
}

TEST_F(Plunder, TheRaidResultWaitsForAnimationAndReply) {
    visit(1);
    tap("btn_ld");
    setResults({raid(false, false)});
    tap(once);
    EXPECT_FALSE(find("DobkWinLayer"));
    waitForText("战斗失败还想拿碎片", 3);
    pass(.4);
    tap("img_2");
    tapWithoutEffect("img_1");
    waitFor("img_2/img_stamp", 3);
    EXPECT_EQ(text("img_1/Label_prize"), infoOf(ItemId(219)).name);
    EXPECT_EQ(text("img_3/Label_prize"), "");
    tap("btn_close");

    server.hold();
    setResults({raid(true, true)});
    tap(once);
    pass(4);
    EXPECT_FALSE(find("DobkWinLayer"));
    server.release();
    waitForText("成功掠到碎片，再抢4个就可以合成啦！", 1);
}

TEST_F(Plunder, TheRivalListStaysOpenAfterRaidsWithoutAFragment) {
    visit(4);
    tap("btn_ld");
    setResults({raid(true, false)});
    tap(once);
    waitForText("很遗憾没有抢到碎片", 3);
    pass(.4);
    tap("img_1");
    tap("btn_hc");

    setResults({raid(false, false), raid(true, false), raid(false, false)});
    tap(tenTimes);
    waitForText("第3战，失败！", 6);
    EXPECT_TRUE(says("第2战，胜利！"));
    EXPECT_TRUE(says("很遗憾，没有获得碎片！"));
    tap("btn_ok");
    EXPECT_EQ(text("DobkListLayer/Label_held"), "4/5");
    EXPECT_THAT(sent(Packet_DobkInfo), SizeIs(1));
}

TEST_F(Plunder, ARefusedRaidReturnsToTheRivalList) {
    visit(1);
    tap("btn_ld");
    refuse(Packet_GetDobkResult, 1013);
    tap(once);
    EXPECT_THAT(toasts(), ElementsAre("服务器数据错误"));
    EXPECT_FALSE(find("DobkStart"));
    server.refuseWith(Packet_GetDobkResult, {}); // no reply: after 30 s the client gives the connection up
    tap(once);
    pass(35);
    EXPECT_FALSE(find("DobkStart"));
    tap("btn_flush");
    EXPECT_THAT(sent(Packet_DobkEnemy), SizeIs(2));
}

TEST_F(Plunder, TenRaidsAtOnceAreUnlockedByToppingUp) {
    lord.main.vip = 0, lord.main.VIPExp = 0, lord.main.level = 25;
    visit(1);
    tap("btn_ld");
    tap(tenTimes);
    tapText("前往充值");
    EXPECT_TRUE(sent(Packet_GetDobkResult).empty());
    tap("ListView_vipItem/1/Image_item1");
    tap("VIPChargeLayer/Button_return");
    tap(tenTimes);
    waitForText("第1战", 3);
}

TEST_F(Plunder, TenRaidsAtOnceFillABox) {
    visit(4, 60);
    tapWithoutEffect("Image_9");
    tap("btn_ld");
    tap(tenTimes);
    EXPECT_THAT(sent(Packet_GetDobkResult), ElementsAre(StartsWith("[0,24201,10,")));
    waitForText("第1战", 3);
    EXPECT_FALSE(says("第3战"));
    waitForText("第10战", 15);
    EXPECT_TRUE(says("可以合成了"));
    tap("btn_ok");
    EXPECT_FALSE(find("DobkListLayer"));
    EXPECT_THAT(sent(Packet_DobkInfo), ElementsAre("[0]", "[1]"));

    EXPECT_EQ(text("Label_num_box"), "1");
    tap("Image_9");
    waitFor("GetGoodsLayer", 3);
    pass(.4);
    EXPECT_EQ(text("Label_num_box"), "0");
    EXPECT_THAT(sent(Packet_OpenDobkBox), SizeIs(1));
}

TEST_F(Plunder, RaidsWithoutEnduranceOrBagSpaceSendNoRequest) {
    visit(1, 59);
    tap("btn_ld");
    tap(tenTimes);
    EXPECT_THAT(toasts(), ElementsAre("耐力不足"));
    EXPECT_TRUE(sent(Packet_GetDobkResult).empty());

    while (std::ssize(lord.equips) < MAX_BAG_EQUIP_COUNT) lord.addEquip(EquipId(4201));
    lord.pushChanges();
    settle();
    tap("btn_flush");
    EXPECT_THAT(toasts(), Contains("您的背包已满"));
    tap("DobkListLayer/btn_back");

    server_dobkDB.fill({.boxCount = 1, .ofBW = {{horse, 7}}});
    tap("Image_9");
    EXPECT_THAT(toasts(), Contains("背包已满"));
    tap("btn_ld");
    EXPECT_TRUE(says("背包放不下了"));
    EXPECT_THAT(sent(Packet_DobkEnemy), SizeIs(1));
    EXPECT_TRUE(sent(Packet_UseItem).empty());
    EXPECT_TRUE(sent(Packet_OpenDobkBox).empty());
}

TEST_F(Plunder, EachTabListsItsFragmentsByQuality) {
    visit(1);
    server_dobkDB.fill({.ofSW = {{ItemId(23199), 2}, {ItemId(424242), 1}, {ItemId(23200), 3}}});
    EXPECT_FALSE(find("Panel_detail"));
    tapWithoutEffect("btn_ld");
    tap("box_sw");
    EXPECT_EQ(text("Label_num"), "3/20");
    tap("ListView_sp/1");
    EXPECT_EQ(text("Label_num"), "2/5");
    EXPECT_FALSE(find("ListView_sp/2"));
    EXPECT_THAT(sent(Packet_DobkInfo), SizeIs(1));
}

} // namespace plunder
