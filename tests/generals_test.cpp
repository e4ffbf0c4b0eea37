// The generals: their rules without UI, and their list, pages and popups in the running game.
#include "engine/figure.h"
#include "engine/widget.h"
#include "game/Common/colors.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Main/Wujiang/GeneralListLogic.h"
#include "game/Main/Wujiang/GeneralLvUpData.h"
#include "game/Main/Wujiang/GeneralRelationLogic.h"
#include "game/Main/Wujiang/doors.h"
#include "game/Network/PacketCmd.h"
#include "game/Network/packet/general.h"
#include "game/Network/packet/item.h"
#include "server/world/army.h"
#include "server/world/jobs.h"
#include "tests/game.h"

namespace generals {

using Texts = std::vector<std::string>;

TEST(GeneralRules, LevellingUpIsLimitedByTopLevelExperienceAndLordLevel) {
    const struct {
        int level, levels, lord;
        Count pool;
        Obstacle obstacle;
    } cases[] = {
        {100, 1, 100, 0, Obstacle::Top},
        {1, 1, 2, 25, Obstacle::None},
        {1, 1, 1, 24, Obstacle::Cost},
        {29, 1, 30, 99999, Obstacle::None},
        {26, 5, 30, 99999, Obstacle::Level},
        {98, 5, 100, GetNeedExp(98) + 9945 + 30000, Obstacle::None},
        {98, 5, 100, GetNeedExp(98) + 9945 + 29999, Obstacle::Cost},
    };
    for (auto one : cases) {
        MainDataRecord lord;
        lord.level = one.lord;
        lord.GeneralExpPool = one.pool;
        EXPECT_EQ(CheckNeed(one.level, one.levels, lord), one.obstacle) << one.level << " " << one.pool;
    }
    EXPECT_EQ(GetAddAttrValue(5, 1), (AttrGains{150, 30, 15, 15}));
}

TEST(GeneralRules, TheTalentChartIsScaledToTheBestTalent) {
    Talents talents = readTalents("生命A,运气S,物防E,物防5S,暴击?");
    EXPECT_EQ(talents, (Talents{0, 0, 30, 0, 15, 0, 0, 0}));
    auto chart = talentChart(talents, 80);
    EXPECT_TRUE(chart[int(TalentIdx::wufang)] == engine::Vec(0, 80));
    EXPECT_TRUE(chart[int(TalentIdx::hp)] == engine::Vec(-40, 0));
    for (engine::Vec corner : talentChart(readTalents(""), 80)) EXPECT_TRUE(corner == engine::Vec());
}

/// The veteran has the generals 6001 to 6011 at level 40. The first four are in his formation.
struct GeneralScreens : Game {
    Player& lord = server.lord("liubei1");

