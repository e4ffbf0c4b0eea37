// Watching a siege: rules and playback without UI, and the screen in the running game.
#include <fmt/format.h>

#include "game/Main/CountryWar/AtkCity/playback.h"
#include "game/Network/PacketCmd.h"
#include "game/Network/packet/war.h"
#include "tests/battles.h"
#include "tests/warops.h"

namespace war {

using Texts = std::vector<std::string>;
using Phase = Playback::Phase;

namespace {

constexpr WarSide attackers = WarSide::Attackers, defenders = WarSide::Defenders;

/// A round in which the attacker loses his last 800 points of life and falls; the defender loses 300.
CityWatchRecord roundOf(Count seconds, Count attacking = 8) {
    return {{WatchFighter{GeneralId(6003), COUNTRY_TYPE_WEI, "甲", "", 30, 1000, 0, 800, attacking},
             WatchFighter{GeneralId(6004), COUNTRY_TYPE_SHU, "乙", "", 31, 1000, 700, 300, 2}},
            0,
            seconds};
}

struct SiegePlayback : testing::Test {
    SiegePlayback() {
        life.keep(playback.struck.listen([this](WarSide side, const Hit& hit) {
            if (side == attackers) hits += fmt::format("{:.0f}s {} {:.1f}% ", now, hit.damage, hit.blood);
            if (side == defenders) lowest = std::min(lowest, hit.blood);
        }));
        life.keep(playback.marched.listen([this](WarSide, int row) { rows += std::to_string(row); }));
        life.keep(playback.over.listen([this] { ++ends; }));
    }
    void pass(double seconds) {
        playback.advance(now);
        for (int step = 0; step < int(seconds * 4); ++step) playback.advance(now += .25);
    }
    void playRound() {
        while (playback.phase() == Phase::Fighting) pass(.25);
        playback.died();
        pass(1.5);
        playback.arrived();
    }

