// A lord's actions on the built-in server: they cost what the tables say, change the caches before the reply
// arrives, and are still there at the next login.
#include <gmock/gmock.h>

#include <algorithm>
#include <map>
#include <numeric>
#include <set>

#include "game/Base/times.h"
#include "game/Main/Equip/EquipListData.h"
#include "game/Main/Equip/EquipStrengthenLogic.h"
#include "game/Main/Wujiang/GeneralLvUpData.h"
#include "game/Network/packet/account.h"
#include "game/Network/packet/arena.h"
#include "game/Network/packet/dobk.h"
#include "game/Network/packet/dungeon.h"
#include "game/Network/packet/equip.h"
#include "game/Network/packet/general.h"
#include "game/Network/packet/item.h"
#include "game/Network/packet/login.h"
#include "game/Network/packet/luckydraw.h"
#include "game/Network/packet/matrix.h"
#include "game/Network/packet/mission.h"
#include "game/Network/packet/rank.h"
#include "game/Network/packet/shop.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/arena.h"
#include "game/serverDB/equip.h"
#include "game/serverDB/general.h"
#include "game/serverDB/item.h"
#include "game/serverDB/shop.h"
#include "server/world/goods.h"
#include "server/world/jobs.h"
#include "server/world/progress.h"
#include "server/world/standing.h"
#include "tests/holdings.h"
#include "tests/online.h"

using testing::HasSubstr;

struct Lord : Online {
    Player& lord = server->lord("liubei1");
    int refusal = 0;
    Holdings holdings;

    /// Sends a request and returns whether it succeeded. If it was refused, `refusal` is the error code.
    template <class Request>
    bool ask(Request& request, typename Request::ArgumentTuple asked, typename Request::Callback then = {}) {
        bool granted = false;
        refusal = 0;
        request.ask(
            life, std::move(asked),
            [&](const auto&... given) {
                granted = true;
                if (then) then(given...);
            },
            [&](int code) { refusal = code; });
        settle();
        EXPECT_FALSE(screens.overlay);
        return granted;
    }
    /// Whether `changes` includes gains of all these items. Equipment is not checked.
    static bool brings(const std::string& changes, const std::vector<ItemAmount>& items) {
        return std::ranges::all_of(items, [&](const ItemAmount& one) {
            return infoOf(one.id).isEquipment() ||
                   changes.find(fmt::format("{}+", infoOf(one.id).name)) != changes.npos;
        });
    }
    /// Whether these daily missions (rows of `dailytask`) have made progress today.
    bool progressed(std::initializer_list<int> missions) {
        ask(Packet_GetNormalMissionData, {Mission_Daily});
        return std::ranges::all_of(missions, [](int id) {
            const auto& list = server_NormalMissionDB->Mission;
            auto found = std::ranges::find(list, MissionId(id), &MissionRecord::TaskID);
            return found != list.end() && found->Count > 0;
        });
    }
    Grid pieceOf(const char* type) {
        for (const EquipRecord& one : *server_equipDB)
            if (table("equipt").getDataById(one.TempID).text("Type") == type) return one.Grid;
        return {};
    }
};

TEST_F(Lord, TrainsHisGenerals) {
    for (int pill = 301; pill <= 309; ++pill) lord.addItem(ItemId(pill), 1);
    enter();
    holdings.changes();
    GeneralRecord before = server_generalDB->at(1);
    EXPECT_TRUE(ask(Packet_GeneralUpLevel, {before.Grid, 5}, [&] {
        const GeneralRecord& now = server_generalDB->at(1); // pushed before the reply
        EXPECT_EQ(now.Lv, before.Lv + 5);
        EXPECT_GT(now.Init_Lift, before.Init_Lift);
    }));
    EXPECT_EQ(holdings.changes(), "武将经验-7570");
    lord.main.GeneralExpPool = 0;
    EXPECT_FALSE(ask(Packet_GeneralUpLevel, {before.Grid, 1}));
    holdings.changes();

    before = server_generalDB->at(1);
    for (auto price : {"星魂-10 银币-1000", "星魂-25 银币-3000"}) {
        EXPECT_TRUE(ask(Packet_TianMing, {before.Grid}));
        EXPECT_EQ(holdings.changes(), price);
    }
    EXPECT_EQ(server_generalDB->at(1).Star, before.Star + 2);
    EXPECT_EQ(server_generalDB->at(1).Init_wufang, before.Init_wufang + 48) << "the second star's bonus";
    for (int pill = 301; pill <= 309; ++pill) {
        EXPECT_TRUE(ask(Packet_DanYao, {before.Grid, Pill::Activate})) << pill << refusal;
        EXPECT_EQ(holdings.changes(), fmt::format("{}-1 银币-500", infoOf(ItemId(pill)).name));
    }
    EXPECT_FALSE(ask(Packet_DanYao, {before.Grid, Pill::Activate}));
    before = server_generalDB->at(1);
    EXPECT_TRUE(ask(Packet_DanYao, {before.Grid, Pill::NextStage}));
    EXPECT_EQ(server_generalDB->at(1).danyaoLv, 1);
    EXPECT_EQ(server_generalDB->at(1).danyaoindex, 0);
    EXPECT_EQ(server_generalDB->at(1).Init_Lift, before.Init_Lift + 150) << "the old pills still count";

    lord.main.level = 100;
    lord.main.GeneralExpPool = 99'999;
    lord.generals[1].Lv = 98;
    EXPECT_TRUE(ask(Packet_GeneralUpLevel, {before.Grid, 5}));
    EXPECT_EQ(server_generalDB->at(1).Lv, 100) << "the highest level";
    EXPECT_TRUE(progressed({16, 17, 18}));
}

