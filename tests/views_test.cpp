// The building blocks of screens: views, lists of cells, tabs, countdowns, costs and rewards.
#include <fmt/format.h>

#include "engine/layout.h"
#include "game/Base/times.h"
#include "game/Common/amounts.h"
#include "game/Common/cells.h"
#include "game/Common/colors.h"
#include "game/Common/countdown.h"
#include "game/Common/screen.h"
#include "game/Common/sources.h"
#include "game/Common/tabs.h"
#include "game/Retired/unused/times.h"
#include "tests/log.h"
#include "tests/stage.h"

using namespace engine;

struct Views : testing::Test {
    TestStage stage;
    Scene& scene = stage.show();
};

TEST_F(Views, AScreenThatLacksAWidgetIsNotShown) {
    struct Misspelt : Screen {
        explicit Misspelt(std::string_view name) : Screen("OkTipLayer") { setText(name, "好"); }
    };
    Log log;
    EXPECT_FALSE(showScreen<Misspelt>(5, "Label_nowhere"));
    EXPECT_EQ(log.text(), "OkTipLayer has no Label_nowhere\n");
}

TEST_F(Views, ListsAreFilledInBatchesAndKeepTheirScrollPosition) {
    auto& list = scene.add<ListView>(Size{604, 200});
    CellList servers{list, "Server_list_item", {"img_item1", "img_item2"}};
    std::vector<int> drawn;
    auto fill = [&](int count) {
        drawn.clear();
        servers.fill(count, [&](View, int place) { drawn.push_back(place); });
    };

    fill(41);
    EXPECT_EQ(drawn.size(), 8u);
    stage.pass();
    fill(41); // while the first call is still adding rows
    stage.pass(.2);
    EXPECT_EQ(drawn.size(), 41u);
    EXPECT_TRUE(list.row(20)->find("img_item1")->visible);
    EXPECT_FALSE(list.row(20)->find("img_item2")->visible);

    servers.scrollTo(30);
    float seenAt = TestStage::middle(*servers.cell(30)).y;
    EXPECT_NEAR(seenAt, 100, 1);
    fill(41);
    EXPECT_EQ(drawn.front(), 28) << "visible cells are filled first";
    EXPECT_EQ(TestStage::middle(*servers.cell(30)).y, seenAt);

    fill(0);
    stage.pass(.1);
    EXPECT_EQ(list.count(), 0);
    EXPECT_FALSE(servers.cell(0));
}

TEST_F(Views, TabsStaySelectedAndCanBeLocked) {
    auto& first = scene.add<CheckBox>("kit/tab", "kit/tab-chosen");
    auto& locked = scene.add<CheckBox>("kit/tab", "kit/tab-chosen");
    auto& card = scene.add<Sprite>("kit/tab");
    auto& glow = card.add<Sprite>("kit/badge");
    glow.name = "chosen";
    first.position = {200, 300}, locked.position = {400, 300}, card.position = {600, 300};
    std::string shown;
    Tabs tabs({&first, &locked, &card}, [&](int tab) { shown += std::to_string(tab); });
    tabs.mayOpen = [](int tab) { return tab != 1; };

    tabs.choose(0);
    stage.tap(first), stage.press(TestStage::middle(locked));
    EXPECT_LT(locked.boundingBox().width, locked.size.width) << "a pressed tab shrinks";
    stage.release(TestStage::middle(locked));
    EXPECT_EQ(locked.boundingBox().width, locked.size.width);
    EXPECT_TRUE(first.selected());
    EXPECT_FALSE(locked.selected() || glow.visible);
    stage.tap(card), stage.tap(card);
    EXPECT_TRUE(glow.visible);
    EXPECT_FALSE(first.selected());
    EXPECT_EQ(shown, "02");
}

TEST_F(Views, AWidgetThatIsRedrawnWhilePressedRegainsItsSize) {
    auto& card = scene.add<Sprite>("kit/tab");
    card.position = {600, 300};
    onTap(card, {});
    stage.press(TestStage::middle(card));
    onTap(card, {});
    card.scale = {.8f, .8f};
    stage.release(TestStage::middle(card));
    EXPECT_EQ(card.boundingBox().width, .8f * card.size.width);
}

