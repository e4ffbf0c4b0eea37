// The retired screens: they open from the developer's menu and can be used, and closing one shows the menu
// again.
#include <fstream>

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "engine/files.h"
#include "game/Main/MainBtnLayer.h"
#include "game/Network/packet/account.h"
#include "game/Retired/CommonFun.h"
#include "game/Retired/dumps.h"
#include "game/Retired/numbered.h"
#include "game/Retired/screens.h"
#include "game/Retired/unused/legion.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/corps.h"
#include "tests/battles.h"
#include "tests/folder.h"
#include "tests/testscenes.h"

namespace retired {

using engine::Json;
using testing::ElementsAre;

struct Retired : Game {
    void open(std::string_view entry) {
        openTestMenuAsLord(*this);
        tapText(entry);
    }
    void leaveBy(std::string_view button) {
        tap(button);
        EXPECT_TRUE(find("ListView_entries"));
    }
};

TEST_F(Retired, LoginPanelsOpenAndClose) {
    open("InputUserLayer");
    type("Image_user", "guanyu");
    leaveBy("Button_login");
    EXPECT_THAT(toasts(), ElementsAre("账号：guanyu"));
    tapText("RegisterLogin");
    leaveBy("btn_register_close");
    tapText("AutoUpdateLayer");
    tap("Button_Confrim");
    EXPECT_TRUE(find("Image_Progress"));
    pass(1);
    tapText("LoadingLayer");
    EXPECT_TRUE(find("bar_progress"));
    waitFor("ListView_entries", 600);
}

TEST_F(Retired, OverlaysOpenAndClose) {
    open("Overlays");
    tapText("AniSkipLayer");
    tap("Button_Skip");
    tapText("CoinInfoBar");
    EXPECT_FALSE(find("img_icon_bg1"));
    EXPECT_EQ(text("label_amount4"), "160/160");
    tapText("Ok_Cancel");
    tap("Button_Cancel");
    EXPECT_THAT(toasts(), ElementsAre());
    tapText("Ok_Cancel");
    tap("Button_Ok");
    EXPECT_THAT(toasts(), ElementsAre("遵命"));
    tapText("ItemInfoLayer");
    EXPECT_EQ(text("label_number_pop"), fmt::format("持有： {}", server_itemDB->front().Count));
    tap("btn_closed_pop");
    tapText("showErrorTip");
    EXPECT_NE(text("Label_row2"), "");
    pass(3.5);
    EXPECT_FALSE(find("Label_row2"));
    tapText("NoticeTipLayer");
    EXPECT_TRUE(says("分久必合"));
    pass(4.2);
    EXPECT_FALSE(says("分久必合"));
}

TEST_F(Retired, OnlyTheRecommendedKingdomIsShownAtALowerPrice) {
    open("UserDesertCountry");
    EXPECT_FALSE(find("Label_red")) << "no kingdom is recommended";
    std::string full = text("Label_green");
    leaveBy("UserDesertCountry/btn_back");

    session.store.set("country", 3);
    tapText("UserDesertCountry");
    EXPECT_EQ(text("Label_red"), full);
    EXPECT_EQ(std::stod(text("Label_green")), std::stod(full) / 2);
    tap("img_1"); // the order Wei, Wu, Shu becomes Shu, Wei, Wu
    EXPECT_EQ(text("Label_green"), full);
    EXPECT_TRUE(find("Row_3/img_recommend"));
    tap("btn_dCountry");
    EXPECT_THAT(sent(Packet_TreasonCountry), ElementsAre("[1]"));
}

TEST_F(Retired, TheGuideMaskPassesTouchesOnlyThroughItsHole) {
    open("Overlays");
    tapText("GuideManager");
    tap(engine::Vec{38, 608}); // the back button
    EXPECT_FALSE(find("ListView_entries"));
    auto* ring = shown<MainBtnLayer>("500");
    ASSERT_TRUE(ring->GetRootBtnState());
    expectFault("cur_btn"); // the buttons of the later steps no longer exist
    tap(shown("Button_Change")->toStage({37, 0}));
    EXPECT_FALSE(ring->GetRootBtnState()) << "a tap at the button's edge counts";
    for (int step : {2, 3}) tap(engine::Vec{570, 100 * float(step)});
    EXPECT_FALSE(openScreen(layerGuide_Tag));
}

TEST_F(Retired, TheTavernOffersFreeAndTenfoldDraws) {
    open("GrogShopLayer");
    tapWithoutEffect("btn_lj_gs");
    pass(2);
    EXPECT_EQ(text("label_free_lj_gs"), "免费抽取一次");
    tap("btn_lj_gs");
    tap("btn_ten_bc");
    EXPECT_EQ(std::ranges::count(texts("img_bg_getcard"), "吕小布布"), 10);
    tap("btn_back_getcard");
    EXPECT_EQ(text("label_free_lj_gs"), "后免费");
    pass(11);
    EXPECT_EQ(text("label_free_lj_gs"), "免费抽取一次");
    leaveBy("btn_back_gs");
}

TEST_F(Retired, TheArenaMarksThePlayersRankBracket) {
    open("ArenaManagerLayer");
    tap("CheckBox_Reward");
    EXPECT_THAT(texts("ListView_Info/2"), ElementsAre("11-50", "80", "您当前的排名"));
    leaveBy("Button_Return");
    tapText("CompetitionImageSelect");
    tap("ScrollView_choose/0/cell_2");
    EXPECT_TRUE(find("ScrollView_choose/0/cell_2/chosen"));
    leaveBy("btn_close_choose");
}

TEST_F(Retired, TheMissionBoardOpensItsPages) {
    open("MissionLayer");
    tap("Image_CountryMission_2");
    tap("Image_Click");
    tap("Image_CountryMission_3");
    EXPECT_EQ(text("Label_title"), "试 炼 任 务");
    tap("Button_Return");
    leaveBy("Button_Return");
}

TEST_F(Retired, LegionSettingsReachTheServer) {
    open("CorpsInfoSetLayer");
    int level = server_CorpsGetInfoDB->needLevel;
    tap("Button_LevelAdd");
    EXPECT_EQ(text("Label_NeedLevel"), std::to_string(level + 10));

    legion::ChangeIcon(ImageId(207));
    ShowChangedIconInfoLayer(life);
    pass(.4);
    tap("ScrollView_iconItem/0/icon_1");
    EXPECT_FALSE(find("ScrollView_iconItem"));
    EXPECT_EQ(shown<engine::Sprite>("Image_CorpsIcon")->picture(), stage.pictures.find("standard/7"))
        << "the stored icon, not the one that was tapped";
    leaveBy("Button_Return");
    tapText("CorpsChangedName");
    type("TextField_name", "虎豹骑");
    tap("Button_certain");
    EXPECT_EQ(server_CorpsGetInfoDB->name, "虎豹骑");
}

TEST_F(Retired, ALegionCanChooseItsKingdomOnMondays) {
    open("CorpsCampAlterLayer");
    tap("Image_wuqi");
    tap("Button_ChooseCamp");
    EXPECT_EQ(server_CorpsGetInfoDB->country, 3);
    EXPECT_TRUE(says("军团已宣誓效忠吴国"));
}

TEST_F(Retired, ALeaderCanDisbandTheLegionFromTheMemberList) {
    open("CorpsMemberManage");
    tap("CheckBox_TotallContribute");
    EXPECT_EQ(
        text("ListView_MemInfo/0/Label_data"),
        std::to_string(
            std::ranges::max(*server_CorpsMember, {}, &CorpsMemberRecord::totalContibute).totalContibute));
    EXPECT_FALSE(find("Button_leave"));
    tap("Button_InvMember");
    leaveBy("Button_certain");
    EXPECT_FALSE(server_mainDB->nCorps);
}

TEST_F(Retired, LegionLogShopsCampAndTechnologyWork) {
    open("CorpsDynamicLayer");
    EXPECT_TRUE(says("捐献了军团贡献"));
    leaveBy("Button_return");

    tapText("CorpsCoceralLayer");
    tap("Image_ShopItem1");
    tap("Image_bg/Button_return");
    leaveBy("Button_return");

    tapText("CorpsMercenaryLayer");
    tap("Button_refresh");
    EXPECT_EQ(text("Label_108"), "8/9");
    leaveBy("Button_return");

    tapText("CorpsShopLayer");
    int stock = std::stoi(text("ListView_Items/0/Image_ShopItem_1/LabelNum"));
    tap("ListView_Items/0/Image_ShopItem_1");
    tap("Button_OK");
    EXPECT_EQ(text("ListView_Items/0/Image_ShopItem_1/LabelNum"), std::to_string(stock - 1));
    leaveBy("Button_Return");

    tapText("CorpsTeachNology");
    expectFault("注资");
    tap("Button_btn");
    EXPECT_EQ(text("Button_btn"), "研发");
    leaveBy("Button_return");
}

struct RetiredStory : Retired, testing::WithParamInterface<const char*> {};
TEST_P(RetiredStory, PlaysToItsEndAndReturnsToTheMenu) {
    open("SceneScripts");
    tapText(GetParam());
    awaitField(*this);
    for (int second = 0; second < 400 && !says("SceneScripts"); ++second) {
        tap(engine::Vec{570, 400}); // taps advance the dialogues
        pass(.6);
    }
    EXPECT_TRUE(says("SceneScripts"));
}
INSTANTIATE_TEST_SUITE_P(Retired, RetiredStory,
                         testing::Values("scene_100", "scene_101", "scene_1_1", "scene_1_2", "scene_1_3",
                                         "scene_long_talk"),
                         [](auto& one) { return one.param; });

TEST_F(Retired, DisSortMovesGeneralsToTheLastPositionsByRange) {
    enter();
    Grid near = server_generalDB->front().Grid, far = near;
    auto reach = [](Grid grid) {
        return table("general").getDataById(server_generalDB->GetTempIdByGrid(grid)).number("dis");
    };
    for (auto& general : *server_generalDB) {
        if (reach(general.Grid) < reach(near)) near = general.Grid;
        if (reach(general.Grid) > reach(far)) far = general.Grid;
    }
    std::vector<MatrixSlot> formation;
    for (Grid general : {near, Grid(), far, locked, Grid(), Grid(99)})
        formation.push_back({Position(std::ssize(formation) + 1), general, {}});
    std::vector<Grid> byPosition(6);
    for (const MatrixSlot& slot : DisSort(formation))
        byPosition.at(std::size_t(slot.Grid.value - 1)) = slot.generalgrid;
    EXPECT_THAT(byPosition, ElementsAre(locked, Grid(), Grid(), far, near, Grid(99)));
}

TEST(RetiredDumps, StayInTheirFolderAndOmitSecrets) {
    Folder home;
    Json lord = *Json::parse(R"({"level":60,"login":{"Token":"t","ok":true},"password":"p"})");
    ASSERT_TRUE(Fileprint("../lord", lord, home.path));
    EXPECT_EQ(engine::bytesOf(home.path / "Log/lord"), "\"level\":60,\n\"login\"{\"ok\":true,}\n");
    ASSERT_TRUE(FileLog_json("lord", lord, home.path));
    EXPECT_EQ(engine::bytesOf(home.path / "Log/lord"), R"({"level":60,"login":{"ok":true}})");
}

TEST(NumberedTables, SupportCyclesAndRejectInvalidReferences) {
    using namespace numbered;
    Folder home;
    auto file = home.path / "graph";
    Table root{.sequence = {491.0985, "a\"\n"}, .keyed = {{"next", Reference{2}}}};
    Table back{.sequence = {Reference{0}}};
    ASSERT_EQ(save({root, {}, back}, file), "");
    EXPECT_EQ(engine::bytesOf(file),
              "return {\n-- Table: {1}\n{\n   491.0985,\n   \"a\\\"\\n\",\n   [\"next\"]={2},\n},\n"
              "-- Table: {2}\n{\n   {1},\n},\n}");
    root.keyed[0].second = Reference{1};
    EXPECT_EQ(load(file), (Graph{root, back}));

    for (auto text :
         {"", "return {}", "return {{{2},},}", "return {{{0},},}", "return {{\"a", "return {{x,},}"}) {
        std::ofstream(file) << text;
        EXPECT_FALSE(load(file)) << text;
    }
    EXPECT_NE(save({back}, home.path / "no/folder"), "");
}

} // namespace retired