TEST_F(Lord, EarnsThePillsThatMainMissionsRequire) {
    lord.main.level = 30; // the first level with pills
    std::erase_if(lord.items, [](auto& one) { return one.ItemID > ItemId(300) && one.ItemID < ItemId(400); });
    for (GeneralRecord& general : lord.generals) general.Lv = 30, general.Star = 2;
    for (MatrixSlot& place : lord.matrix) place.equipgrid.fill(lord.addEquip(EquipId(1012)));
    enter();
    auto present = [&] {
        ask(Packet_GetNormalMissionData, {Mission_MainLine});
        return server_NormalMissionMainLineDB->at(1);
    };
    auto claim = [&] {
        return ask(Packet_GetReceiveMissionNormalData, {Mission_MainLine, present().TaskID.value});
    };
    const MissionId firstTurn(134);
    while (present().TaskID < firstTurn) ASSERT_TRUE(claim());

    int days = 0;
    for (; present().TaskState == NotFinished && days < 30; ++days) {
        clock.set(clock.now() + aDay);
        for (int scene : {30100, 30200, 30300, 30400})
            while (ask(Packet_BattleBegin, {SceneId(scene), PointIndex(1)}))
                ask(Packet_BattleEnd, {SceneId(scene), PointIndex(1), 3});
        for (const MatrixSlot& place : lord.matrix)
            while (ask(Packet_DanYao, {place.generalgrid, Pill::Activate}) ||
                   ask(Packet_DanYao, {place.generalgrid, Pill::NextStage})) {
            }
    }
    EXPECT_LT(days, 15);
    EXPECT_TRUE(claim());
    EXPECT_GT(present().TaskID, firstTurn);
}

TEST_F(Lord, ChangesHisJob) {
    lord.addItem(ItemId(242), 100);
    lord.generals[0].fate = {{{5000}, {9999}, {700}}};
    enter();
    holdings.changes();
    GeneralId archer(80031), advanced(80042), warrior(80011);
    EXPECT_FALSE(ask(Packet_MainStay_ChangeJob, {Grid(1), archer}));
    EXPECT_TRUE(ask(Packet_MainStay_JiHuo, {Grid(1), archer})) << refusal;
    EXPECT_EQ(holdings.changes(), "转职帛书-5 银币-50000");
    Count power = server_mainDB->power;
    for (auto price : {"星魂-8", "星魂-11"}) {
        EXPECT_TRUE(ask(Packet_ZhuanJing_LvUp, {archer, 2})) << refusal;
        EXPECT_EQ(holdings.changes(), price);
    }
    EXPECT_EQ(server_mainDB->power, power) << "only the job in use counts";
    for (GeneralId job : {archer, warrior, archer}) {
        EXPECT_TRUE(ask(Packet_MainStay_ChangeJob, {Grid(1), job}));
        EXPECT_EQ(server_generalDB->get(Grid(1)).GetRelationSolidValue(1), 5000) << "all jobs share it";
        EXPECT_EQ(server_generalDB->get(Grid(1)).GetRelationSolidValue(2), job == warrior ? 9999 : 0);
    }
    EXPECT_EQ(server_mainDB->JobGeneralID, archer);
    EXPECT_EQ(server_mainDB->nModeID, archer) << "the player sees the new figure everywhere";
    EXPECT_EQ(server_generalDB->GetTempIdByGrid(Grid(1)), archer);
    auto job = std::ranges::find(*g_MainZhuanJingTable, archer, &ZhuanJing::GeneralID);
    ASSERT_NE(job, g_MainZhuanJingTable->end());
    EXPECT_EQ(job->JiHuo, 2);
    EXPECT_EQ(job->Info02.ZhuanJingAttributeLV, 2);
    EXPECT_EQ(std::ranges::count(*g_MainZhuanJingTable, 2, &ZhuanJing::JiHuo), 1);
    GeneralId chosen(6002);
    EXPECT_TRUE(ask(Packet_SaveModel, {chosen, server_mainDB->nHeadID}));
    holdings.changes();
    EXPECT_TRUE(ask(Packet_UpraidJob, {archer, advanced})) << refusal;
    EXPECT_EQ(holdings.changes(), "转职帛书-5 银币-50000");
    EXPECT_EQ(server_mainDB->JobGeneralID, advanced);
    EXPECT_EQ(server_mainDB->nModeID, chosen) << "he keeps a figure that he has chosen himself";
    EXPECT_TRUE(progressed({19}));
}

TEST_F(Lord, KeepsTheRelationsOfEachJobThatHeHasInAnOlderSave) {
    GeneralId archer(80031), warrior(80011), strategist(80021);
    lord.addItem(ItemId(242), 100);
    lord.generals[0].fate = {{{5000}, {9999}, {700}}};
    findJob(lord, archer)->JiHuo = 1;
    enter();
    EXPECT_TRUE(ask(Packet_MainStay_JiHuo, {Grid(1), strategist})) << refusal;
    for (GeneralId job : {strategist, archer, warrior}) {
        EXPECT_TRUE(ask(Packet_MainStay_ChangeJob, {Grid(1), job}));
        EXPECT_EQ(server_generalDB->get(Grid(1)).GetRelationSolidValue(2), job == strategist ? 0 : 9999);
    }
}

