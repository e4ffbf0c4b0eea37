// The formation: its rules, and its screens, tested by taps.
#include "game/Common/finger.h"
#include "game/Common/home.h"
#include "game/Main/Equip/EquipLogic.h"
#include "game/Main/HeroUpgrade/doors.h"
#include "game/Main/Matrix/MatrixLayerLogic.h"
#include "game/Main/Matrix/doors.h"
#include "game/Network/packet/equip.h"
#include "game/Network/packet/matrix.h"
#include "game/Retired/unused/city.h"
#include "tests/game.h"

namespace formation {

using Texts = std::vector<std::string>;

TEST(FormationRules, TheGuardiansSlotsOpenWithHisLevel) {
    for (auto [level, slots] : {std::pair(59, 0), {60, 1}, {64, 1}, {65, 2}, {84, 5}, {85, 6}, {120, 6}})
        EXPECT_EQ(GetHufaCurrentLingBaoNums(level), slots) << level;
}

/// The veteran's formation: himself, 张飞, 诸葛亮, 关羽, 马超 and the guardian 神荼. He and the guardian
/// have level 60, the others level 40.
struct Formation : Game {
    Player& lord = server.lord("liubei1");

    Grid gridOf(int general) { return lord.generals.GetGridByTempId(GeneralId(general)); }
    Grid give(int equip, int level = 0) {
        Grid grid = lord.addEquip(EquipId(equip));
        lord.equips.back().Updatlevel = level;
        return grid;
    }
    void open(Position start = {}) {
        enter();
        ShowMatrix(start);
        pass(.4);
    }
};

TEST_F(Formation, OneTouchEquippingPicksTheBestFreePieces) {
    lord.equips.clear();
    give(1061, 20); // the grade of this piece is above the general's level
    give(1051, 1);
    Grid pendant = give(1051, 7), armour = give(1042), helmet = give(1053);
    lord.matrix[2].equipgrid[2] = give(1052); // better armour, but another general wears it
    lord.matrix[1].equipgrid[2] = give(1012);
    lord.matrix[1].equipgrid[3] = locked;
    // This spear came with the position, although it is above the general's level.
    Grid spear = lord.matrix[1].equipgrid[4] = give(3231);
    give(3201);
    give(1054);
    open();
    Matrix expected = lord.matrix;
    expected[1].equipgrid = {helmet, pendant, armour, locked, spear, Grid()};

    tap("Image_Head_02");
    tap("Image_143_0/Button_139");
    EXPECT_TRUE(lord.matrix == expected);
    EXPECT_EQ(texts("Image_Equip_02"), Texts{"Lv.7"});

    tap("Image_143_0/Button_139");
    tap("Image_Equip_04");
    auto requests = sent(Packet_ChangeMatrix);
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_EQ(requests[0], requests[1]);
    EXPECT_EQ(toasts(), Texts{});
}

TEST_F(Formation, OneTouchGivesTheGuardianOnePieceOfEachKind) {
    lord.generals.find(gridOf(7001))->Lv = 70;
    lord.equips.clear();
    Grid best = give(4041, 9);
    Grid worse = give(4041, 8), second = give(4042, 7), third = give(4043, 6);
    give(4044, 5);
    give(4062, 9); // the grade of this piece is above the guardian's level
    lord.matrix[5].equipgrid = {Grid(), worse, second, locked, locked, locked};
    open();
    tap("Image_Head_06");
    EXPECT_EQ(text("Button_140"), "更换护法");
    EXPECT_FALSE(find("Image_QH"));
    tap("Image_143_0/Button_139");
    EXPECT_EQ(lord.matrix[5].equipgrid, (std::array{third, best, second, locked, locked, locked}));
    tap("Image_Equip_06");
    EXPECT_EQ(toasts(), Texts{"护法等级达到85级开启"});
}

TEST_F(Formation, TheGuardiansLevelAndSlotsFollowTheLord) {
    lord.main.level = 59;
    lord.matrix[5] = {guardianPosition, lord.addGeneral(GeneralId(7004)), {}};
    lord.matrix[5].equipgrid.fill(locked);
    open();
    tap("Image_Head_06");
    EXPECT_EQ(text("Label_Level"), "Lv.59");
    EXPECT_FALSE(find("Button_Equip_add_01"));
    engine::Node* page = findShown(*stage.scene(), "PageView_Hero/#6");
    auto* figure = page->parent()->find<engine::Figure>("");
    EXPECT_LE(figure->toStage({0, figure->area().top()}).y, shown("PageView_Hero")->toStage({0, 420}).y)
        << "the figure is not cut off at the top";

    lord.main.level = 60;
    pass(1.5);
    CloseUpGradeLayer();
    EXPECT_TRUE(find("Button_Equip_add_01") && !find("Button_Equip_add_02"));
    tap("Image_Head_01");
    EXPECT_EQ(text("Label_Level"), "Lv.60") << "the lord's own general follows him, too";
}

TEST_F(Formation, MissingSilverIsReportedEvenIfAnotherPieceIsAtItsCap) {
    lord.main.silver = 0;
    lord.matrix[0].equipgrid = {give(1013), Grid(), give(1012, 60)};
    open();
    expectFault("refused with code 1004");
    tap("Image_QH/Button_139");
    tapText("确定");
    EXPECT_TRUE(says("银币不足"));
}

TEST_F(Formation, AChosenGeneralTakesOverThePositionAndItsEquipment) {
    Grid armour = lord.matrix[2].equipgrid[2] = give(1012);
    open();
    EXPECT_FALSE(find("Button_140")) << "the lord cannot be replaced";
    tap("Image_Head_02");
    tap("Button_140");
    EXPECT_FALSE(says("张飞") || says("liubei1") || says("神荼"));
    tap("CheckBox_after");
    EXPECT_TRUE(says("庞统") && !says("赵云"));
    tap("Image_Head_01");
    EXPECT_EQ(toasts(), Texts{"主将不能下阵"});
    tap("Image_Head_06");
    EXPECT_FALSE(find("img_item0_wj")) << "his only guardian is in the formation";
    EXPECT_TRUE(says("暂无可上阵的武将"));
    tap("Image_Head_03");

    refuse(Packet_ChangeMatrix, 1014);
    tap("img_item0_wj");
    EXPECT_EQ(server_matrixDB->GetGeneralGrid(Position(3)), gridOf(6002));
    tap("img_item1_wj");
    EXPECT_FALSE(find("ListView_Wujiang"));
    EXPECT_EQ(text("Label_Name"), "赵云");
    EXPECT_EQ(lord.matrix[2].generalgrid, gridOf(6006));
    EXPECT_EQ(lord.matrix[2].equipgrid[2], armour);
}

TEST_F(Formation, LockedPositionsOpenAtTheLevelTheyShow) {
    lord.main.level = 8;
    lord.matrix[3].generalgrid = lord.matrix[4].generalgrid = locked;
    open();
    for (auto [head, level] : {std::pair{"Image_Head_04", "9级开启"}, {"Image_Head_05", "14级开启"}}) {
        tap(head);
        EXPECT_EQ(toasts().back(), level);
    }
    EXPECT_FALSE(find("Button_Head_04"));

    lord.main.level = 9;
    pass(1.5);
    CloseUpGradeLayer();
    tap("Image_Head_04");
    tap("Button_return");
    EXPECT_TRUE(says("虚位以待"));
    tap("Image_Equip_01");
    EXPECT_EQ(toasts().back(), "当前位置没有武将");
}

TEST_F(Formation, EachPageShowsAndOpensItsGeneral) {
    lord.matrix[4].generalgrid = gridOf(6008);
    lord.matrix[2].generalgrid = gridOf(6010);
    open(Position(2));
    EXPECT_EQ(text("Label_Name"), "法正") << "the page starts at the first purple general";
    drag("PageView_Hero", {-300, 0});
    pass(.5);
    EXPECT_EQ(text("Label_Name"), "张飞");

    tap(*findShown(*stage.scene(), "PageView_Hero/#2"));
    tap("Button_Lv");
    int browsed = 1;
    while (find("Button_Left")) tap("Button_Left");
    for (; find("Button_Right"); ++browsed) tap("Button_Right");
    EXPECT_EQ(browsed, 4) << "the lord, the guardian and the reserve are left out";
    tap("btn_back");
    EXPECT_EQ(text("Label_Level"), "Lv.41");
}

TEST_F(Formation, OneTouchStrengtheningAsksForConfirmation) {
    lord.matrix[1].equipgrid = {give(1013), give(1011), give(1012), give(1014)};
    open();
    tap("Image_QH/Button_139");
    EXPECT_TRUE(says("还没有穿戴装备"));
    tap("Image_Head_02");
    tap("Image_QH/Button_139");
    tapText("取消");
    EXPECT_TRUE(sent(Packet_OneKeyStrengthen).empty());
    tap("Image_QH/Button_139");
    tapText("确定");
    EXPECT_EQ(sent(Packet_OneKeyStrengthen), Texts{"[2]"});
    for (auto slot : {"Image_Equip_01", "Image_Equip_02", "Image_Equip_03", "Image_Equip_04"})
        EXPECT_EQ(texts(slot), Texts{"Lv.60"}) << slot;

    refuse(Packet_OneKeyStrengthen, 1004);
    tap("Image_QH/Button_139");
    tapText("确定");
    EXPECT_TRUE(says("银币不足"));
}

TEST_F(Formation, EquipmentScreensReturnToTheFormation) {
    lord.equips.clear();
    give(1012, 4);
    Grid better = give(1032, 2);
    enter();
    tap("Button_Fomation");
    tap("Image_Head_02");
    tap("Image_Equip_03");
    tap("img_item1_equip");
    EXPECT_EQ(text("MatrixLayer/Label_Name"), "张飞");
    EXPECT_EQ(texts("Image_Equip_03"), Texts{"Lv.4"});

    tap("Image_Equip_03");
    tap("btn_change");
    refuse(Packet_ChangeMatrix, 1014);
    tap("img_item1_equip");
    EXPECT_FALSE(equipment::CheckBEquipedByGird(better));
    tap("img_item1_equip");
    EXPECT_EQ(texts("Image_Equip_03"), Texts{"Lv.2"});
    EXPECT_EQ(lord.matrix[1].equipgrid[2], better);

    tap("Image_Equip_03");
    tap("btn_qh");
    tap("EquipOperateLayer/btn_qh");
    tap("btn_back_ep_oper");
    int level = lord.equips.get(better).Updatlevel;
    EXPECT_GT(level, 2);
    EXPECT_EQ(texts("Image_Equip_03"), Texts{"Lv." + std::to_string(level)})
        << "the details screen does not reopen";
    tap("Button_retrun");
    EXPECT_FALSE(HomeScene::host()->top());
}

TEST_F(Formation, CoveredScreensShowChangesMadeInTheFormation) {
    lord.equips.clear();
    give(1012, 4);
    enter();
    tap("Button_Item");
    tap("box_equip_bi");
    tap("img_item");
    tap("btn_qh");
    tap("EquipOperateLayer/Button_Change");
    pass(.5);
    tap("Button_Fomation");
    tap("Image_143_0/Button_139");
    tap("Image_QH/Button_139");
    tapText("确定");
    tap("Button_retrun");

    EXPECT_EQ(text("img_lv_bg"), "60/60");
    EXPECT_EQ(text("label_lv_cur"), "60");
    EXPECT_EQ(text("label_word_name"), "liubei1");
    tap("btn_back_ep_oper");
    EXPECT_TRUE(says("Lv.60"));
    tap("btn_back");
    EXPECT_TRUE(find("ItemListLayer/Panel_empty")) << "worn equipment is not in the bag";
}

TEST_F(Formation, TheServerRefusesFormationsThatBreakTheRules) {
    Grid above = give(1061), within = give(1051), pearl = give(4021), better = give(4041);
    lord.generals.find(gridOf(7001))->Lv = 70;
    lord.main.level = 13;
    lord.matrix[4].generalgrid = locked;
    open();
    const std::tuple<const char*, bool, std::function<void(Matrix&)>> changes[] = {
        {"a pendant above its wearer's level", false,
         [&](Matrix& all) { all.SetEquipGrid(above, Position(2), Slot(2)); }},
        {"a pendant within his level", true,
         [&](Matrix& all) { all.SetEquipGrid(within, Position(2), Slot(2)); }},
        {"no lord", false, [&](Matrix& all) { all.SetGeneralGrid(Grid(), Position(1)); }},
        {"a general at a locked position", false,
         [&](Matrix& all) { all.SetGeneralGrid(gridOf(6005), Position(5)); }},
        {"a pearl", true, [&](Matrix& all) { all.SetEquipGrid(pearl, guardianPosition, Slot(1)); }},
        {"a second pearl of its kind", false,
         [&](Matrix& all) { all.SetEquipGrid(better, guardianPosition, Slot(2)); }},
    };
    for (const auto& [name, allowed, change] : changes) {
        Matrix expected = lord.matrix;
        if (allowed) change(expected);
        change(server_matrixDB.edit());
        SendMatrixToServer(life, {});
        pass(.1);
        EXPECT_TRUE(lord.matrix == expected) << name;
        EXPECT_TRUE(*server_matrixDB == expected) << name;
    }
}

TEST_F(Formation, AChangeLostWithTheConnectionIsUndone) {
    Grid before = lord.matrix[1].generalgrid;
    open();
    tap("Image_Head_02");
    tap("Button_140");
    server.hold();
    refuse(Packet_ChangeMatrix, 1014);
    tap("img_item0_wj");
    server.breakConnections();
    server.release();
    pass(10);
    EXPECT_EQ(server_matrixDB->GetGeneralGrid(Position(2)), before);
}

} // namespace formation
