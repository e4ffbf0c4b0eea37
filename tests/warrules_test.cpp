// The rules of the war's map without UI: routes, the frontier, the meaning of a tap, the camera and walks.
#include <gtest/gtest.h>

#include <fstream>
#include <set>

#include "engine/files.h"
#include "game/Main/CountryWar/camera.h"
#include "game/Main/CountryWar/walk.h"
#include "tests/folder.h"

using namespace engine;

namespace war {

namespace {

Way way(std::initializer_list<int> numbers) {
    Way cities;
    for (int number : numbers) cities.emplace_back(number);
    return cities;
}

/// All cities belong to Shu, at peace and without fog.
struct WarRules : testing::Test {
    WarRules() { all.assign(cities().size(), {COUNTRYWAR_CITY_PEACE, COUNTRY_TYPE_SHU}); }
    WarCity& city(int number) { return *all.find(CityId(number)); }
    Route route(int from, int to, PlayerState purpose = E_PlayerState_Move) {
        return shu.PathFinding(CityId(from), CityId(to), purpose);
    }

    WarCities all;
    FogSlots fog;
    Front shu{all, fog, COUNTRY_TYPE_SHU};
};

double costOf(CityId from, const Way& way) {
    double cost = 0;
    for (CityId next : way) {
        EXPECT_TRUE(linked(from, next));
        cost += 10 + (placeOf(next) - placeOf(std::exchange(from, next))).length();
    }
    return cost;
}

} // namespace

TEST_F(WarRules, TheCheapestRouteToEveryCityIsFound) {
    ASSERT_EQ(cities().size(), 254u);
    CityId start(100);
    std::map<CityId, double> costs;
    for (const CityRoadNode& target : cities()) {
        Way found = shu.PathFinding(start, target.CurNode).way;
        ASSERT_EQ(found.empty() ? start : found.back(), target.CurNode);
        costs[target.CurNode] = costOf(start, found);
    }
    for (auto [city, cost] : costs)
        for (CityId next : GetAroundLinkCity(city)) EXPECT_LE(costs[next], cost + costOf(city, {next}) + .01);
}

TEST_F(WarRules, AnUpdateReplacesTheRoadsAndTheRegionsOfTheFog) {
    constexpr CityId added(999);
    Folder update;
    auto tables = update.path / "tables";
    std::filesystem::create_directory(tables);
    std::ofstream(tables / "cityroad_edit.json") << "[[999,[],[1,2]]]";
    std::ofstream(tables / "misty.tsv") << "Index\tCityID\tMistyCityID1\n1\t999\t0\n";
    auto install = [&] {
        addContent(update.path);
        loadTables();
    };
    ASSERT_FALSE(findCity(added) || GetMistyCityID(1) == added);
    install();
    EXPECT_TRUE(findCity(added));
    EXPECT_EQ(GetMistyCityID(1), added);
    std::filesystem::remove_all(tables);
    install(); // the other tests need the game's own map
    EXPECT_FALSE(findCity(added) || GetMistyCityID(1) == added);
}

TEST_F(WarRules, BlockedCitiesAreAvoidedUnlessTheyAreTheDestination) {
    // The short route from 成都 (100) to 汉嘉 (97) leads through 103, a longer one through 101 and 102.
    const std::pair<const char*, void (*)(WarCity&)> bars[] = {
        {"an enemy's", [](WarCity& city) { city.Country = COUNTRY_TYPE_WEI; }},
        {"locked", [](WarCity& city) { city.LockState = true; }},
        {"a centre", [](WarCity& city) { city.CenterCity = true; }}};
    EXPECT_EQ(route(100, 97).way, way({103, 97}));
    for (auto [name, bar] : bars) {
        SCOPED_TRACE(name);
        city(103) = city(100);
        bar(city(103));
        EXPECT_EQ(route(100, 97).way, way({101, 102, 97}));
        EXPECT_EQ(route(100, 103).way, way({103}));
        EXPECT_EQ(route(103, 98).way, way({97, 98}));
        // A team with a high order can cross enemy cities, but neither locked cities nor the centres of
        // locks.
        EXPECT_EQ(route(100, 97, E_PlayerState_BloodWar).way.size(), shu.owns(CityId(103)) ? 3u : 2u);
    }
    EXPECT_TRUE(route(100, 168).way.empty());
}

TEST_F(WarRules, FogBlocksEveryRouteAndIsReported) {
    fog[0].MistyIndex = 1; // fog over 60 and 61
    ASSERT_EQ(route(34, 60).way, way({60}));
    for (PlayerState purpose : {E_PlayerState_Move, E_PlayerState_BloodWar})
        for (CityId beyond : GetAroundLinkCity(CityId(60))) {
            Route found = route(34, int(beyond.value), purpose);
            EXPECT_EQ(std::ranges::count(found.way, CityId(60)), 0);
            EXPECT_EQ(found.metFog, beyond != CityId(34));
        }
}

TEST_F(WarRules, TheFrontierSurroundsTheLandConnectedToTheCapital) {
    for (WarCity& one : all) one.Country = COUNTRY_TYPE_WEI;
    // Shu's capital, 100, is in enemy hands, but the search still starts there. City 1 is not connected to
    // it, so its neighbours do not count.
    for (int own : {101, 103, 1}) city(own).Country = COUNTRY_TYPE_SHU;
    auto border = shu.frontier();
    std::ranges::sort(border);
    EXPECT_EQ(border, way({97, 99, 102, 104, 105, 117}));
}

TEST_F(WarRules, ChargesGoToContestedCitiesAndRetreatsToPeacefulOnes) {
    city(101).State = COUNTRYWAR_CITY_BURN;
    city(104).Country = COUNTRY_TYPE_WU;
    EXPECT_EQ(shu.GetCityIsRetreat(CityId(100)), way({103, 105}));
    EXPECT_EQ(shu.GetCityIsDart(CityId(100)), way({101, 104}));
}

TEST_F(WarRules, TheMeaningOfATapDependsOnTheCity) {
    fog[7].MistyIndex = 1;
    city(5).CenterCity = city(6).LockState = true;
    city(7).State = COUNTRYWAR_CITY_BURN;
    using enum CityTap;
    for (auto [number, meaning] :
         {std::pair{5, Shielded},
          {6, Peace},
          {7, Contested},
          {60, FogCentre},
          {61, Fogged},
          {34, EnemyCapital},
          {190, EnemyCapital},
          {100, Peace}})
        EXPECT_EQ(shu.meaningOfTap(CityId(number)), meaning) << number;
    EXPECT_EQ(shu.fogOver(CityId(61)), FogId(7));
}

TEST(WarCamera, CentresOnItsTargetWithinTheMap) {
    const std::pair<Vec, Vec> cases[] = {
        {{300, 300}, {0, 100}},    {{3000, 2000}, {53.29f, 56.25f}}, {{5600, 4400}, {100, 0}},
        {{300, 340}, {0, 99.48f}}, {{1140, 640}, {12.5f, 91.67f}},   {{2850, 100}, {50, 100}}};
    for (auto [target, percent] : cases)
        EXPECT_LT((percentOf(centredOn(target, areaSize)) - percent).length(), .01) << target.x;
    EXPECT_EQ(centredOnTeam({300, 340}, areaSize).y, 0);
    EXPECT_EQ(centredOn({5600, 2000}, {1386, 640}).right(), mapSize.width);
    Rect frame = toRadar.boundingBoxOf(centredOn({2850, 2240}, areaSize));
    EXPECT_LT((frame.lowerLeft() - Vec{305.2f, 1800.f / 7}).length(), .01);
}

TEST(WarCamera, MovesToMakeRoomForTheRingOfACity) {
    Rect window{1400, 1000, 1140, 640};
    auto moved = [&](Vec city) { return withRoomForRing(window, city, city - Vec{40, 10}).lowerLeft(); };
    EXPECT_EQ(moved({2000, 1300}), window.lowerLeft());
    EXPECT_EQ(moved({1500, 1300}), (Vec{1300, 1000}));
    EXPECT_EQ(moved({2500, 1600}), (Vec{1560, 1144}));
    EXPECT_EQ(moved({2000, 1050}), (Vec{1400, 850}));
}

TEST(WarCamera, ShowsTheAreasAroundTheCurrentOne) {
    EXPECT_EQ(CountCurPoints({1139, 639}), 1);
    EXPECT_EQ(CountCurPoints({1140, 640}), 7);
    EXPECT_EQ(CountCurPoints({5700, 4480}), 35);
    auto around = [](int centre) {
        std::set<int> shown;
        for (int area = 1; area <= areas; ++area)
            if (aroundArea(area, centre)) shown.insert(area);
        return shown;
    };
    EXPECT_EQ(around(13), (std::set{7, 8, 9, 12, 13, 14, 17, 18, 19}));
    EXPECT_EQ(around(10), (std::set{4, 5, 9, 10, 14, 15}));
    EXPECT_EQ(around(31), (std::set{26, 27, 31, 32}));
}

TEST(WarWalk, FollowsTheBendsOfTheRoadAtItsSpeed) {
    CityId home(100), next(103), last(97);
    Walk walk(home, {next, last});
    double first = roadTime(home, next) * roadSpeed / HERO_SPEED;
    walk.advance(walk.steps()[1].time);
    EXPECT_LT((walk.place() - GetLinkCityData(home, next)[0]).length(), .01);
    EXPECT_TRUE(walk.facesLeft());
    walk.advance(first - walk.steps()[1].time - .01);
    EXPECT_EQ(std::pair(walk.CurNode(), walk.NextCity()), std::pair(home, next));
    Walk cut = walk;
    cut.endAtNextCity();
    for (Walk* one : {&walk, &cut}) one->advance(.02);
    EXPECT_EQ(std::pair(walk.CurNode(), walk.NextCity()), std::pair(next, last));
    EXPECT_TRUE(cut.over() && !walk.over());
    EXPECT_EQ(cut.place(), placeOf(next));
}

TEST(WarWalk, CatchesUpToTheRightPointOfTheRoad) {
    Walk walk(CityId(100), way({103, 99, 157})), late = walk;
    auto& steps = walk.steps();
    walk.GeneralChangeSpeed((steps[8].time + steps[9].time) / 2);
    walk.advance(steps[9].time / 50 + .001);
    EXPECT_EQ(walk.reached(), 9u);
    EXPECT_EQ(walk.CurSpeed(), 1);
    EXPECT_LT((walk.place() - steps[9].place).length(), .2);

    late.GeneralChangeSpeed(3600);
    late.advance(steps.back().time / 50 + .001);
    EXPECT_TRUE(late.over());
}

} // namespace war