TEST_F(Lord, EquipsHisGenerals) {
    enter();
    Grid sword = pieceOf("6"), general = server_matrixDB->GetGeneralGrid(Position(2));
    holdings.changes();
    EXPECT_TRUE(
        ask(Packet_StrengthenEquip, {sword, E_STRENGTHEN_TYPE_AUTO}, [&](const std::vector<int>& steps) {
            EXPECT_EQ(std::accumulate(steps.begin(), steps.end(), 0), server_equipDB->GetLevelByGrid(sword));
        }));
    ask(Packet_GetNormalMissionData, {Mission_Daily});
    EXPECT_EQ(server_NormalMissionDB->Mission.at(10).Count, 5) << "each step counts for the daily mission";
    EXPECT_THAT(holdings.changes(), testing::StartsWith("银币-"));
    Count attack = server_generalDB->get(general).Init_gongji,
          life = server_generalDB->get(general).Init_Lift;
    server_matrixDB.edit().SetEquipGrid(sword, Position(2), equipment::GetExampleByGrid(sword));
    SendMatrixToServer(this->life, {});
    settle();
    EXPECT_FALSE(ask(Packet_SellItem, {sword, 1, Sale::Equip})) << "he wears it";
    EXPECT_GT(
        server_generalDB->get(general).Init_gongji + server_generalDB->get(general).Init_Lift, attack + life);

    EXPECT_TRUE(ask(Packet_EquipXiLian, {sword, 1, 5}, [&](const std::vector<Reforged>& changes) {
        EXPECT_EQ(changes.size(), server_equipDB->GetStrengthenByGrid(sword).size());
    })) << refusal;
    EXPECT_EQ(holdings.changes(), "洗炼石-10");
    Count power = server_mainDB->power;
    EXPECT_TRUE(ask(Packet_EquipXiLianResult, {sword, true}));
    EXPECT_GT(server_mainDB->power, power);
    for (const EquipAttribute& line : server_equipDB->GetStrengthenByGrid(sword))
        EXPECT_EQ(line.Add_Valued, 0);
    const ItemId stone(219);
    lord.addItem(stone, 9 - lord.items.GetItemNumberByTempId(stone));
    EXPECT_FALSE(ask(Packet_EquipXiLian, {sword, 1, 5})) << "he has nine stones, and five reforges cost ten";

    const int cap = server_equipDB->GetLevelByGrid(sword);
    for (int attempt = 0; attempt < 50; ++attempt) {
        lord.equips.find(sword)->Updatlevel = cap - 1;
        EXPECT_TRUE(ask(Packet_StrengthenEquip, {sword, E_STRENGTHEN_TYPE_NORMAL})) << refusal;
        ASSERT_EQ(server_equipDB->GetLevelByGrid(sword), cap) << "luck raised it above its cap";
    }

    // The server refuses to place a general twice, and the client restores the old formation.
    server_matrixDB.edit().SetGeneralGrid(general, Position(3));
    SendMatrixToServer(this->life, {});
    settle();
    EXPECT_NE(server_matrixDB->GetGeneralGrid(Position(3)), general);
    EXPECT_TRUE(progressed({11, 14}));
}

TEST_F(Lord, UpgradesTreasuresWithOtherPieces) {
    enter();
    std::vector<Grid> treasures;
    for (const EquipRecord& one : *server_equipDB)
        if (table("equipt").getDataById(one.TempID).text("Type") == "8") treasures.push_back(one.Grid);
    ASSERT_GE(treasures.size(), 4u);
    Grid fed = treasures.back(), none(-1);
    std::size_t pieces = server_equipDB->size();
    lord.matrix[1].equipgrid[4] = treasures[2];
    for (Grid inedible : {fed, treasures[2]})
        EXPECT_FALSE(ask(Packet_StrengthenTreasure, {fed, inedible, none, none, none, none}));
    holdings.changes();
    EXPECT_TRUE(ask(Packet_StrengthenTreasure, {fed, treasures[0], treasures[1], none, none, none}))
        << refusal;
    EXPECT_EQ(holdings.changes(), "银币-700");
    EXPECT_EQ(server_equipDB->size(), pieces - 2);
    EXPECT_EQ(server_equipDB->GetLevelByGrid(fed), 8);
    EXPECT_EQ(server_equipDB->GetExpByGrid(fed), 665);
    for (auto price : {"精炼石-2 银币-15000", "精炼石-4 银币-30000"}) {
        EXPECT_TRUE(ask(Packet_JingLianTreasure, {fed})) << refusal;
        EXPECT_EQ(holdings.changes(), price);
    }
    lord.equips.find(treasures[2])->Updatlevel = 1;
    lord.equips.find(treasures[2])->xilianTimes = equipment::mostStars;
    EXPECT_FALSE(ask(Packet_JingLianTreasure, {treasures[2]}));
    EXPECT_TRUE(ask(Packet_SellItem, {fed, 1, Sale::Equip}));
    EXPECT_EQ(holdings.changes(), "精炼石+6 银币+46500") << "the sale returns what the stars have cost";
    EXPECT_TRUE(progressed({12, 15}));
}

