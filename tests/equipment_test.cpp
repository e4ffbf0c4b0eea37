// Equipment: its rules, and its screens, tested by taps.
#include <fmt/format.h>

#include "engine/figure.h"
#include "engine/store.h"
#include "game/Base/services.h"
#include "game/Common/StackScene.h"
#include "game/Common/finger.h"
#include "game/Main/Equip/EquipLogic.h"
#include "game/Main/Equip/EquipXilianLogic.h"
#include "game/Main/Equip/doors.h"
#include "game/Network/packet/equip.h"
#include "game/Network/packet/matrix.h"
#include "game/Retired/unused/equipment.h"
#include "server/world/army.h"
#include "tests/game.h"

namespace equipment {

using Grids = std::vector<Grid>;
using Texts = std::vector<std::string>;

/// The lord is a veteran who owns only the equipment that a test gives him.
struct Equipment : Game {
    static constexpr int armour = 1012, goodArmour = 1032, helm = 1013, grade50Armour = 2102;
    static constexpr int iron = 3199, sabre = 3201, spear = 3202, axe = 3212, horse = 4201;
    static constexpr int firePearl = 4021, waterPearl = 4022, betterFirePearl = 4041;
    static constexpr ItemId reforgeStone{219};

    Equipment() { lord.equips.clear(); }
    Grid own(int equip, int level = 0, int stars = 0) {
        Grid grid = lord.addEquip(EquipId(equip));
        record(grid).Updatlevel = level;
        record(grid).xilianTimes = stars;
        return grid;
    }
    Grid wear(int position, int slot, Grid grid) {
        return lord.matrix[position - 1].equipgrid[slot - 1] = grid;
    }
    EquipRecord& record(Grid grid) { return *lord.equips.find(grid); }

    void inspect(Grid grid, E_LAYER_TYPE from = E_LAYER_TYPE_ITEM, int slot = 0) {
        ShowEquipProperty(grid, from, Slot(slot));
        pass(.1);
    }
    void work(Grid grid, std::string_view button = "btn_qh") {
        inspect(grid);
        tap(button);
    }
    void openSlot(int position, int slot) {
        ShowEquipList(Position(position), Slot(slot));
        pass(.1);
    }
    static std::string cell(int place) {
        return fmt::format("listview_wujianglist/{}/img_item{}_equip", place / 2, place % 2 + 1);
    }
    bool toasted(const std::string& words) { return std::ranges::count(toasts(), words) > 0; }