TEST_F(Views, ACountdownCatchesUpAfterSleep) {
    Countdown countdown;
    std::string seen;
    auto start = [&](Count seconds) {
        seen.clear();
        countdown.start(
            seconds, [&](Count left) { seen += fmt::format("{} ", left); }, [&] { seen += "over"; });
    };
    start(3);
    stage.pass(5);
    EXPECT_EQ(seen, "3 2 1 0 over");

    start(100);
    stage.clock.set(stage.clock.now() + 61);
    stage.pass(1);
    EXPECT_EQ(seen, "100 40 ");
    stage.pass(1);
    EXPECT_EQ(seen, "100 40 39 ");

    start(-5);
    EXPECT_EQ(seen, "0 ");
    stage.pass(1);
    EXPECT_TRUE(seen.ends_with("over"));
}

TEST_F(Views, AnUnaffordableCostIsRedAndOpensItsSources) {
    auto& sheet = scene.add<Sprite>("kit/content");
    sheet.position = {570, 320}, sheet.size = {600, 400};
    auto &costs = sheet.add<Node>(), &rewards = sheet.add<Node>();
    costs.position = {-250, 20}, costs.size = {500, 126};
    rewards.position = {-250, -120}, rewards.size = {200, 96};
    showCosts(costs, {{{ConsumeType::Sliver, {}, 5000}, 9000}, {{ConsumeType::Item, ItemId(208), 30}, 12}});
    showRewards(rewards, {{{CoinId(2), 50}}, {{ItemId(208), 3}, {ItemId(219), 10}}});
    stage.look("costs-and-rewards");

    Node& row = *costs.children().front();
    auto& numbers = *row.child(2)->child<Label>(61);
    EXPECT_EQ(numbers.text(), "30/12");
    EXPECT_EQ(numbers.style().colour, kit::red);
    EXPECT_EQ(row.child(1)->child<Label>(61)->style().colour, kit::green);
    EXPECT_LE(rewards.children().front()->boundingBox().width, 200.01);

    std::optional<Source> wanted;
    auto listening = sourcesWanted.listen([&](const Source& source) { wanted = source; });
    stage.tap(*row.child(2));
    EXPECT_EQ(wanted, Source(ItemId(208)));
}

TEST(Times, AreFormattedInTheRightUnits) {
    const Date today{.year = 2024, .month = 3, .day = 1, .hour = 13, .minute = 40};
    auto seen = [&](int month, int day) {
        return lastSeen({.year = 2024, .month = month, .day = day, .hour = 9, .minute = 5}, today);
    };
    const std::pair<std::string, const char*> cases[] = {
        {GetTimeString(3725), "01:02:05"},
        {GetTimeString(-5), "00:00:00"},
        {GetTimeString(360000), "100:00:00"},
        {GetTimeStringFont(3725), "01时02分05秒"},
        {minutesAndSeconds(6000, " : "), "100 : 00"},
        {roughTime(86400), "1天0小时"},
        {roughTime(86399), "23小时59分"},
        {roughTime(3599, true), "60分"},
        {roughTime(3600, true), "1小时0分"},
        {GetHoursByScends(60), "60秒前"},
        {GetHoursByScends(3599), "59分钟前"},
        {GetHoursByScends(2592000), "1月前"},
        {GetHoursByScends(31104000), "1年前"},
        {seen(3, 1), "今日9:05"},
        {seen(2, 29), "1天前"},
        {seen(1, 31), "30天前"},
        {seen(1, 30), "一个月前"},
        {seen(3, 2), "今日13:40"},
    };
    for (auto& [worded, wanted] : cases) EXPECT_EQ(worded, wanted);
    EXPECT_EQ(GetTimeUInt("12:34:56"), 12 * 3600 + 34 * 60 + 56);
}