TEST_F(Lord, UsesAndSellsItems) {
    enter();
    std::string said;
    auto listening = itemUsed.listen([&](const std::string& text) { said = text; });
    Grid silver = server_itemDB->GetGird(ItemId(203));
    Count purse = server_mainDB->silver;
    EXPECT_TRUE(ask(Packet_UseItem, {silver, 3, ItemId(203)}));
    EXPECT_EQ(said, "恭喜您获得6000银币");
    EXPECT_EQ(server_mainDB->silver, purse + 6000);
    EXPECT_EQ(server_itemDB->GetItemNumberByGrid(silver), 17);
    holdings.changes();
    EXPECT_TRUE(ask(Packet_SellItem, {silver, 17, Sale::Item}));
    EXPECT_EQ(holdings.changes(), "一袋银币-17 银币+8500");
    EXPECT_FALSE(server_itemDB->find(silver));
    EXPECT_FALSE(ask(Packet_UseItem, {silver, 1, ItemId(203)}));
    EXPECT_EQ(screens.said.back(), "503");

    Gains found;
    auto gained = goodsReceived.listen([&](const Gains& gains) { found = gains; });
    lord.addItem(ItemId(4), 1);
    EXPECT_TRUE(ask(Packet_UseItem, {lord.items.GetGird(ItemId(4)), 1, ItemId(4)}));
    EXPECT_FALSE(found.items.empty());
    EXPECT_TRUE(brings(holdings.changes(), found.items));

    // 张飞 can be summoned once, for fifty souls and some silver.
    const ItemId zhangfei(6001), souls(36001);
    lord.addItem(souls, 100);
    std::erase_if(lord.generals, [](auto& one) { return one.ItemID == GeneralId(6001); });
    lord.pushChanges();
    settle();
    holdings.changes();
    EXPECT_TRUE(ask(Packet_UseItem, {lord.items.GetGird(souls), 1, souls})) << refusal;
    EXPECT_TRUE(server_generalDB->GetIsHaveWJ(GeneralId(6001)));
    EXPECT_EQ(holdings.changes(), "张飞将魂-50 银币-30000");
    EXPECT_FALSE(ask(Packet_UseItem, {lord.items.GetGird(souls), 1, souls}));

    // If he already has a general, he gets souls instead.
    std::erase_if(lord.generals, [](auto& one) { return one.ItemID == GeneralId(6001); });
    give(lord, zhangfei, 2);
    lord.pushChanges();
    settle();
    EXPECT_EQ(holdings.changes(), "张飞将魂+25");
}

TEST_F(Lord, RegainsStaminaWhenHisLevelRises) {
    enter();
    const ItemId scroll(205);
    const int level = 59;
    lord.addItem(scroll, 1);
    lord.main.level = level;
    lord.main.max_tili = lord.main.max_naili = 150;
    lord.main.exp = generals::GetNeedExp(level) - 1;
    lord.main.tili = lord.main.naili = 0;
    EXPECT_TRUE(ask(Packet_UseItem, {lord.items.GetGird(scroll), 1, scroll}));
    EXPECT_EQ(server_mainDB->level, level + 1);
    EXPECT_EQ(server_mainDB->exp, 99);
    EXPECT_EQ(server_mainDB->max_tili, 160);
    EXPECT_EQ(server_mainDB->max_naili, 160);
    EXPECT_EQ(server_mainDB->tili, 160);
    EXPECT_EQ(server_mainDB->naili, 160);
}

TEST_F(Lord, LosesNoExperienceWhenThePoolIsFull) {
    enter();
    const ItemId pill(208);
    const Count limit = generals::GetGeneralMaxExpPool(lord.main.level);
    lord.addItem(pill, 11);
    lord.main.GeneralExpPool = limit - 1;
    EXPECT_TRUE(ask(Packet_UseItem, {lord.items.GetGird(pill), 10, pill}));
    EXPECT_EQ(server_mainDB->GeneralExpPool, limit - 1 + 10 * 500);
    EXPECT_FALSE(ask(Packet_UseItem, {lord.items.GetGird(pill), 1, pill})) << "the pill is kept";
    give(lord, coins::generalExp, 500);
    EXPECT_EQ(lord.main.GeneralExpPool, limit - 1 + 11 * 500) << "rewards count in full";
}

