// Two screens of the war that are opened in the legion's town: the prison with its log, and the kingdom's
// level.
#include "game/Network/packet/prison.h"
#include "engine/widget.h"
#include "game/Base/kinds.h"
#include "game/Common/datedlog.h"
#include "game/Main/PrisonCell/PrisonCellLogic.h"
#include "game/Main/PrisonCell/doors.h"
#include "game/Network/packet/account.h"
#include "game/Network/packet/war.h"
#include "game/Rules/things.h"
#include "server/world/goods.h"
#include "server/world/legion.h"
#include "server/world/war.h"
#include "tests/game.h"

namespace prison {

using Texts = std::vector<std::string>;

TEST(PrisonRules, ACellIsClaimableOnceItIsFull) {
    const std::pair<PrisonCellRecord, CellState> cases[] = {
        {{1, false, 99, true}, CellState::Locked},
        {{1, true, 39, false}, CellState::Collecting},
        {{1, true, 40, false}, CellState::Claimable},
        {{1, true, 0, true}, CellState::Claimed}};
    for (auto [record, state] : cases) EXPECT_EQ(stateOf(cellInfo(1), record), state) << record.cur_num;
}

TEST(DatedLog, EntriesAreGroupedByDate) {
    constexpr Count day = 86400;
    std::string order;
    for (auto& lines :
         SortPartByTime({{32 * day, "a"}, {4 * day + 9, "b"}, {day, "c"}, {4 * day, "d"}}, {0, 0})) {
        for (auto& line : lines) order += line.markup;
        order += '/';
    }
    EXPECT_EQ(order, "c/bd/a/") << "the 2nd of February is not the 2nd of January";
}

struct PrisonScreen : Game {
    static constexpr auto firstCell = "ListView_prison/0/Image_item1/Button_btn";

    PrisonScreen() {
        foundLegion(lord(), "桃园义军", ImageId(203));
        enter();
        open();
    }
    Player& lord() { return server.lord("liubei1"); }
    void open() {
        ShowPrison();
        pass(.4);
    }
    void reopen() {
        pass(3);
        tap("Button_return");
        open();
    }
};

TEST_F(PrisonScreen, CellsCanBeUnlockedAndClaimedOncePerDay) {
    tap("ListView_prison/2/Image_item1/Image_lock");
    EXPECT_TRUE(says("牢房科技等级不足"));
    pass(3);
    Count gold = lord().main.gold;
    tap("ListView_prison/0/Image_item1_0/Image_lock");
    tapText("确定");
    EXPECT_EQ(sent(Packet_OpenPrisonGrid), (Texts{"[3]", "[6]"}));
    EXPECT_EQ(lord().main.gold, gold - 100);
    EXPECT_EQ(text("ListView_prison/0/Image_item1_0/Label_12"), "囚犯46/70");
    Legion::of(lord()).researched = E_SCIENCE_TYPE_CORPS_TREE;
    pass(1.5);
    EXPECT_FALSE(find("ListView_prison/1/Image_item1/Image_lock")) << "the legion's level has risen";

    pass(3);
    server.hold();
    tap(firstCell);
    server.release();
    server.hold();
    settle();
    tapWithoutEffect(firstCell); // until the cell is redrawn
    server.release();
    settle();
    EXPECT_TRUE(find("ListView_prison/0/Image_item1/Image_11"));
    tapWithoutEffect(firstCell);
    lord().clock.set(lord().clock.now() + 86400);
    reopen();
    EXPECT_EQ(text("ListView_prison/0/Image_item1/Label_12"), "可领取");
}

TEST_F(PrisonScreen, TheHandItemDoublesCapturesAndNamesAreShownAsPlainText) {
    tapQuickly("Image_hand"); // uses only one
    EXPECT_EQ((Texts{text("Label_handnum"), text("Label_doubleNum"), text("LabelNumHand")}),
              (Texts{"1", "2", "19"}));
    takePrisoner(lord(), "|size|99|甲");
    pass(1.5);
    EXPECT_EQ(text("Label_catchnum"), "48");
    EXPECT_EQ(text("Label_doubleNum"), "1");
    tap("Button_catch");
    EXPECT_TRUE(says("99"));
}

TEST_F(PrisonScreen, APrisonBoxCanBeOpenedOnceIfThereIsRoomInTheBags) {
    auto equipment = lord().equips;
    while (std::ssize(lord().equips) < MAX_BAG_EQUIP_COUNT) lord().addEquip(EquipId(4201));
    lord().pushChanges();
    settle();
    tap("Image_animate");
    EXPECT_TRUE(says("背包已满"));
    lord().equips = equipment;
    lord().pushChanges();
    settle();
    tap("Image_animate");
    waitUntil([&] { return text("Label_boxNum") == "0"; });
    EXPECT_EQ(sent(Packet_GetPrisonBoxReward).size(), 1u);
    EXPECT_FALSE(shown("Image_animate")->touchable);
}

TEST_F(Game, TheLegionsKingdomLevelsUpOnlyWithEnoughExperience) {
    Player& lord = server.lord("liubei1");
    auto& countries = War::of(lord).countries;
    countries[1] = {COUNTRY_TYPE_SHU, 3, 3000};
    countries[2].Level = 10;
    countries[0].Level = 5;
    enter();
    tap("14013");
    server.breakConnectionsAfter(Packet_GetCountryFight); // the screen opens after the reconnect
    tap("14019");
    waitFor("ProgressBar_Exp");
    EXPECT_EQ(text("ProgressBar_Exp/Label_Exp"), "2800/2800");
    EXPECT_EQ(text("Label_EnemyName_1") + text("Label_EnemyName_2"), "吴国LV.10魏国LV.5");
    EXPECT_EQ(text("ProgressBar_Exp_1/Label_Exp"), "已达上限");
    EXPECT_EQ(shown<engine::LoadingBar>("ProgressBar_Exp_1")->percent, 100);
    server.hold();
    tapQuickly("Button_LevelUp"); // orders only one level
    server.release();
    server.hold();
    settle();
    pass(1);
    tap("Button_LevelUp"); // the new level has not arrived yet
    server.release();
    settle();
    tapQuickly("Button_LevelUp", 2);
    EXPECT_FALSE(says("经验不足")) << "impatient taps go on after the replies";
    EXPECT_EQ(text("Label_CountryLevel"), "四级国家");
    EXPECT_EQ(shown("place_emblem")->children().size(), 1u);
    tap("Button_LevelUp");
    EXPECT_EQ(toasts().back(), "经验不足");
    EXPECT_EQ(sent(Packet_CountryLevelUpOrder).size(), 1u);

    tap("Button_Trial");
    give(lord, Gains{{{coins::countryExp, 3000}, {coins::countryExpByLegion, 3000}}, {}});
    EXPECT_EQ(countries[1].Exp, 6200) << "experience from missions goes to the kingdom";
    lord.main.power += 500; // a new level makes the lord stronger
    tap("MissionNormalLayer/Button_Return");
    EXPECT_EQ(text("ProgressBar_Exp/Label_Exp"), "3600/3600");
    EXPECT_EQ(text("Label_Power"), std::to_string(powersOf(lord)[1]));
}

} // namespace prison