    Player& lord = server.lord("liubei1");
};

TEST_F(Equipment, ListsAreFilteredAndOrderedForTheirPurpose) {
    Grid plain = own(armour), good = own(goodArmour), raised = own(helm, 5), twin = own(armour, -1);
    Grid second = wear(2, 1, own(helm)), first = wear(1, 3, own(armour)), firstHelm = wear(1, 1, own(helm));
    Grid fed = own(axe, 2), starred = own(sabre, 2, 1), poor = own(sabre), other = own(horse);
    std::swap(lord.equips[0], lord.equips[3]);
    enter();

    EXPECT_EQ(GetEquipDataByType(ENUM_TYPE_BOX_EQUIP), (Grids{raised, good, plain, twin}));
    EXPECT_EQ(GetListDataByType(ENUM_TYPE_BOX_EQUIP), (Grids{raised, good, twin, plain}))
        << "equal pieces keep the server's order";
    EXPECT_EQ(GetListDataByType(ENUM_TYPE_BOX_EQUIPED), (Grids{firstHelm, first, second}));
    EXPECT_EQ(GetEquipDataByType(ENUM_TYPE_BOX_TREASURE), (Grids{starred, fed, poor, other}));
    EXPECT_EQ(
        GetListDataByType(ENUM_TYPE_BOX_TREASURE, {ENUM_EQUIP_LAYER_OPRATER_TYPE_TREASURE_SLECTED, fed}),
        (Grids{poor, starred}));
    EXPECT_EQ(GetListDataByType(ENUM_TYPE_BOX_EQUIPED,
                                {ENUM_EQUIP_LAYER_OPRATER_TYPE_MATRIX_EQUIP, {}, Position(3), Slot(1)}),
              (Grids{firstHelm, second}));
    EXPECT_EQ(GetEquipedName(first), server_mainDB->name);

    server_matrixDB.edit().SetGeneralGrid(Grid(9999), Position(2));
    EXPECT_EQ(boxOf(second), ENUM_TYPE_BOX_EQUIP) << "an unknown wearer does not count";
}

TEST_F(Equipment, LevelsDecideUnlocksLimitsAndCosts) {
    Grid grid = own(goodArmour);
    enter();
    const struct {
        int level, nextUnlock, unlocked, band;
    } cases[] = {{0, 20, 0, 1},  {39, 40, 1, 1},  {40, 60, 2, 2},  {59, 60, 2, 2},
                 {60, 80, 3, 3}, {99, 100, 4, 4}, {100, 100, 4, 4}};
    Count steps = table("consume").getDataById(GetQHConsumeIDByGrid(grid)).number("Type_1_para_A");
    TableRow prices = table("consumeincremental").getDataById(steps);
    MainDataRecord highest;
    highest.level = 100;
    for (auto one : cases) {
        SCOPED_TRACE(one.level);
        EquipRecord piece = record(grid);
        piece.Updatlevel = one.level;
        EXPECT_EQ(belowCap(piece, *server_mainDB), one.level < 60);
        EXPECT_EQ(belowCap(piece, highest), one.level < 100);
        EXPECT_EQ(GetUnlockLvNow(piece, one.level), one.nextUnlock);
        auto unlocked = GetUnLockInfo(piece);
        ASSERT_EQ(unlocked.size(), std::size_t(one.unlocked > 0)) << "unlocks of one type share a row";
        EXPECT_EQ(unlocked.empty() ? 0 : unlocked[0].value, 25 * one.unlocked);
        XilianLine line = xilianLines(piece).at(0);
        EXPECT_EQ(line.LimitValue,
                  table("xilianattribute").getDataById(line.attribute).number({"MaxAtti_#", one.band}));
        EXPECT_EQ(costsOf(grid, GetQHConsumeIDByGrid(grid), one.level).at(0).ItemNeedNum,
                  prices.number({"Inc_Con_#", std::min(one.level + 1, 100)}));
    }
    EXPECT_EQ(GetStrValueBase(Bonus(260011)), "+8%");
}

TEST_F(Equipment, SuitsUnlocksAndStarsRaiseTheWearersPower) {
    auto power = [&] { return updateGenerals(lord), lord.main.power; };
    // Each piece of the suit has the same attributes as the plain piece beside it in this list.
    const std::tuple<int, int, int> pieces[] = {
        {1, 1033, 2053}, {2, 1031, 2051}, {3, 1032, 2052}, {4, 1034, 2054}};
    std::vector<Count> plain, gains;
    for (auto [slot, equip, suit] : pieces) wear(1, slot, own(equip)), plain.push_back(power());
    lord.matrix[0].equipgrid = {};
    for (auto [slot, equip, suit] : pieces)
        wear(1, slot, own(suit)), gains.push_back(power() - plain[gains.size()]);
    EXPECT_EQ(gains[0], 0);
    EXPECT_TRUE(gains[0] < gains[1] && gains[1] < gains[2] && gains[2] < gains[3]);

    Grid treasure = wear(1, 5, own(axe));
    auto at = [&](int level, int stars) {
        record(treasure).Updatlevel = level, record(treasure).xilianTimes = stars;
        return power();
    };
    EXPECT_GT(at(20, 0) - at(19, 0), 3 * (at(19, 0) - at(18, 0))) << "level 20 unlocks a bonus";
    EXPECT_GT(at(20, 1), at(20, 0));
}

TEST_F(Equipment, TheGuardiansPearlsStrengthenTheWholeTeam) {
    updateGenerals(lord);
    Generals before = lord.generals;
    for (int kind = 0; kind < 6; ++kind) wear(6, kind + 1, own(firePearl + kind));
    updateGenerals(lord);
    for (const GeneralRecord& one : lord.generals) {
        const GeneralRecord& old = before.get(one.Grid);
        std::vector<double> gains{
            double(one.Init_gongji - old.Init_gongji), double(one.Init_Lift - old.Init_Lift),
            double(one.Init_wufang - old.Init_wufang), double(one.Init_fafang - old.Init_fafang),
            double(one.add_gongji - old.add_gongji),   double(one.add_fangyu - old.add_fangyu)};
        EXPECT_EQ(gains, one.GoOut ? std::vector<double>({49, 196, 24, 24, 7, 7}) : std::vector<double>(6))
            << one.ItemID.value;
    }
}

TEST_F(Equipment, TheFirstStarImprovesEveryTreasure) {
    for (TableRow row : table("equipt").getArrDataByField("Type", int(E_BAGITEM_TYPE_TREASURE))) {
        EquipRecord treasure{.TempID = row.id<EquipId>()};
        for (const Bonus& gain : GetValueRefineByLvID(treasure, 0, 1)) EXPECT_GT(gain.value, 0) << row.key();
    }
}

TEST_F(Equipment, WearingTakesAPieceFromAnotherGeneral) {
    Grid his = wear(2, 3, own(goodArmour)), mine = wear(1, 3, own(armour));
    enter();
    inspect(mine, E_LAYER_TYPE_ZHENRONG, 3);
    tap("btn_change");
    tap("box_wujianglist_all");
    std::size_t before = sent(Packet_ChangeMatrix).size();

    refuse(Packet_ChangeMatrix, 1014);
    tap(cell(1));
    EXPECT_EQ(server_matrixDB->GetEquipGrid(Position(2), Slot(3)), his) << "a refusal undoes the change";
    tap(cell(1));
    EXPECT_EQ(sent(Packet_ChangeMatrix).size(), before + 2);
    EXPECT_EQ(lord.matrix.GetEquipGrid(Position(1), Slot(3)), his);
    EXPECT_EQ(lord.matrix.GetEquipGrid(Position(2), Slot(3)), Grid());
    EXPECT_FALSE(CheckBEquipedByGird(mine));
    EXPECT_FALSE(find("EquipListLayer") || find("Equip_Property_Layer"));
}

TEST_F(Equipment, PiecesAboveTheGeneralsLevelOrWithTheSameAttributeCannotBeWorn) {
    own(grade50Armour);
    wear(6, 1, own(firePearl));
    lord.generals.find(lord.matrix[5].generalgrid)->Lv = 65; // unlocks the guardian's second slot
    Grid better = own(betterFirePearl), water = own(waterPearl);
    lord.generals.find(lord.matrix[2].generalgrid)->Lv = 50;
    enter();
    openSlot(2, 1);
    EXPECT_TRUE(says("暂无合适的装备"));
    tap("btn_wujianglist_back");
    openSlot(2, 3);
    EXPECT_FALSE(says("暂无合适的装备"));
    tap(cell(0));
    EXPECT_TRUE(toasted("武将等级小于装备品级，无法穿戴！"));
    tap("btn_wujianglist_back");
    openSlot(6, 2);
    EXPECT_EQ(text("box_wujianglist_before"), "灵宝");
    tap(cell(0));
    EXPECT_TRUE(toasted("相同属性的灵宝不能一起装备"));
    EXPECT_TRUE(sent(Packet_ChangeMatrix).empty());
    tap(cell(1));
    EXPECT_EQ(lord.matrix.GetEquipGrid(guardianPosition, Slot(2)), water);
    openSlot(6, 1);
    tap(cell(0));
    EXPECT_EQ(lord.matrix.GetEquipGrid(guardianPosition, Slot(1)), better) << "it replaces the worn one";

    openSlot(3, 3); // the general in position 3 has just the level that the piece requires
    tap(*findShown(*stage.scene(), "EquipListLayer/" + pathOf(grade50Armour)));
    EXPECT_TRUE(lord.matrix.GetEquipGrid(Position(3), Slot(3)));
}

TEST_F(Equipment, TheDetailsScreenDependsOnWhereItWasOpened) {
    Grid worn = wear(1, 3, own(armour));
    own(helm), own(goodArmour);
    enter();
    work(worn);
    tap("btn_qh");
    tap("btn_back_ep_oper");
    EXPECT_TRUE(says(fmt::format("Lv.{}", record(worn).Updatlevel))) << "the details below are up to date";
    EXPECT_FALSE(find("btn_change") || find("btn_left"));
    tap("btn_back");

    inspect(worn, E_LAYER_TYPE_ZHENRONG, 3);
    tap("btn_qh");
    EXPECT_FALSE(find("btn_page_l"));
    tap("btn_back_ep_oper");
    EXPECT_FALSE(find("Equip_Property_Layer"));

    ShowEquipList();
    tap("box_wujianglist_before");
    tap(cell(0));
    tap("btn_right"); // shows the piece that the server lists last
    EXPECT_EQ(text("img_bg_equip_name"), "惊鸿甲");
    tap("btn_qh");
    tap("btn_page_l");
    tap("btn_qh");
    tap("btn_back_ep_oper");
    EXPECT_EQ(text("img_bg_equip_name"), "断浪盔");
    tap("btn_back");
    EXPECT_EQ(text(cell(0) + "/Label_name"), "断浪盔") << "the strengthened helmet is listed first";
}

TEST_F(Equipment, ASuitHighlightsThePiecesItsWearerHas) {
    Grid worn = wear(1, 3, own(2052)), spare = own(2054);
    wear(1, 1, own(2053)), wear(1, 2, own(2051)), wear(2, 4, own(2054));
    enter();
    auto lit = [&](Grid grid) {
        inspect(grid);
        std::string marks;
        for (int k = 1; k <= 4; ++k)
            marks +=
                shown<engine::Sprite>(fmt::format("Panel_suit_pieces/{}", k))->look() == engine::Look::Grey
                    ? '-'
                    : 'x';
        for (int k = 1; k <= 3; ++k)
            marks += shown(fmt::format("Panel_suit_groups/{}", k))->opacity < 255 ? '-' : 'x';
        tap("btn_back");
        return marks;
    };
    EXPECT_EQ(lit(worn), "xxx-xx-");
    EXPECT_EQ(lit(spare), "-------");
}

TEST_F(Equipment, LockedOrUnaffordableActionsSendNoRequest) {
    lord.main.level = 19, lord.main.vip = 0, lord.main.silver = 0;
    Grid capped = own(armour, 19), dear = own(helm), pearl = own(firePearl, -1), hungry = own(axe);
    own(sabre);
    enter();
    work(capped, "btn_xl");
    EXPECT_TRUE(says("装备洗练将在主将50级时开启"));
    pass(3);
    tap("btn_qh");
    EXPECT_EQ(text("img_lv_bg"), "19/19");
    tap("btn_qh");
    EXPECT_TRUE(says("断浪甲的强化等级目前已达上限哦"));
    pass(3);
    work(dear);
    tap("btn_qh");
    EXPECT_TRUE(says("银币不足哦"));
    pass(3);
    work(pearl);
    EXPECT_EQ(text("label_num_cur"), GetBaseInfo(pearl, 0).at(0).text());
    EXPECT_EQ(text("label_num_next"), GetBaseInfo(pearl, 1).at(0).text());
    tap("btn_qh");
    EXPECT_TRUE(toasted("您的消耗品不足"));
    work(hungry);
    tap("btn_autoAdd");
    tap("btn_qh");
    EXPECT_TRUE(says("银币不足哦"));
    pass(3);
    work(dear);
    EXPECT_TRUE(says("VIP1"));
    tap("btn_auto_qh");
    EXPECT_TRUE(says("主将达到20级或VIP达到1级"));
    server_mainDB.update([](MainDataRecord& main) { main.VIP_Limite = -1; });
    EXPECT_FALSE(says("VIP1"));
    EXPECT_TRUE(sent(Packet_StrengthenEquip).empty() && sent(Packet_LingBaoStrengthen).empty() &&
                sent(Packet_StrengthenTreasure).empty());
}

TEST_F(Equipment, AutomaticStrengtheningIsReplayedStepByStep) {
    lord.main.level = 24;
    Grid grid = own(armour, 12);
    enter();
    work(grid);
    tapQuickly("btn_auto_qh", 2);
    EXPECT_FALSE(says("强化等级目前已达上限哦")) << "this is said at the end, not to a double tap";
    EXPECT_EQ(record(grid).Updatlevel, 24);
    std::vector<int> levels{12};
    for (int frames = 0; levels.back() < 24 && frames < 200; ++frames, pass(.1)) {
        int level = std::stoi(text("label_lv_cur"));
        EXPECT_EQ(text("img_lv_bg"), fmt::format("{}/24", level));
        EXPECT_EQ(find("Panel_cover") != nullptr, level >= 20) << level;
        if (level != levels.back()) levels.push_back(level);
    }
    EXPECT_EQ(levels.back(), 24);
    for (std::size_t i = 1; i < levels.size(); ++i) EXPECT_LE(levels[i] - levels[i - 1], 2);
    EXPECT_TRUE(says("强化等级目前已达上限哦"));
    pass(3);
    EXPECT_EQ(text("label_unlocked"), GetUnlockDesByGridLv(grid, 20));
    // A double tap closes only the cover, not the screen.
    for (int taps = 0; taps < 2; ++taps) stage.tap(*shown("btn_back_ep_oper")), pass(.15);
    pass(.4);
    EXPECT_TRUE(!find("Panel_cover") && find("btn_back_ep_oper"));
}

TEST_F(Equipment, EachOfSeveralQuickTapsStrengthens) {
    lord.main.level = 17;
    Grid grid = own(armour, 12);
    enter();
    inspect(grid);
    tapQuickly("btn_qh"); // opens a page, where the button that strengthens is at the same place
    EXPECT_EQ(sent(Packet_StrengthenEquip).size(), 0u);
    tapQuickly("btn_qh");
    EXPECT_EQ(sent(Packet_StrengthenEquip).size(), 4u);
    tapQuickly("btn_qh");
    EXPECT_EQ(sent(Packet_StrengthenEquip).size(), 5u);
    EXPECT_TRUE(toasts().empty()) << "taps beyond the cap show no refusal";
}

TEST_F(Equipment, TurningThePageStopsTheStrengtheningReplay) {
    own(goodArmour), own(helm);
    enter();
    ShowEquipList();
    tap("box_wujianglist_before");
    tap(cell(0));
    tap("btn_qh");
    tap("btn_auto_qh");
    tap("btn_page_r");
    pass(3);
    EXPECT_EQ(text("img_lv_bg"), "0/60");
    EXPECT_EQ(shown("Equip_Strength")->find<engine::Figure>(""), nullptr);
}

TEST_F(Equipment, PiecesAtTheLastLevelOrStarOfferNoUpgrade) {
    lord.main.level = 100;
    lord.addItem(ItemId(220), 500);
    Grid suit = own(2052, 99), treasure = own(axe, 1, 9), raw = own(sabre), pearl = own(firePearl, 99);
    lord.addItem(ItemId(221), 500);
    enter();
    work(suit);
    tap("btn_qh");
    EXPECT_EQ(text("label_info"), "这件装备已达顶级了哦");
    EXPECT_FALSE(find("btn_qh") || find("Panel_xh") || find("Panel_cover"));
    work(pearl);
    tap("btn_qh");
    EXPECT_EQ(text("label_info"), "这件灵宝已达顶级了哦");
    work(raw, "btn_xl");
    tap("btn_qh");
    EXPECT_TRUE(toasted("还没有强化过"));
    work(treasure, "btn_xl");
    tap("btn_qh");
    EXPECT_EQ(record(treasure).xilianTimes, 10);
    EXPECT_EQ(text("label_info"), "这件宝物已达顶级了哦");
    tap("box_qh_epoperate");
    EXPECT_TRUE(find("btn_autoAdd") && find("img_fight_bg"));
}

TEST_F(Equipment, TheChosenPiecesAreFedToATreasure) {
    Grid fed = own(axe);
    for (int i = 0; i < 6; ++i) own(sabre);
    enter();
    work(fed);
    tap("btn_qh");
    EXPECT_TRUE(toasted("请选择强化消耗"));
    EXPECT_FALSE(find("img_r")) << "without food the next level is not reached";

    tap("btn_add_1");
    for (int place = 0; place < 6; ++place) tap(cell(place));
    EXPECT_FALSE(find(cell(5) + "/img_picked")) << "only five pieces fit";
    tap(cell(0)), tap(cell(1));
    tap("btn_wujianglist_back");
    EXPECT_EQ(text("label_num_exp"), "60");
    EXPECT_EQ(text("label_silver"), "12");

    refuse(Packet_StrengthenTreasure, 1013);
    tap("btn_qh");
    EXPECT_TRUE(toasted("你吃了已装备的装备"));
    EXPECT_FALSE(find("img_food") || shown("Treasure_Strength")->find<engine::Figure>(""));
    EXPECT_EQ(sent(Packet_StrengthenTreasure).back(),
              fmt::format("[{},{},{},{},-1,-1]", fed.value, fed.value + 3, fed.value + 4, fed.value + 5));

    tap("btn_autoAdd");
    EXPECT_TRUE(find("img_r"));
    pass(3);
    tapQuickly("btn_qh", 2);
    EXPECT_THAT(toasts(), testing::ElementsAre("强化成功")) << "a double tap does not ask for more food";
    EXPECT_EQ(server_equipDB->size(), 2u);
    EXPECT_GT(record(fed).Updatlevel, 0);
    EXPECT_EQ(text("label_lv_cur"), std::to_string(record(fed).Updatlevel));
    EXPECT_EQ(text("pro_bar"), fmt::format("{}/{}", record(fed).exp, GetNeedExpByGirdLv(fed)));
}

TEST_F(Equipment, AutomaticFeedingStopsAtTheLevelCap) {
    lord.main.level = 3;
    Grid near = own(axe, 2), far = own(axe, 1), first = own(iron);
    for (int i = 0; i < 5; ++i) own(spear);
    wear(1, 5, own(iron));
    enter();
    EXPECT_EQ(GetAutoAddTreasureTable(near), Grids{first});
    EXPECT_EQ(GetAutoAddTreasureTable(far).size(), 5u);
    EXPECT_EQ(GetHeapExpByGrid(near), GetHeapExpByGrid(far) + GetNeedExpByGirdLv(far));
}

TEST_F(Equipment, AReforgeStaysPendingUntilKeptOrDropped) {
    Grid grid = own(goodArmour, 10);
    record(grid).attributes[0].Add_Value = 49; // up to 50 are possible
    enter();
    work(grid, "btn_xl");
    EXPECT_FALSE(find("Panel_before_xl/3")) << "never reforged";
    tap("btn_gg"), tap("btn_mid"), tap("box_3");
    EXPECT_TRUE(find("btn_mid/chosen") && !find("btn_normal/chosen"));
    tap("btn_xl");
    EXPECT_EQ(sent(Packet_EquipXiLian), Texts{fmt::format("[{},2,10]", grid.value)});
    auto change = Count(record(grid).attributes[2].Add_Valued);
    ASSERT_GT(change, 0);
    EXPECT_EQ(text("Panel_before_xl/3/label_change"), fmt::format("+{}", change));

    tap("btn_back_ep_oper"), tap("btn_xl");
    EXPECT_EQ(text("Panel_before_xl/3/label_change"), fmt::format("+{}", change));
    tap("btn_change");
    EXPECT_EQ(text("Panel_before_xl/3/pro_bar"), fmt::format("+{}", change));
    EXPECT_EQ(text("Panel_before_xl/1/pro_bar"), "+50");
    EXPECT_EQ(text("btn_xl"), "洗炼");

    tap("btn_xl"), tap("btn_xl");
    EXPECT_TRUE(says("重新洗练10次"));
    tapText("确定");
    tap("btn_xl");
    EXPECT_EQ(sent(Packet_EquipXiLian).size(), 4u) << "the question comes only once a day";
    tapQuickly("btn_xl");
    EXPECT_EQ(sent(Packet_EquipXiLian).size(), 5u) << "the player has to see a result before he discards it";
    tap("btn_cancel");
    EXPECT_EQ(record(grid).attributes[2].Add_Value, change);

    tap("btn_up_xl"), tap("btn_go_qh");
    EXPECT_TRUE(find("btn_auto_qh"));
}

TEST_F(Equipment, ReforgingChecksItsRequirementsAndStoredSettings) {
    lord.main.vip = 0;
    lord.addItem(reforgeStone, 9 - lord.items.GetItemNumberByTempId(reforgeStone));
    Grid raw = own(armour), full = own(helm, 1, 1);
    for (EquipAttribute& line : record(full).attributes) line.Add_Value = 9999;
    record(full).attributes[0].Add_Valued = -5;
    enter();
    clientStore().set("n_xl_type", 3);
    clientStore().set("n_xl_time", 7);
    work(raw, "btn_xl");
    EXPECT_EQ(text("label_xl_type") + text("label_times"), "初级洗炼X1");
    tap("btn_xl");
    EXPECT_TRUE(toasted("主公，没强化过的装备不可以洗练哦！"));
    tap("btn_gg"), tap("box_2"), tap("btn_xl");
    EXPECT_TRUE(toasted("消耗物品不足"));
    tap("box_1");

    work(full, "btn_xl");
    EXPECT_TRUE(find("Panel_before_xl/1/img_limit") && !find("label_change"));
    tap("btn_xl"), tapText("确定");
    EXPECT_TRUE(toasted("洗炼属性已达到最大"));
    tap("btn_gg"), tap("btn_high");
    EXPECT_TRUE(says("VIP达到5级即可使用此功能"));
    EXPECT_EQ(GetPlanType().id, 1);
    EXPECT_TRUE(sent(Packet_EquipXiLian).empty());
}

TEST_F(Equipment, SeveralSalePopupsCloseOneByOne) {
    enter();
    for (Count price : {50, 600})
        CreateStrengthenReturn(life, {{{CoinId(1), 7}}, {}}, price, E_BAGITEM_TYPE_EQUIP);
    pass(.4);
    for (auto price : {"600", "50"}) {
        EXPECT_EQ(text("Label_sell_num"), price);
        tap("btn_confirm");
    }
    EXPECT_FALSE(find("btn_confirm"));
}

} // namespace equipment