TEST_F(Lord, EarnsNothingByImprovingAPieceBeforeSellingIt) {
    enter();
    auto sell = [&](Grid piece) {
        Count price = table("equipt").getDataById(server_equipDB->GetTempIdByGrid(piece)).number("Sell");
        EXPECT_TRUE(ask(Packet_SellItem, {piece, 1, Sale::Equip})) << refusal;
        return fmt::format("银币+{}", price);
    };
    Grid sword = pieceOf("6"), treasure = lord.addEquip(EquipId(3201)), spirit = pieceOf("9");
    holdings.changes();
    EXPECT_TRUE(ask(Packet_StrengthenEquip, {sword, E_STRENGTHEN_TYPE_AUTO}, [](std::vector<int> gains) {
        EXPECT_GT(std::ranges::count(gains, 2), 0) << "no luck";
    })) << refusal;
    for (int plan : {1, 2, 3}) EXPECT_TRUE(ask(Packet_EquipXiLian, {sword, plan, 5})) << refusal;
    std::string price = sell(sword);
    EXPECT_EQ(holdings.changes(), "元宝-35 " + price) << "gold is not returned";

    int steps = 0;
    while (ask(Packet_LingBaoStrengthen, {spirit})) ++steps;
    EXPECT_GT(steps, 0);
    price = sell(spirit);
    EXPECT_EQ(holdings.changes(), price);

    lord.equips.find(treasure)->Updatlevel = 1;
    for (int star = 1; star <= 2; ++star) EXPECT_TRUE(ask(Packet_JingLianTreasure, {treasure})) << refusal;
    price = sell(treasure);
    EXPECT_EQ(holdings.changes(), price);
}

TEST_F(Lord, BuysInShops) {
    enter();
    EXPECT_TRUE(server_ShopOpenDB->shown);
    EXPECT_TRUE(ask(Packet_GetShopList, {ShopType::Mall}));
    // The shop has five pieces of its first item. The first piece costs 8 gold, each further one 2 more, up
    // to 20.
    const Goods first = server_shopDB->goods.at(0);
    Count gold = server_mainDB->gold, held = server_itemDB->GetItemNumberByTempId(first.ItemID);
    EXPECT_TRUE(ask(Packet_BuyItem, {ShopType::Mall, ShopId(1), first.Grid, 3}));
    EXPECT_EQ(server_mainDB->gold, gold - (8 + 10 + 12));
    EXPECT_EQ(server_itemDB->GetItemNumberByTempId(first.ItemID), held + 3);
    EXPECT_EQ(server_shopDB->goods.at(0).nReserves, 3);
    EXPECT_FALSE(ask(Packet_BuyItem, {ShopType::Mall, ShopId(1), first.Grid, 3}));
    EXPECT_EQ(screens.said.back(), "商店商品数量不足");

    EXPECT_TRUE(ask(Packet_RefreshShop, {ShopType::Mall}, [](Count left) { EXPECT_EQ(left, 4); }));
    EXPECT_EQ(server_shopDB->goods.at(0).nReserves, 0);
    EXPECT_TRUE(ask(Packet_BuyItem, {ShopType::Mall, ShopId(1), first.Grid, 5}));
    int refreshes = 1;
    while (ask(Packet_RefreshShop, {ShopType::Mall})) ++refreshes;
    EXPECT_EQ(refreshes, 5);
    clock.set(clock.now() + 3600); // new goods arrive at 09:30
    EXPECT_TRUE(ask(Packet_GetShopList, {ShopType::Mall}));
    EXPECT_EQ(server_shopDB->goods.at(0).nReserves, 0);
    lord.main.vip = 0;
    EXPECT_FALSE(ask(Packet_BuyItem, {ShopType::Mall, ShopId(1), GoodsGrid(10), 1})); // for VIP 1 and above
    EXPECT_EQ(refusal, 1211);
    Standing::of(lord).rank = 101;
    EXPECT_FALSE(ask(Packet_BuyItem, {ShopType::Contest, ShopId(2), GoodsGrid(12), 1})); // for the first 100
    EXPECT_EQ(refusal, 1212);
}

TEST_F(Lord, DrawsPillsForHisLevelInTheTavern) {
    enter();
    for (auto [level, pills] : {std::pair{30, "凝神"}, {60, "四转"}, {90, "八转"}}) {
        lord.main.level = level;
        lord.main.silver = 1'000'000;
        holdings.changes();
        for (int i = 0; i < 10; ++i) EXPECT_TRUE(ask(Packet_LuckyDraw, {PubType::Sliver, 10})) << refusal;
        EXPECT_THAT(holdings.changes(), HasSubstr(pills)) << level;
    }
}