    CityWatch watch;
    std::deque<CityWatchRecord>& rounds = watch.rounds;
    Playback playback{watch};
    double now = 0;
    std::string hits, rows;
    float lowest = 100;
    int ends = 0;
    Life life;
};

struct SiegeRound : SiegePlayback, testing::WithParamInterface<std::pair<Count, std::string>> {};

} // namespace

TEST_P(SiegeRound, SpreadsDamageOverTimeAndEndsWithTheServersResult) {
    auto [seconds, expected] = GetParam();
    rounds = {roundOf(seconds)};
    pass(double(std::max<Count>(2, seconds)) + .75);
    EXPECT_EQ(hits, expected);
    EXPECT_EQ(lowest, 70);
    EXPECT_EQ(playback.phase(), Phase::Fighting);
    EXPECT_EQ(playback.countdown(), 0);
    pass(.25);
    EXPECT_EQ(playback.phase(), Phase::Falling);
}
INSTANTIATE_TEST_SUITE_P(
    Siege, SiegeRound,
    testing::ValuesIn(std::vector<std::pair<Count, std::string>>{
        {-5, "2s 800 0.0% "},
        {2, "2s 800 0.0% "},
        {5, "2s 800 0.0% 5s 400 0.0% "},
        {8, "2s 400 40.0% 5s 266 13.4% 8s 266 0.0% "},
        {11, "2s 266 53.4% 5s 200 33.4% 8s 200 13.4% 11s 200 0.0% "},
        {20,
         "2s 133 66.7% 5s 114 55.3% 8s 114 43.9% 11s 114 32.5% 14s 114 21.1% 17s 114 9.7% 20s 114 0.0% "}}));

TEST_F(SiegePlayback, SoldiersMoveUpRowByRowAndLifeBarsStayCorrect) {
    for (Count left = 8; left > 3; --left) rounds.push_back(roundOf(7, left));
    pass(0);
    EXPECT_EQ(playback.troops(attackers).lengths, (std::array{3, 2, 2}));
    for (int round = 0; round < 4; ++round) playRound();
    EXPECT_EQ(rows, "1231");
    EXPECT_EQ(playback.troops(attackers).GetTeamNumByTab(), 3);
    EXPECT_EQ(lowest, 70) << "never lower than the server's value";
}

TEST(SiegeRules, TheTroopGridMatchesItsCountDespiteGaps) {
    const std::tuple<std::array<int, 3>, Count, std::array<int, 3>> cases[] = {
        {{0, 0, 0}, 5, {2, 2, 1}},  {{0, 0, 0}, 20, {4, 4, 4}}, {{2, 2, 1}, 2, {1, 1, 0}},
        {{1, 4, 4}, 11, {3, 4, 4}}, {{0, 2, 1}, 1, {0, 1, 0}},  {{1, 1, 1}, -4, {0, 0, 0}}};
    for (auto [before, wanted, after] : cases) {
        TroopGrid grid{before};
        grid.ChangeTeamNum(wanted);
        EXPECT_EQ(grid.lengths, after) << wanted;
    }
    EXPECT_EQ((TroopGrid{{0, 1, 0}}.CheckIndex(3)), 2);
}

TEST_F(SiegePlayback, ContinuesWhileTheThirdCountryHasTeams) {
    WatchedTeams teams{
        {{COUNTRY_TYPE_WEI, 0}, {COUNTRY_TYPE_WU, 0}, {COUNTRY_TYPE_QUN, 1}}, COUNTRY_TYPE_SHU, 2};
    playback.UpdateTeamNum(teams);
    rounds = {roundOf(2)};
    pass(0);
    playRound();
    pass(20);
    EXPECT_EQ(playback.phase(), Phase::Waiting);

    rounds.push_back(roundOf(2));
    pass(0);
    playback.arrived();
    teams.attackers[2].nCityNum = 0;
    playback.UpdateTeamNum(teams);
    pass(3 + 3.75);
    EXPECT_EQ(ends, 0);
    pass(20);
    EXPECT_EQ(ends, 1);
}

TEST_F(SiegePlayback, TimeInTheBackgroundIsCountedOnce) {
    rounds = {roundOf(30)};
    pass(1);
    playback.resume(now += 10);
    pass(0);
    EXPECT_EQ(playback.countdown(), 19);
    EXPECT_EQ(hits, "") << "missed hits are not shown";
    playback.resume(now += 40);
    EXPECT_EQ(playback.phase(), Phase::Falling);
    EXPECT_EQ(playback.blood(defenders), 70);

    rounds.insert(rounds.end(), {roundOf(9), roundOf(12)});
    playback.resume(now += 40);
    EXPECT_EQ(playback.countdown(), 12) << "playback continues with the current round";
    EXPECT_EQ(rounds.size(), 1u);
    playback.resultArrived();
    EXPECT_EQ(playback.countdown(), 2);
}

// --- the screen

struct SiegeWatch : Game {
    void watch(int teams, Count attackers = 8) {
        openWarWithTeams(*this);
        defendTown(*this, teams, attackers);
        watchTown(*this);
    }
    bool watching() { return find("ScrollView_city"); }
    int soldiers(std::string_view side) {
        auto& ground = *shown("6002")->parent();
        return int(std::ranges::count_if(ground.children(), [&](auto& one) { return one->name == side; }));
    }
};

TEST_F(SiegeWatch, ASiegeIsShownUntilItsResult) {
    watch(2, 3);
    EXPECT_EQ(text("label_name_city"), "地点：广都屯田");
    EXPECT_EQ(text("label_num_red_1"), "3");
    EXPECT_EQ(text("6002/label_lv"), "【蜀】Lv:60");
    EXPECT_TRUE(find("Panel_2") && !find("Panel_3") && !find("Button_Reward"));
    EXPECT_EQ(soldiers("attacker"), 2);
    waitUntil([&] { return !find("btn_fight"); });
    waitFor("btn_fight");
    EXPECT_EQ(soldiers("attacker"), 1);

    waitFor("img_bg_result", 60);
    EXPECT_EQ(text("Label_streak"), "3");
    tap("Panel_WarResult");
    EXPECT_FALSE(watching());
    EXPECT_EQ(sent(Packet_GetCountryWarInfo), (Texts{"[1,103]", "[1,0]"}));
    pushResult(*this, {1});
    EXPECT_FALSE(find("Panel_WarResult"));

    // This time the siege has finished playing before the server sends its result.
    defendTown(*this, 1, 1);
    watchTown(*this);
    warLord(*this).push(MS_C_LOOK_CITY_CORPS_NUM, std::vector<CityForce>{}, COUNTRY_TYPE_SHU, 4);
    War::of(warLord(*this)).watched.reset();
    waitFor("Panel_WarResult");
    EXPECT_FALSE(find("img_bg_result"));
    pushResult(*this, {0, 7});
    EXPECT_EQ(text("Label_streak"), "7");
    EXPECT_TRUE(find("Label_20") && !find("Image_spoils"));
}

TEST_F(SiegeWatch, ContinuesAfterAReconnectUnlessTheSiegeIsOver) {
    watch(2, 3);
    server.breakConnections();
    pass(3);
    EXPECT_TRUE(watching());
    EXPECT_EQ(sent(Packet_GetCountryWarInfo), (Texts{"[1,103]", "[1,103]"}));
    waitFor("img_bg_result", 90);
    tap("Panel_WarResult");

    defendTown(*this, 1, 8);
    watchTown(*this);
    server.breakConnections();
    War::of(warLord(*this)).battles.clear();
    refuse(Packet_GetCountryWarInfo, 0);
    pass(1.5);
    EXPECT_TRUE(says("当前激战已结束"));
    EXPECT_FALSE(watching());
}

TEST_F(SiegeWatch, ATeamLeavesForItsDuelEvenIfTheReplyIsLost) {
    watch(2);
    server.breakConnectionsAfter(Packet_WarSingleFight);
    tap("btn_3");
    pass(3);
    EXPECT_TRUE(find("Panel_1") && !find("Panel_2"));
}

TEST_F(SiegeWatch, TheResultIsShownAfterTheLordsOwnBattle) {
    watch(1);
    refuse(Packet_GetCountryWarFightData, 0);
    tap("btn_fight");
    tap("btn_fight");
    EXPECT_EQ(sent(Packet_GetCountryWarFightData), (Texts{"[1,103]", "[1,103]"}));
    awaitField(*this);
    pushResult(*this, {1, 5});
    EXPECT_FALSE(find("Panel_WarResult"));
    waitUntil([&] { return watching(); }, 200);
    pass(1);
    EXPECT_TRUE(find("Panel_WarResult"));
    server.breakConnections(); // a reconnect does not close the result
    pass(10);
    tap("Panel_WarResult");
    EXPECT_FALSE(find("Panel_WarResult") || watching());
    EXPECT_TRUE(find("Button_Reward"));
}

TEST_F(SiegeWatch, CanBeLeftAlthoughTheServerNeverBeginsTheLordsBattle) {
    watch(1, 30);
    server.refuseWith(Packet_GetCountryWarFightData, {});
    tap("btn_fight");
    tapWithoutEffect("btn_back");
    pass(35);
    tap("btn_back");
    EXPECT_FALSE(watching());
}

TEST_F(SiegeWatch, ArmiesAreListedPageByPage) {
    watch(0, 23);
    EXPECT_TRUE(find("Label_8") && !find("btn_1"));
    refuse(Packet_GetWarList, 0);
    tap("img_red");
    tap("img_red");
    tap("img_page_l");
    for (int turn = 0; turn < 3; ++turn) tap("img_page_r");
    EXPECT_EQ(sent(Packet_GetWarList), (Texts{"[1,1,1]", "[1,1,1]", "[1,1,2]", "[1,1,3]"}));
    EXPECT_EQ(text("Label_page"), "3/3");
    EXPECT_EQ(text("listview_war/0/lable_num"), "23");
    EXPECT_FALSE(find("listview_war/1"));
    tap("img_page_l");
    findOrStartBattle(warLord(*this), WatchMode::City, guangduTown.value)->others[0] = 20;
    tap("img_page_r");
    EXPECT_EQ(text("Label_page"), "2/2") << "the teams of the third page have fallen";
    tap(engine::Vec{40, 300});
    tap("btn_back");
    EXPECT_FALSE(watching());
}

TEST_F(SiegeWatch, ClonesDuelsAndRetreatsCanBeOrdered) {
    warLord(*this).addItem(ItemId(233), 100);
    watch(3);
    tap("btn_4");
    tap("img_2");
    for (int times = 0; times < 13; ++times) tap("btn_add_ten");
    tap("btn_sub");
    tap("btn_fs");
    EXPECT_EQ(sent(Packet_Avatar), Texts{"[1,119,103]"});
    EXPECT_EQ(toasts().back(), "分身成功");
    for (auto button : {"btn_4", "btn_fs", "img_blue"}) tap(button); // now one clone of his own team
    EXPECT_EQ(text("listview_war/3/lable_name"), "liubei1") << "the clones are listed after his three teams";
    EXPECT_EQ(text("listview_war/4/lable_name"), "吕布部");
    tap("btn_close");

    refuse(Packet_WarSingleFight, 0);
    tap("btn_3");
    EXPECT_EQ(toasts().back(), "没有可以单挑的人选");
    tapQuickly("btn_3"); // sends only one team
    EXPECT_EQ(toasts().back(), "回到地图，点击队伍头像开始单挑");
    EXPECT_TRUE(find("Panel_2") && !find("Panel_3"));

    tap("btn_1");
    EXPECT_FALSE(watching() || find("img_head_3"));
    tap("img_head_1");
    tapCity(*this, chengdu);
    EXPECT_EQ(sent(Packet_CountryWarMove), Texts{"[1,7,1,[100]]"});

    EXPECT_EQ(text("Image_Teamer3/Image_StateBg"), "单挑");
    tap("Image_Teamer3");
    waitFor("img_bg_result", 200);
    tap("Panel_WarResult");
    waitFor("Button_Reward");
}

TEST_F(SiegeWatch, SaysHowToStartADuelWhenNoOtherTeamIsLeft) {
    watch(1);
    tap("btn_3");
    EXPECT_EQ(text("Label_8"), "回到地图，点击队伍头像开始单挑");
}

TEST_F(SiegeWatch, AFogBattleOffersNoOrdersAndClosesWithoutItsTeams) {
    openWarWithTeams(*this);
    tapCity(*this, CityId(105));
    tap("Button_Attack");
    EXPECT_TRUE(watching() && find("Panel_1") && !find("Panel_btn"));
    tap("btn_back");
    EXPECT_EQ(sent(Packet_GetCountryWarInfo).back(), "[2,-1]");

    auto lost = server_FogWarTeam.changed.listen([](Change) { server_FogWarTeam.reset(); });
    tap("Image_Teamer1");
    EXPECT_FALSE(watching());
    EXPECT_EQ(sent(Packet_GetCountryWarInfo).size(), 4u);
    EXPECT_EQ(sent(Packet_GetCountryWarInfo).back(), "[2,-1]");
}

TEST_F(SiegeWatch, TheTutorialsDuelPausesAtHalfLifeUntilThePlayerJoins) {
    enter();
    int stalled = 0, joined = 0;
    CreateGuideGuanZhan(life, [&] { ++stalled; }, [&] { ++joined; });
    pass(40);
    EXPECT_EQ(text("label_time"), "00:30");
    EXPECT_EQ(shown<engine::LoadingBar>("6002/bar_blood")->percent, 50);
    tap("btn_fight");
    EXPECT_EQ(std::pair(stalled, joined), std::pair(1, 1));
    EXPECT_FALSE(watching());
}

} // namespace war