    GeneralRecord& general(int id) {
        return *lord.generals.find(lord.generals.GetGridByTempId(GeneralId(id)));
    }
    void dropSouls() {
        std::erase_if(lord.items, [](const ItemRecord& one) { return one.ItemID.value / 10000 == 3; });
    }
    void open(int id) {
        enter();
        ShowGeneralOpt(general(id).Grid);
        pass(.4);
    }
    void openList() {
        enter();
        tap("Button_Wujiang");
    }
    /// Taps a widget and returns the toast that appears.
    std::string toastAfter(std::string_view path) {
        pass(2.5);
        tap(path);
        return toasts().empty() ? "" : toasts().back();
    }
    void pushLord() {
        lord.pushChanges();
        pass(.1);
    }
};

TEST_F(GeneralScreens, SummonableGeneralsAreListedFirstAndMissingOnesLast) {
    dropSouls();
    lord.addItem(ItemId(36014), 999);
    lord.addItem(ItemId(36020), 2);
    lord.addItem(ItemId(36021), 3);
    general(6008).Lv = 41;
    general(6009).Star = 1;
    general(6010).danyaoLv = 1;
    general(6004).Lv = 1;
    enter();
    std::vector<std::int64_t> order;
    for (const GeneralListEntry& one : MakeGeneraListByRule({})) order.push_back(one.GeneralId.value);
    order.resize(16);
    EXPECT_EQ(order, (std::vector<std::int64_t>{6014, 80011, 6002, 6003, 6001, 6004, 6008, 6009, 6010, 6006,
                                                6005, 6007, 6011, 0, 6021, 6020}));
}

TEST_F(GeneralScreens, ACaptionSeparatesOwnedFromMissingGuardians) {
    lord.addItem(ItemId(37003), 11);
    openList();
    tap("box_wujianglist_hufa");
    lord.addItem(ItemId(37003), 1);
    pushLord();
    for (int owned : {1, 2}) {
        EXPECT_EQ(bool(find("listview_wujianglist/0/img_item1_wj")), owned == 2);
        EXPECT_EQ(texts("listview_wujianglist/1"), Texts{"以下护法尚未召唤"});
        EXPECT_EQ(text("listview_wujianglist/2/img_item0_wj/ProgressBar_Collection"), "12/50");
        tapWithoutEffect("listview_wujianglist/2/img_item0_wj");
        lord.addGeneral(GeneralId(7002));
        pushLord();
    }
    tap("listview_wujianglist/0/img_item0_wj");
    EXPECT_FALSE(find("box_py"));
    EXPECT_TRUE(says("列  传（神荼）"));
    tap("btn_back");
    EXPECT_TRUE(says("以下护法尚未召唤")) << "the filter is still set";
}

TEST_F(GeneralScreens, OnlyASuccessfulSummonPlaysItsAnimation) {
    dropSouls();
    lord.addItem(ItemId(36014), 20);
    lord.main.silver = 4999;
    openList();
    tap("img_item0_wj");
    tap("Button_Confrim");
    EXPECT_TRUE(says("银币不足"));
    lord.main.silver = 5000;
    pushLord();
    EXPECT_EQ(shown<engine::Label>("Label_Silver")->style().colour, kit::green);
    refuse(Packet_UseItem, 1013);
    tap("Button_Confrim");
    EXPECT_FALSE(find("HeroArmatureLayer"));

    tap("Button_Confrim");
    EXPECT_FALSE(find("Button_Confrim") || find("Button_OK"));
    waitFor("Button_OK");
    tap("Button_OK");
    EXPECT_TRUE(lord.generals.GetIsHaveWJ(GeneralId(6014)));
    EXPECT_EQ(text("img_item0_wj/label_name"), "liubei1");
}

TEST_F(GeneralScreens, BrowsingStaysWithinItsList) {
    Grid copy = lord.addGeneral(GeneralId(6011));
    open(6002);
    BrowseList rear(copy, GeneralPos::Behind, false);
    rear.SetCurGeneralIdx(-1);
    EXPECT_EQ(rear.GetCurGeneralGrid(), general(6002).Grid);
    BrowseList unknown(Grid(9999), GeneralPos::All, false);
    EXPECT_EQ(unknown.GetCurGeneralGrid(), lordsGrid);
    EXPECT_FALSE(unknown.hasStep(1));
}

TEST_F(GeneralScreens, EveryPageFollowsTheBrowsedGeneral) {
    open(6002);
    EXPECT_FALSE(find("Button_Left"));
    tap("box_attr");
    EXPECT_TRUE(says("技  能（法术）"));
    tap("box_yf");
    tap("Button_Right");
    EXPECT_TRUE(says("青龙偃月"));
    tap("box_attr");
    EXPECT_TRUE(says("列  传（关羽）") && says("技  能（物理）"));
    EXPECT_EQ(text("lbTongShuai/Label_Value"), std::to_string(general(6003).TiLi));
}

TEST_F(GeneralScreens, TappingTheFigurePlaysItsMovementsInTurn) {
    open(6003);
    auto* figure = shown<engine::Figure>("place_figure/10");
    for (const char* movement : {"attack", "skill", "manualskill", "cheers", "run", "attack"}) {
        tap(shown("Panel_Armature")->toStage({}));
        EXPECT_EQ(figure->movement(), movement);
        waitUntil([&] { return figure->movement() == "stand"; });
    }
}

TEST_F(GeneralScreens, RelationsActivateWithTheirMembersAndBecomePermanent) {
    Grid spear = lord.addEquip(EquipId(3231)), liubei = lord.addGeneral(GeneralId(6013));
    lord.matrix[2].equipgrid[4] = spear;
    open(6001);
    tap("box_yf");
    EXPECT_EQ(text("ListView_Relation/0/lbState"), "未激活") << "another general wears his spear";
    EXPECT_EQ(text("ListView_Relation/1/Label_Desc"), "与刘备，关羽同时上场，生命+10%");
    EXPECT_EQ(shown<engine::Sprite>("ListView_Relation/1/Image_Item_1")->look(), engine::Look::Grey);
    EXPECT_EQ(shown<engine::Sprite>("ListView_Relation/1/Image_Item_2")->look(), engine::Look::Normal);

    Count life = general(6001).Init_Lift;
    Grid before = std::exchange(lord.matrix[4].generalgrid, liubei);
    server_matrixDB.fill(lord.matrix);
    solidifyRelations(lord);
    pushLord();
    EXPECT_EQ(text("ListView_Relation/1/lbState"), "已激活 固化进度：1000/9999");
    EXPECT_NEAR(general(6001).Init_Lift, life * 1.1, 1);

    for (Grid present : {Grid(), general(6001).Grid}) {
        lord.matrix[1].generalgrid = present;
        server_matrixDB.fill(lord.matrix);
        EXPECT_EQ(text("ListView_Relation/1/lbState") == "未激活", !present) << "he must be there himself";
    }
    for (int battle = 1; battle < 10; ++battle) solidifyRelations(lord);
    lord.matrix[4].generalgrid = before;
    server_matrixDB.fill(lord.matrix);
    pushLord();
    EXPECT_EQ(text("ListView_Relation/1/lbState"), "已固化");
    EXPECT_TRUE(find("Panel_Marks/img_1") && !find("Panel_Marks/img_2"));
}

TEST_F(GeneralScreens, LevelUpsSpendExperienceFromThePool) {
    general(6001).Lv = 54;
    lord.main.GeneralExpPool = 999'999;
    open(6001);
    EXPECT_EQ(shown<engine::LoadingBar>("ProgressBar_80")->percent, 100);
    EXPECT_EQ(text("Label_NeedExp"), ":" + std::to_string(GetNeedExp(54)));
    tapQuickly("Button_Lv5", 2);
    EXPECT_TRUE(says("生命 +50") && says("Lv.59"));
    EXPECT_TRUE(toasts().empty()) << "one tap too many shows no refusal";
    EXPECT_EQ(lord.main.GeneralExpPool, 999'999 - CalcNeedExpByIncLv(54, 4));
    EXPECT_EQ(toastAfter("Button_Lv5"), "武将等级不能超过主将等级，请提高主将等级");
    refuse(Packet_GeneralUpLevel, 1013);
    EXPECT_EQ(toastAfter("Button_Lv"), "升级失败，请重试");
    lord.main.GeneralExpPool = 0;
    pushLord();
    EXPECT_EQ(toastAfter("Button_Lv5"), "当前经验池不够");
    general(6001).Lv = 120;
    pushLord();
    EXPECT_TRUE(says("Lv.100") && !find("Image_21"));
}

TEST_F(GeneralScreens, ALockedTabShowsItsLevelAndStaysClosed) {
    lord.main.level = 12;
    lord.main.vip = 0;
    open(6001);
    tap("box_danyao");
    EXPECT_TRUE(says("武将丹药将在主将30级时开启"));
    EXPECT_TRUE(shown<engine::CheckBox>("box_update")->selected() && find("Button_Lv"));
    EXPECT_FALSE(shown<engine::CheckBox>("box_danyao")->selected());
}

TEST_F(GeneralScreens, TheGoldenPillCanAdvanceAfterNinePills) {
    general(6001).Lv = 16;
    general(6001).danyaoindex = 8;
    general(6002).Lv = 1;
    open(6002);
    tap("box_danyao");
    tap("Image_DanYao_9");
    EXPECT_EQ(toastAfter("Button_LianDan"), "前置丹药未激活！");
    tap("Button_Close");
    tap("Button_Left");
    tap("Button_JinJie");
    EXPECT_TRUE(says("稍安勿躁"));
    tapText("确定");
    hold("Image_DanYao_1");
    EXPECT_EQ(text("Label_Tip"), "生命+40");
    release();
    EXPECT_FALSE(find("ImgTip"));

    tap("Image_DanYao_9");
    EXPECT_EQ(toastAfter("Button_LianDan"), "{张飞}的等级不够啊！");
    general(6001).Lv = 17;
    pushLord();
    EXPECT_EQ(text("Label_State"), "可激活");
    lord.addItem(ItemId(309), -3);
    pushLord();
    EXPECT_EQ(toastAfter("Button_LianDan"), "咱们的物资不够啊！");
    lord.addItem(ItemId(309), 1);
    pushLord();
    EXPECT_EQ(text("Label_State"), "可激活");
    tap("Button_LianDan");
    EXPECT_EQ(text("Label_num_dy_1"), "(120)");
    tapQuickly("Button_JinJie", 2);
    EXPECT_TRUE(says("生命+ 150") && !says("稍安勿躁"));
    EXPECT_EQ(text("lbDanYaoLv"), "金丹壹转");
    EXPECT_EQ(text("Label_num_dy_1"), "(0)");
    EXPECT_EQ(sent(Packet_DanYao).size(), 2u);

    general(6001).danyaoLv = 10;
    pushLord();
    EXPECT_TRUE(says("鸿蒙待诏") && !find("Button_JinJie"));
}

TEST_F(GeneralScreens, NoUpgradeIsOfferedAfterTheLastDestinyStar) {
    general(6002).Star = 4;
    general(6002).Lv = 50;
    open(6002);
    tap("box_tm");
    tapQuickly("Button_Fate", 2);
    EXPECT_TRUE(find("Image_Star_5") && toasts().empty()) << "one tap too many shows no refusal";
    lord.main.XingHun = 0;
    pushLord();
    EXPECT_EQ(toastAfter("Button_Fate"), "诸葛亮的等级不够啊！");
    general(6002).Lv = 60;
    pushLord();
    EXPECT_EQ(toastAfter("Button_Fate"), "{星魂}不足!");
    lord.main.XingHun = 99999;
    pushLord();
    tap("Button_Fate");
    EXPECT_TRUE(find("Image_Top") && find("Image_Star_6") && find("Image_star_6"));
    EXPECT_FALSE(find("Button_Fate") || find("Image_Items"));
    tap("Button_Right");
    EXPECT_TRUE(find("Button_Fate") && !find("Image_Star_1") && !find("Image_Top"));
}

TEST_F(GeneralScreens, AJobMustBeActivatedBeforeUse) {
    open(80011);
    EXPECT_EQ(text("box_update"), "职    业");
    EXPECT_FALSE(find("Button_StartUp") || find("Button_Right"));
    tap("ListView_Job/1");
    EXPECT_EQ(toastAfter("Button_StartUp"), "主公,您需要先激活这个职业才能启用哦");
    refuse(Packet_MainStay_JiHuo, 1016);
    EXPECT_EQ(toastAfter("Button_Activite"), "激活失败，请重试");
    tap("Button_Activite");
    waitFor("Label_Close");
    tap("HeroArmatureLayer/Panel_Armature");
    EXPECT_EQ(text("Label_NeedLv"), "等级40可激活");
    tap("Button_StartUp");
    waitFor("Button_OK");
    EXPECT_TRUE(says("启用成功！"));
    tap("Button_OK");
    EXPECT_EQ(server_generalDB->GetTempIdByGrid(lordsGrid), GeneralId(80021));

    tap("ListView_Job/0");
    tap("box_attr");
    tap("box_py");
    EXPECT_EQ(text("Label_Title"), "谋士") << "the page opens on the job in use";
}

TEST_F(GeneralScreens, AdvancingInAJobRaisesTheSpecialityLimit) {
    jobsOf(lord).front().Info01.ZhuanJingAttributeLV = 38;
    lord.addItem(ItemId(242), 100);
    open(80011);
    Count power = lord.main.power;
    EXPECT_EQ(toastAfter("Image_Item_1/Button_LvUp"), "升级成功!");
    EXPECT_GT(server_mainDB->power, power);
    EXPECT_TRUE(find("Image_Item_1/Image_End"));

    for (auto [leaving, reached] : {std::pair("shengji_zs", "猛将"), {"shengji_mj", "霸者"}}) {
        tap("Button_Upgrade");
        EXPECT_EQ(shown<engine::Figure>("place_form/10")->movement(), leaving);
        waitFor("Label_Close");
        tap("HeroArmatureLayer/Panel_Armature");
        EXPECT_EQ(text("ListView_Job/0/Label_JobName"), reached);
        if (!find("Button_Upgrade")) break;
        EXPECT_EQ(toastAfter("Button_Upgrade"), "主将等级过低!");
        lord.main.level = 70;
        waitFor("Button_return");
        pass(.3);
        tap("Button_return");
    }
    EXPECT_EQ(text("Label_NeedLv"), "已达顶级");
    lord.main.XingHun = std::stoi(text("Image_Item_1/lbXingHunNum"));
    pushLord();
    pass(3);
    tapQuickly("Image_Item_1/Button_LvUp", 2);
    EXPECT_THAT(toasts(), testing::ElementsAre("升级成功!")) << "one tap too many shows no refusal";
    EXPECT_EQ(toastAfter("Image_Item_1/Button_LvUp"), "星魂不足！");

    g_MainZhuanJingTable.fill({});
    EXPECT_EQ(text("Image_Item_1/lbLevel"), "Lv.0");
}

TEST_F(GeneralScreens, ANewLevelReplacesTheOpenLevelUpPopup) {
    lord.main.level = 1;
    enter();
    auto rise = [&](int level) {
        lord.pushBody(MS_C_UPDATE_BASE, {1, engine::Json::List{engine::Json(engine::Json::List{3, level})}});
        pass(4);
    };
    rise(2);
    EXPECT_FALSE(find("HeroUpGrade"));
    rise(9);
    EXPECT_FALSE(find("Panel_open"));
    rise(10);
    EXPECT_TRUE(says("等级：LV9") && says("体力上限：100") && !says("等级：LV8"));
    EXPECT_EQ(text("Label_tiliNum"), "110");
    EXPECT_EQ(text("Panel_open/Label_name"), "比武对战");
    tap("Button_return");
    rise(10);
    EXPECT_FALSE(find("HeroUpGrade"));
    rise(500);
    EXPECT_EQ(text("Label_levelNum"), "500");
    EXPECT_FALSE(find("Panel_tili") || find("Panel_close"));
}

} // namespace generals