TEST_F(Lord, FightsAndSweepsCampaignPoints) {
    enter();
    SceneId chapter(10500);
    PointIndex first(1);
    EXPECT_FALSE(ask(Packet_BattleBegin, {chapter, PointIndex(2)}));
    std::vector<std::vector<ItemAmount>> dropped;
    EXPECT_TRUE(ask(Packet_BattleBegin, {chapter, first}, [&](const BattleBegin& battle) {
        EXPECT_EQ(battle.team[0].ItemID, server_mainDB->JobGeneralID);
        EXPECT_GT(battle.team[0].skills[0].ID, 0);
        for (int one = 0; one < 5; ++one) // with the same reach, two would stand at the same spot
            for (int other = 0; other < one; ++other)
                EXPECT_GE(std::abs(battle.team[one].HitDis - battle.team[other].HitDis), 45);
        dropped = battle.drops;
    })) << refusal;
    EXPECT_EQ(dropped.size(), 15u);
    holdings.changes();
    EXPECT_TRUE(ask(Packet_BattleEnd, {chapter, first, 3}));
    std::string changes = holdings.changes();
    EXPECT_THAT(changes, HasSubstr("武将经验+90 银币+800 鸡腿(体力)-6"));
    for (const auto& items : dropped) EXPECT_TRUE(brings(changes, items));
    EXPECT_GT(server_generalDB->at(0).GetRelationSolidValue(1), 0) << "victories solidify relations";
    EXPECT_FALSE(ask(Packet_BattleEnd, {chapter, first, 3})); // refused: the battle has already ended
    EXPECT_EQ(server_fubenDB->GetPointStars(DungeonsType::Normal, chapter, first), 3);

    SceneId old(10400);
    PointIndex big(3);
    EXPECT_TRUE(ask(Packet_BattleMopUp, {old, big, 10}, [&](int done) { EXPECT_EQ(done, 1); })) << refusal;
    changes = holdings.changes();
    for (auto part : {"武将经验+600", "银币+5000", "鸡腿(体力)-60"}) EXPECT_THAT(changes, HasSubstr(part));
    EXPECT_EQ(server_MopupDB->size(), 10u);
    for (const Gains& battle : *server_MopupDB) EXPECT_TRUE(brings(changes, battle.items));
    EXPECT_EQ(server_fubenDB->GetPointLeftTimes(DungeonsType::Normal, old, big), 10);
    EXPECT_FALSE(ask(Packet_BattleMopUp, {old, big, 11}));
    EXPECT_TRUE(ask(Packet_BuyVIPNum, {11, old, big})) << refusal;
    EXPECT_EQ(holdings.changes(), "元宝-20");
    EXPECT_EQ(server_fubenDB->GetPointLeftTimes(DungeonsType::Normal, old, big), 0);

    EXPECT_TRUE(ask(Packet_BattleBegin, {old, big}));
    EXPECT_TRUE(ask(Packet_BattleEnd, {old, big, 1}));
    EXPECT_EQ(server_fubenDB->GetPointStars(DungeonsType::Normal, old, big), 3) << "the best result counts";
    EXPECT_EQ(server_fubenDB->GetPointLeftTimes(DungeonsType::Normal, old, big), 1);
    // The server refuses what the client would not offer.
    EXPECT_FALSE(ask(Packet_BattleBegin, {old, PointIndex(1)})) << "this battle can be won only once";
    FubenPoint& state = Progress::of(lord).normal[3].Point[2];
    state.Times = 11, state.SurPlusTimes = 0;
    EXPECT_FALSE(ask(Packet_BattleMopUp, {old, big, 10}));
    EXPECT_EQ(refusal, 1075);
    EXPECT_FALSE(ask(Packet_BuyVIPNum, {11, old, big}));
    EXPECT_EQ(refusal, 1073);
    state.Stars = 2;
    EXPECT_FALSE(ask(Packet_BattleMopUp, {old, big, 1}));
}

TEST_F(Lord, ClimbsTheTower) {
    enter();
    ask(Packet_GetFuBenInfo, {DungeonsType::ClimbingTower});
    auto tower = [] { return *server_fubenDB->tower; };
    ASSERT_EQ(tower().CurrentLayer, 8);
    SceneId section(50100);
    EXPECT_FALSE(ask(Packet_BattleBegin, {section, PointIndex(3)}));
    for (auto [stars, current, top] : {std::tuple{-1, 9, 8}, {3, 9, 9}}) {
        EXPECT_TRUE(ask(Packet_BattleBegin, {section, PointIndex(8)})) << refusal;
        EXPECT_TRUE(ask(Packet_BattleEnd, {section, PointIndex(8), stars}));
        EXPECT_EQ(tower().CurrentLayer, current);
        EXPECT_EQ(tower().MaxLayer, top);
    }
    EXPECT_TRUE(ask(Packet_ClimbingTowerSet, {ClimbingTower_CMD_Reset}));
    EXPECT_EQ(tower().CurrentLayer, 1);
    EXPECT_TRUE(ask(Packet_ClimbingTowerSet, {ClimbingTower_CMD_StarMopUp}));
    EXPECT_EQ(tower().SaoDangEndTime - tower().SaoDangBeginTime, 8 * 20);
    clock.set(clock.now() + 160);
    ask(Packet_GetFuBenInfo, {DungeonsType::ClimbingTower});
    EXPECT_EQ(tower().CurrentLayer, 9);
    EXPECT_EQ(tower().SaoDangBeginTime, 0);
    EXPECT_FALSE(ask(Packet_ClimbingTowerSet, {ClimbingTower_CMD_Reset}));
    EXPECT_TRUE(ask(Packet_BuyVIPNum, {14, section, PointIndex(8)})) << refusal;
    EXPECT_EQ(tower().FreeReset, 1);
}

TEST_F(Lord, ChallengesAndPlundersOtherLords) {
    enter();
    EXPECT_TRUE(ask(Packet_GetCompetitionData, {}));
    ASSERT_EQ(server_biwuDB->opponents.size(), 3u);
    const ContestOpponentRecord rival = server_biwuDB->opponents[0];
    ServerBattle shown;
    holdings.changes();
    EXPECT_TRUE(ask(Packet_GetPvpInfo, {SceneId(1000), PointIndex(1), rival.pID, rival.pRank},
                    [&](const ServerBattle& fight) { shown = fight; }))
        << refusal;
    EXPECT_EQ(holdings.changes(), "包子(耐力)-6 比武声望+30 银币+2000");
    EXPECT_EQ(server_mainDB->BWTimes, 1);
    EXPECT_EQ(shown.enemies[0].ItemID, rival.formation[0].ItemID);
    EXPECT_EQ(shown.rolls.size(), 12u);
    // The next challenge is refused until the cool-down ends.
    EXPECT_FALSE(ask(Packet_GetPvpInfo, {SceneId(1000), PointIndex(1), rival.pID, rival.pRank}));
    clock.set(clock.now() + 10 * aMinute);
    EXPECT_TRUE(ask(Packet_GetPvpInfo, {SceneId(1000), PointIndex(1), rival.pID, rival.pRank})) << refusal;
    EXPECT_TRUE(ask(Packet_GetPvPRecord, {}));
    ASSERT_EQ(server_pvpRecordDB->size(), 2u);
    EXPECT_TRUE(ask(Packet_GetPerRecordData, {server_pvpRecordDB->at(1).nID}, [&](const ServerBattle& again) {
        EXPECT_EQ(again.rolls, shown.rolls);
        EXPECT_EQ(again.team[0], shown.team[0]);
    }));

    EXPECT_TRUE(ask(Packet_GetRankData, {RANKING_LIST_FIGHT}));
    EXPECT_TRUE(std::ranges::is_sorted(server_rankDB->list, std::greater(), &RankRecord::Power));
    lord.main.level = 99;
    EXPECT_TRUE(ask(Packet_GetRankData, {RANKING_LIST_LEVEL}));
    EXPECT_EQ(server_rankDB->Ranking, 2);
    lord.main.level = 60;
    EXPECT_EQ(server_rankDB->list.size(), 50u);
    EXPECT_TRUE(std::ranges::is_sorted(server_rankDB->list, std::greater(), &RankRecord::Level));
    EXPECT_TRUE(ask(Packet_RankMatrix, {1}));
    EXPECT_EQ(server_rankMatrixDB->size(), 6u);

    holdings.changes();
    EXPECT_TRUE(ask(Packet_DobkInfo, {DOBK_TYPE_SW}));
    ItemId fragment = server_dobkDB->GetSPData(DOBK_TYPE_SW).at(0).id;
    EXPECT_TRUE(ask(Packet_DobkEnemy, {DOBK_TYPE_SW, fragment}));
    PlayerId enemy = server_dobkEnemyListDB->at(0).eID;
    EXPECT_TRUE(ask(Packet_GetDobkResult, {DOBK_TYPE_SW, fragment, 10, enemy})) << refusal;
    ASSERT_EQ(server_dobkResultData->size(), 10u);
    std::string changes = holdings.changes();
    EXPECT_THAT(changes, HasSubstr("包子(耐力)-60"));
    EXPECT_THAT(changes, HasSubstr("银币+4800"));
    for (const DobkTryRecord& one : *server_dobkResultData) {
        EXPECT_EQ(one.items.size(), 5u);
        EXPECT_TRUE(brings(changes, {one.items.at(0)}));
    }
    EXPECT_EQ(server_dobkDB->boxExp, 0) << "the box is full, and the next one is begun";
    EXPECT_TRUE(ask(Packet_OpenDobkBox, {}));
    EXPECT_TRUE(brings(holdings.changes(), server_dobkOpenBox->items));
    EXPECT_FALSE(ask(Packet_OpenDobkBox, {}));
}

TEST_F(Lord, BeatsWeakRivalsMoreOftenAsTheListPromises) {
    constexpr ItemId fragment(23199); // the first one
    enter();
    for (int level : {1, 20, 60, MAX_PLAYER_LEVEL}) {
        lord.main.level = level;
        EXPECT_TRUE(ask(Packet_DobkEnemy, {DOBK_TYPE_SW, fragment}));
        EXPECT_TRUE(std::ranges::is_sorted(*server_dobkEnemyListDB, {}, &DobkRivalRecord::power));
        EXPECT_TRUE(
            std::ranges::is_sorted(*server_dobkEnemyListDB, std::greater(), &DobkRivalRecord::winRate));
    }
    for (const DobkRivalRecord& rival : *server_dobkEnemyListDB) {
        Count won = 0;
        for (int i = 0; i < 50; ++i) {
            lord.main.naili = 100;
            EXPECT_TRUE(ask(Packet_GetDobkResult, {DOBK_TYPE_SW, fragment, 10, rival.eID}));
            won += std::ranges::count(*server_dobkResultData, true, &DobkTryRecord::fightResult);
        }
        EXPECT_NEAR(won / 5., rival.winRate, 8) << rival.power;
    }
}

TEST_F(Lord, WinsMoreFragmentsWithMoreClovers) {
    constexpr ItemId fragment(23245); // one of the rarest
    enter();
    EXPECT_TRUE(ask(Packet_DobkEnemy, {DOBK_TYPE_SW, fragment}));
    std::map<Count, std::pair<int, int>> tries; // with this number of clovers: raids won, fragments won
    Count clovers = 0;
    for (int i = 0; i < 1000; ++i) {
        lord.main.naili = 100;
        lord.addItem(fragment, -lord.items.GetItemNumberByTempId(fragment));
        EXPECT_TRUE(
            ask(Packet_GetDobkResult, {DOBK_TYPE_SW, fragment, 10, server_dobkEnemyListDB->at(0).eID}));
        for (const DobkTryRecord& one : *server_dobkResultData) {
            auto& [won, fragments] = tries[clovers];
            won += one.fightResult, fragments += one.dobkWin;
            clovers = one.luckNum;
        }
        EXPECT_EQ(server_dobkDB->luckyClover, clovers);
        EXPECT_LE(clovers, 5);
    }
    auto odds = [&](Count held) { return double(tries[held].second) / tries[held].first; };
    EXPECT_GT(odds(5), odds(0) + .08);
}

TEST_F(Lord, SeesFragmentsOfHigherLevelsOnlyIfHeHasThem) {
    constexpr ItemId fragment(23231); // can be plundered from level 31
    lord.main.level = 30;
    enter();
    for (Count held : {0, 1}) {
        lord.addItem(fragment, held - lord.items.GetItemNumberByTempId(fragment));
        EXPECT_TRUE(ask(Packet_DobkInfo, {DOBK_TYPE_SW}));
        EXPECT_EQ(
            std::ranges::count(server_dobkDB->GetSPData(DOBK_TYPE_SW), fragment, &ItemAmount::id), held);
    }
}

TEST_F(Lord, FindsOtherFragmentsInPlunderBoxesAtAHigherLevel) {
    enter();
    constexpr ItemId fragment(23199); // the first one
    EXPECT_TRUE(ask(Packet_DobkEnemy, {DOBK_TYPE_SW, fragment}));
    PlayerId enemy = server_dobkEnemyListDB->at(0).eID;
    auto openBoxes = [&](int level) {
        std::set<ItemId> found;
        for (int i = 0; i < 20; ++i) {
            lord.main.naili = 100;
            EXPECT_TRUE(ask(Packet_GetDobkResult, {DOBK_TYPE_SW, fragment, 10, enemy})) << refusal;
            lord.main.level = level; // the raids may have raised it
            EXPECT_TRUE(ask(Packet_OpenDobkBox, {}));
            for (const ItemAmount& item : server_dobkOpenBox->items)
                if (item.id >= fragment) found.insert(item.id);
        }
        return found;
    };
    // At levels 41, 61 and 81, the fragments in the boxes change to better ones.
    std::set<ItemId> lower;
    for (auto [level, better] :
         {std::pair{40, true}, {41, true}, {60, false}, {61, true}, {80, false}, {81, true}, {100, false}}) {
        auto found = openBoxes(level);
        EXPECT_FALSE(found.empty()) << level;
        EXPECT_EQ(better, std::ranges::none_of(found, [&](ItemId one) { return lower.contains(one); }))
            << level;
        lower = found;
    }
}

TEST_F(Lord, MeetsRivalsWithAsManyGeneralsAsTheirLevelAllows) {
    enter();
    std::set<std::ptrdiff_t> sizes;
    for (Count rank : {10500, 7000, 20}) {
        Standing::of(lord) = {rank, rank, 0};
        EXPECT_TRUE(ask(Packet_GetCompetitionData, {}));
        const ContestOpponentRecord rival = server_biwuDB->opponents[2];
        std::vector<GeneralId> shown, fights;
        for (const PlacedGeneral& one : rival.formation) shown.push_back(one.ItemID);
        EXPECT_TRUE(ask(Packet_GetPvpInfo, {SceneId(1000), PointIndex(1), rival.pID, rival.pRank},
                        [&](const ServerBattle& battle) {
                            for (const Fighter& one : battle.enemies) fights.push_back(one.ItemID);
                        }))
            << refusal;
        EXPECT_EQ(shown, fights) << "level " << rival.pLevel;
        auto generals =
            std::count_if(fights.begin(), fights.end() - 1, [](GeneralId id) { return bool(id); });
        EXPECT_EQ(generals, rival.pLevel < 9 ? 3 : rival.pLevel < 14 ? 4 : 5) << "level " << rival.pLevel;
        sizes.insert(generals);
    }
    EXPECT_EQ(sizes.size(), 3u) << "the rivals of these ranks no longer cover all three sizes";
}

TEST_F(Lord, ReportsATutorialStage) {
    enter();
    lord.main.Guide = 0b11111;
    Grid grid = lord.items.GetGird(ItemId(208));
    Packet_UseItem.SetTempIDAndNum(ItemId(208), 1);
    bool used = false;
    Packet_UseItem.expect(life, [&] { used = true; });
    Packet_SetNewGuide.send({5, {grid.value, 1, 208}});
    settle();
    EXPECT_TRUE(used);
    EXPECT_EQ(server_mainDB->Guide, 0b111111);
}

TEST_F(Lord, KeepsHisProgressAndRegainsAttemptsOvernight) {
    enter();
    ask(Packet_BattleMopUp, {SceneId(10100), PointIndex(3), 10});
    lord.main.BWTimes = 10;
    lord.main.VipBiWu = 0;
    clock.set(clock.now() + 86400);
    session->login.HandelRoleLogin();
    settle();
    EXPECT_EQ(server_fubenDB->GetPointLeftTimes(DungeonsType::Normal, SceneId(10100), PointIndex(3)), 0);
    EXPECT_EQ(server_fubenDB->GetPointStars(DungeonsType::Normal, SceneId(10100), PointIndex(3)), 3);
    EXPECT_EQ(server_mainDB->BWTimes, 0);
    EXPECT_GT(server_mainDB->VipBiWu, 0);
}
