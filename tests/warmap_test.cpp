// The map of the country war in the running game: opening and closing it, cities, teams, fog and radar.
#include "tests/warmap.h"

#include <fmt/format.h>

#include "engine/layout.h"
#include "engine/renderer.h"
#include "game/Common/home.h"
#include "game/Main/CountryWar/AniNode.h"
#include "game/Main/CountryWar/CityNode.h"
#include "game/Main/CountryWar/camera.h"
#include "game/Main/Mall/doors.h"
#include "game/Network/PacketCmd.h"
#include "game/Network/packet/siege.h"
#include "game/Network/packet/war.h"
#include "game/serverDB/notice.h"
#include "server/world/legion.h"
#include "server/world/progress.h"
#include "tests/folder.h"

using namespace engine;

namespace war {

namespace {

constexpr const char* beacon = "14018";
constexpr TeamId own(0), hired(1);
// Near 成都: 郫县 and 广都屯田 are its neighbours, 汉嘉 is behind 广都屯田, 武阳 is the centre of a region
// of the fog.
constexpr CityId pixian(101), jiangyuan(102), guangdu(103), hanjia(97), yandao(98), wuyang(105);

struct WarMap : Game {
    Player& lord() { return server.lord("liubei1"); }
    War& serverWar() { return War::of(lord()); }
    Teams& teams() { return warMap().state.teams; }

    /// Opens the map. No city burns, and there are no foreign armies.
    void open() {
        enter();
        serverWar().day = today(lord());
        serverWar().armies.clear();
        goToWar(*this);
    }
    template <class... Values>
    void push(int id, const Values&... values) {
        lord().push(id, values...);
        pass(0);
    }
    void pushCity(CityId city, COUNTRY_TYPE owner, COUNTRYWAR_CITY_STATE state = COUNTRYWAR_CITY_PEACE,
                  int flags = 0) {
        WarCity& one = *serverWar().cities.find(city) = {state, owner};
        one.setFlags(flags);
        push(MS_C_BS_CITY_STATE, std::array<Count, 4>{city.value, state, flags, owner});
    }

    Node& town(CityId city) { return *shown("12000")->child(int(city.value)); }
    /// The movements of the effects on a town.
    std::vector<std::string> effectsOn(CityId city) {
        std::vector<std::string> movements;
        for (auto& child : town(city).children())
            if (auto* figure = dynamic_cast<Figure*>(child.get())) movements.push_back(figure->movement());
        return movements;
    }
    bool shows(Node* sprite, std::string_view picture) {
        return sprite && dynamic_cast<Sprite&>(*sprite).picture() == stage.pictures.find(picture);
    }
    Vec figure(TeamId team) { return shown(fmt::format("ScrollView_Map/{}", 2000 + team.value))->position; }
    /// The number of road markers with this tag, including those that are fading. Tags 1000 and 2000 belong
    /// to the first two teams, 999 to the roads to all targets of a charge or retreat.
    std::size_t markers(int tag) {
        Node* batch = shown("12000")->child(tag);
        auto* ofTeam = dynamic_cast<RoadMarkers*>(batch);
        return (batch ? batch->children().size() : 0) + (ofTeam ? ofTeam->waitingMarkers() : 0);
    }
    bool ringIsOpen() { return find("btn_zj"); }
    bool looksAt(CityId city) { return (warMap().window().middle() - placeOf(city)).length() < 1; }
    void walkTo(CityId city, TeamId team = own) {
        waitUntil([&] { return figure(team) == placeOf(city) && !teams().walkOf(team); }, 60);
    }
};

using Texts = std::vector<std::string>;

} // namespace

// --- opening and closing

TEST_F(WarMap, LoadsOnceAndKeepsItsPosition) {
    enter();
    tap(beacon);
    waitUntil([&] { return find("ScrollView_Map") && !find("1000"); });
    EXPECT_TRUE(looksAt(chengdu));
    EXPECT_TRUE(says("成都100"));
    EXPECT_FALSE(find("Button_Item"));
    drag({400, 300}, {300, 380});
    Rect left = warMap().window();
    Node& tiles = *shown("10003");
    auto held = [&] {
        return std::ranges::count_if(
            tiles.children(), [](auto& tile) { return bool(static_cast<Sprite&>(*tile).picture()); });
    };
    tap("12000/259/Image_Plate"); // a name plate reacts like its town
    EXPECT_FALSE(find("ScrollView_Map"));
    EXPECT_EQ(held(), 4) << "only the visible tiles stay loaded";

    tap(beacon);
    EXPECT_EQ(warMap().window(), left);
    EXPECT_EQ(held(), 6);
    EXPECT_EQ(sent(Packet_CountryWarLoadFinish), (Texts{"[1]", "[2]", "[1]"}));
    // If the map is open already, opening it only scrolls.
    OpenCountryWarMap(CityId(145));
    pass(.6);
    EXPECT_TRUE(looksAt(CityId(145)));
    EXPECT_FALSE(says("成都100"));
    // Only the nine tiles around the city are visible and loaded.
    pass(.2);
    for (int area = 1; area <= areas; ++area) {
        auto& tile = *shown("10003")->child<Sprite>(10000 + area);
        bool near = aroundArea(area, CountCurPoints(placeOf(CityId(145))));
        EXPECT_EQ(std::pair(tile.visible, bool(tile.picture())), std::pair(near, near)) << area;
    }
}

TEST_F(WarMap, ATownIsOnStageWheneverAnyPartOfItIsInView) {
    auto& terrain = stage.show().add<Terrain>();
    auto covered = [](auto& covered, const Node& node) -> Rect {
        Rect all = dynamic_cast<const Layout*>(&node) ? Rect() : node.toStage().boundingBoxOf(node.area());
        for (auto& child : node.children()) all = all.joined(covered(covered, *child));
        return all;
    };
    constexpr float side = 600, shortOf = 29; // towns are updated only after the view has moved 30 units
    for (TableRow row : table("countrycity").rows()) {
        auto city = row.id<CityId>("CityID");
        Figure* town = terrain.town(city);
        ASSERT_TRUE(town) << city.value;
        terrain.show({town->position.x, town->position.y, side, side});
        setUpTown(*town, row.text("CityName"), {});
        showCity(terrain, city, {COUNTRY_TYPE_WEI, true, true, true, city, {{.Index = 1}}});
        Rect all;
        for (int i = 0; i < 8; ++i) stage.frame(.25), all = all.joined(covered(covered, *town));
        for (Vec corner : {Vec{all.x - shortOf - side, all.y}, Vec{all.right() + shortOf, all.y},
                           Vec{all.x, all.y - shortOf - side}, Vec{all.x, all.top() + shortOf}}) {
            terrain.show({all.x + 2 * side, all.y, side, side});
            ASSERT_FALSE(town->onStage()) << city.value;
            terrain.show({corner.x, corner.y, side, side});
            ASSERT_TRUE(town->onStage())
                << city.value << " reaches " << all.x - town->position.x << " " << all.y - town->position.y
                << " " << all.width << " " << all.height;
        }
    }
}

TEST_F(WarMap, TheGameContinuesIfTheWarCannotBeEntered) {
    enter();
    server.refuseWith(Packet_CountryWarLoadFinish, {1, int(WarEntry::Closed)});
    tap(beacon);
    EXPECT_EQ(toasts(), Texts{"国战服未开启"});

    expectFault("reported a failure");
    for (bool refused : {true, false}) { // first the war's data is refused, then it never arrives
        tap(beacon);
        server.refuseWith(Packet_CountryWarLoadFinish, {1, 1}); // accepts the request, but sends no data
        pass(6);
        ASSERT_TRUE(find("1000"));
        if (refused) lord().pushBody(MS_C_BS_ALL_CITY_STATE, {0, 0});
        waitForText("国战数据错误", refused ? 1 : 20);
        EXPECT_FALSE(find("1000") || Host::current().map());
        pass(3);
    }
    goToWar(*this);
    EXPECT_TRUE(says("成都100"));
}

TEST_F(WarMap, IsUpToDateAfterAReconnect) {
    auto loseConnection = [&](const std::function<void()>& meanwhile) {
        server.hold();
        meanwhile();
        server.breakConnections();
        server.release();
        pass(2);
    };
    enter();
    serverWar().day = today(lord());
    tap(beacon);
    loseConnection([&] { waitUntil([&] { return sent(Packet_CountryWarLoadFinish).size() == 2; }); });
    ASSERT_TRUE(Host::current().map());

    pushCity(guangdu, COUNTRY_TYPE_WEI);
    warMap().PlayerMove(own, guangdu);
    waitUntil([&] { return teams().GetState(own) == E_PlayerState_Fight; });
    loseConnection([&] {
        pushCity(hanjia, COUNTRY_TYPE_WEI);
        stopTeam(lord(), *serverWar().teams.find(own), chengdu);
        warMap().PlayerMove(hired, jiangyuan);
        pass(.1);
    });
    EXPECT_FALSE(front().owns(hanjia));
    EXPECT_EQ(teams().GetState(own), E_PlayerState_Free);
    EXPECT_EQ(figure(own), placeOf(chengdu));
    EXPECT_TRUE(teams().walkOf(hired));
    walkTo(jiangyuan, hired);
}

TEST_F(WarMap, TheLegionTownCannotBeEnteredWithoutALegion) {
    leaveLegion(lord());
    open();
    tap("12000/260");
    EXPECT_TRUE(says("您还没有军团"));
    EXPECT_TRUE(find("ScrollView_Map"));
}

TEST_F(WarMap, CityAndLegionTownShareOneMap) {
    foundGreatLegion(lord(), "桃园", ImageId(141));
    open();
    Node* map = &warMap();
    tap("12000/260");
    waitUntil([&] { return !GetCurParent() && !find("1000"); });
    EXPECT_FALSE(find("ScrollView_Map"));

    server.refuseWith(Packet_CountryWarLoadFinish, {1, int(WarEntry::Locked)});
    auto open = std::exchange(server_mainDB.edit().VIP_Limite, 0);
    OpenCountryWarMap();
    waitForText("级开启国战", 1);
    server_mainDB.edit().VIP_Limite = open;

    for (auto [exit, inCity] : {std::pair{"12000/260", false}, {"12000/259", true}}) {
        goToWar(*this);
        EXPECT_EQ(&warMap(), map);
        tap(exit);
        EXPECT_EQ(GetCurParent(), inCity);
        EXPECT_FALSE(find("ScrollView_Map"));
    }
}

TEST_F(WarMap, ALockedWarShowsItsRequiredLevelOnlyWhenOpenedWithACallback) {
    enter();
    server_mainDB.edit().VIP_Limite = 0;
    goToWar(*this);
    EXPECT_FALSE(says("国战将在"));
    std::optional<Entered> how;
    OpenCountryWarMap(life, yandao, {}, [&](Entered entered) { how = entered; });
    pass(.6);
    EXPECT_EQ(how, Entered::Locked);
    EXPECT_TRUE(says("国战将在"));
}

TEST_F(WarMap, OpeningTheMapUnderAnotherScreenBringsItToTheFront) {
    open();
    shop::ShowMall();
    waitUntil([&] { return !find("ScrollView_Map"); }, 1);
    std::string heard;
    OpenCountryWarMap(
        life, yandao, [&] { heard += "in "; },
        [&](Entered how) { heard += how == Entered::Open ? "open" : "?"; });
    pass(.6);
    EXPECT_EQ(heard, "in open");
    EXPECT_TRUE(find("ScrollView_Map"));
    EXPECT_EQ(warMap().window(), centredOn(placeOf(yandao), areaSize));
    tap("12000/259");
    EXPECT_FALSE(HomeScene::host()->top());
}

TEST_F(WarMap, IsRebuiltForAnotherLordOrCountry) {
    open();
    warMap().PlayerMove(own, hanjia);
    walkTo(hanjia);
    server.lord("caocao1").main.nCountry = COUNTRY_TYPE_WEI;
    enter("caocao1");
    EXPECT_FALSE(Host::current().map() || g_IsUnlockCountryWar);
    goToWar(*this);
    EXPECT_EQ(figure(own), placeOf(CityId(34)));

    warMap().MainCity();
    server.lord("caocao1").main.nCountry = server_mainDB.edit().nCountry = COUNTRY_TYPE_WU;
    goToWar(*this);
    EXPECT_EQ(figure(own), placeOf(CityId(190)));
}

// --- cities

TEST_F(WarMap, CitiesShowPushedOwnersFiresAndLocks) {
    open();
    pushCity(guangdu, COUNTRY_TYPE_XIRONG, COUNTRYWAR_CITY_BURN);
    EXPECT_TRUE(shows(town(guangdu).find("Image_Flag"), "Image/imgres/common/country/country_5.png"));
    EXPECT_EQ(effectsOn(guangdu), (Texts{"Animation8", "Animation3"})); // it burns and can be attacked
    pushCity(guangdu, COUNTRY_TYPE_SHU);
    EXPECT_EQ(effectsOn(guangdu), Texts{});

    for (auto [city, owner, figure] : {std::tuple{jiangyuan, COUNTRY_TYPE_WU, "Scene_guozhan_wu01"},
                                       {jiangyuan, COUNTRY_TYPE_XIRONG, "Scene_guozhan_qun01"},
                                       {guangdu, COUNTRY_TYPE_WU, "Scene_guozhan_tuntian01"}}) {
        pushCity(city, owner);
        EXPECT_EQ(dynamic_cast<Figure&>(town(city)).figure(), figure);
    }

    // `jiangyuan` guards `pixian`, the centre of the lock. The server pushes the guard first when the lock
    // appears, and last when it ends.
    pushCity(jiangyuan, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_PEACE, 1);
    EXPECT_EQ(effectsOn(jiangyuan), Texts{});
    pushCity(pixian, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_PEACE, 2);
    EXPECT_EQ(effectsOn(pixian), Texts{"Animation1"});
    pushCity(pixian, COUNTRY_TYPE_SHU);
    EXPECT_EQ(effectsOn(pixian), Texts{});
    EXPECT_EQ(effectsOn(jiangyuan), Texts{"Animation2"});
    EXPECT_TRUE(find("12000/5102"));
    pushCity(jiangyuan, COUNTRY_TYPE_SHU);
    EXPECT_FALSE(find("12000/5102"));
}

TEST_F(WarMap, ArmyIconsDisappearWithTheirArmies) {
    open();
    auto army = [](int grid, COUNTRY_TYPE country) {
        return ExpeditionEvent{
            Grid(grid), table("expendition").first("CountryID", country).id<int>(), pixian};
    };
    auto weiImage = "Image/imgres/countrywar/army_1.png", wuImage = "Image/imgres/countrywar/army_3.png";
    auto wei = army(1, COUNTRY_TYPE_WEI), wu = army(2, COUNTRY_TYPE_WU);
    for (auto [first, stays] : {std::pair{wei.Grid, wuImage}, {wu.Grid, weiImage}}) {
        push(MS_C_BS_EXPEDITION_DATA, std::vector{wei, wu});
        EXPECT_TRUE(shows(town(pixian).child(2222), wuImage));
        push(MS_C_BS_EXPEDITION_MOVE, first, CityId(168));
        EXPECT_TRUE(shows(town(pixian).child(2222), stays));
        for (Grid grid : {wei.Grid, wu.Grid}) push(MS_C_BS_EXPEDITION_DELETE, grid);
        EXPECT_FALSE(town(pixian).child(2222));
    }
    push(MS_C_BS_EXPEDITION_DATA, std::vector{wei, wei});
    push(MS_C_BS_EXPEDITION_DELETE, wei.Grid);
    EXPECT_FALSE(town(pixian).child(2222));
}

TEST_F(WarMap, TappingACityOpensItsRingOrShowsWhyNot) {
    open();
    for (auto [city, words] : {std::pair{145, "城池被锁定,请先攻打周边城市"},
                               {61, "城池被迷雾覆盖，无法到达。"},
                               {34, "敌国主城,无法攻打"}}) {
        tapCity(*this, CityId(city));
        EXPECT_EQ(toasts().back(), words);
        EXPECT_FALSE(ringIsOpen());
    }
    tapCity(*this, chengdu);
    EXPECT_TRUE(ringIsOpen());
    EXPECT_EQ(sent(Packet_GetCityFightCountryInfo), Texts{});
    tap(Vec{60, 300});
    EXPECT_FALSE(ringIsOpen());

    pushCity(guangdu, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_BURN);
    refuse(Packet_GetCityFightCountryInfo, 0);
    tapCity(*this, guangdu);
    EXPECT_FALSE(ringIsOpen());
    tapCity(*this, guangdu);
    EXPECT_TRUE(ringIsOpen());

    // The centre of a lock opens when the cities around it have been taken.
    for (CityId guard : GetAroundLinkCity(CityId(145)))
        changeCity(lord(), guard, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_PEACE);
    tapCity(*this, CityId(145));
    EXPECT_TRUE(ringIsOpen());
    EXPECT_EQ(text("label_cityName"), GetCityNameByCityID(CityId(145)));
}

TEST_F(WarMap, TheRingOffersATeamUntilItArrives) {
    open();
    warMap().PlayerMove(own, guangdu);
    tapCity(*this, guangdu);
    EXPECT_EQ(shown("img_click_bg")->children().size(), 2u);
    walkTo(guangdu);
    EXPECT_EQ(shown("img_click_bg")->children().size(), 1u);
    hold("img_click_bg/101/img_head", .1);
    pushCity(yandao, COUNTRY_TYPE_WEI); // other cities may change during a tap
    release();
    EXPECT_EQ(sent(Packet_CountryWarMove).back(), "[1,2,1,[103]]");
}

TEST_F(WarMap, TheRingClosesWhenTheMapScrollsToATeam) {
    open();
    tapCity(*this, hanjia);
    EXPECT_TRUE(ringIsOpen());
    tap("Image_Teamer1");
    EXPECT_FALSE(ringIsOpen());
    pass(1);
    EXPECT_TRUE(looksAt(chengdu));
}

TEST_F(WarMap, TheRingClosesWhenTheRadarMovesTheMap) {
    open();
    tapCity(*this, hanjia);
    tap("Button_Radar");
    tap(*shown("Panel_Point/100"));
    tap("899/Button_Radar");
    EXPECT_TRUE(looksAt(chengdu));
    EXPECT_FALSE(ringIsOpen());
}

// --- teams

TEST_F(WarMap, TeamsWalkOnlyAfterTheServerAgrees) {
    open();
    server.hold();
    warMap().zhaoji(hanjia);
    teams().JudgeBloodWarByTeam(own, pixian); // a query, which must not change the order
    pass(1);
    EXPECT_EQ(sent(Packet_CountryWarMove), (Texts{"[0,2,2,[103,97]]", "[1,2,2,[103,97]]"}));
    EXPECT_EQ(figure(own), placeOf(chengdu));
    server.release();
    pass(.25);
    EXPECT_NE(figure(own), placeOf(chengdu));
    EXPECT_EQ(markers(1000), 3u);

    push(MS_C_BS_CREATE_MERCENARY_DATA, hired);
    EXPECT_EQ(markers(2000), 0u);
    EXPECT_TRUE(shown("ScrollView_Map/2001")->children().empty());
    walkTo(hanjia);
    pass(2);
    EXPECT_EQ(markers(1000), 0u);
    EXPECT_EQ(teams().GetState(own), E_PlayerState_Free);
    EXPECT_EQ(serverWar().teams.find(own)->TeamCity, hanjia);
}

TEST_F(WarMap, ANewMoveOrderStartsFromTheNextCity) {
    open();
    warMap().PlayerMove(own, yandao);
    pass(1);
    warMap().PlayerMove(own, guangdu); // it is already heading there: no request
    warMap().PlayerMove(own, pixian);
    waitUntil([&] { return teams().GetCurNode(own) != chengdu; });
    EXPECT_EQ(teams().GetCurNode(own), guangdu);
    EXPECT_EQ(sent(Packet_CountryWarMove), (Texts{"[0,2,3,[103,97,98]]", "[0,2,2,[100,101]]"}));
    waitUntil([&] { return teams().GetCurNode(own) != guangdu; });
    EXPECT_EQ(teams().GetCurNode(own), chengdu);
    walkTo(pixian);

    // After a long walk, the team has arrived on the map but not yet on the server. The server accepts the
    // next order all the same.
    warMap().PlayerMove(own, CityId(167));
    walkTo(CityId(167));
    warMap().PlayerMove(own, CityId(165));
    walkTo(CityId(165));
}

TEST_F(WarMap, ImpossibleMovesSendNoRequest) {
    open();
    push(MS_C_MERCENARY_STATE, 1, 0, 0);
    warMap().PlayerMove(hired, pixian);
    EXPECT_EQ(teams().GetWJByCity(pixian), std::vector{own});
    warMap().PlayerMove(own, CityId(125));
    EXPECT_TRUE(says("前方迷雾重重"));
    for (CityId city : {pixian, guangdu, CityId(104), wuyang}) pushCity(city, COUNTRY_TYPE_WEI);
    for (FogId region; exists(region); ++region.value) warMap().state.Fun_UnlockMistyCity(region);
    warMap().PlayerMove(own, hanjia);
    pass(.1);
    EXPECT_EQ(toasts().back(), "目的地不可达");
    EXPECT_EQ(sent(Packet_CountryWarMove), Texts{});
}

TEST_F(WarMap, ATeamInABloodWarCrossesEnemyLandAndRefusesOtherOrders) {
    open();
    warMap().PlayerMove(own, guangdu);
    pass(1);
    for (CityId city : {hanjia, yandao, CityId(96)}) pushCity(city, COUNTRY_TYPE_WEI);
    Packet_CountryWarStopHighOrder.ask(life, {yandao, {own}});
    pass(.1);
    EXPECT_EQ(sent(Packet_CountryWarMove).back(), "[0,10,2,[97,98]]");
    warMap().PlayerMove(own, pixian);
    EXPECT_EQ(toasts(), Texts{"血战尚未结束,无法移动"});
    walkTo(yandao);
    // The attacked city now belongs to the lord's kingdom. That must not turn the blood war into an order to
    // hold the city.
    waitUntil([&] { return !teams().highOrder(); }, 120);
    EXPECT_TRUE(front().owns(yandao));
    EXPECT_TRUE(teams().PlayerMove(own, hanjia));
}

TEST_F(WarMap, ChargeAndRetreatAcceptOnlyValidTargets) {
    open();
    pushCity(guangdu, COUNTRY_TYPE_SHU, COUNTRYWAR_CITY_BURN);
    pushCity(hanjia, COUNTRY_TYPE_WEI);
    warMap().zhaoji(guangdu);
    waitUntil([&] { return teams().GetCurWJCityTag(guangdu).size() == 2; });
    tapCity(*this, guangdu);
    pass(1);
    tap("btn_gz");
    tap("btn_2");
    EXPECT_EQ(markers(999), 1u);
    tapCity(*this, pixian);
    EXPECT_EQ(toasts(), Texts{"无法突进到郫县"});
    warMap().MoveToHeroPt(guangdu);
    pass(.6);
    for (auto head : {"img_head_1", "img_head_2"}) tap(head);
    tapCity(*this, hanjia);
    EXPECT_EQ(markers(999), 1u);
    tap("img_head_2");
    tapCity(*this, hanjia);
    EXPECT_EQ(sent(Packet_CountryWarMove).back(), "[1,8,1,[97]]");
    EXPECT_FALSE(find("12000/999"));

    warMap().tujin(guangdu);
    warMap().chetui(guangdu);
    EXPECT_EQ(markers(999), 2u); // only the targets of the retreat
    warMap().GetChooseWJ() = {own};
    tapCity(*this, chengdu);
    EXPECT_EQ(sent(Packet_CountryWarMove).back(), "[0,7,1,[100]]");
}

TEST_F(WarMap, TeamsKeepWalkingDuringBattlesAndInTheBackground) {
    open();
    warMap().PlayerMove(own, CityId(161));
    pass(.1);
    stage.push(std::make_unique<Scene>());
    pass(4);
    stage.pop();
    pass(0);
    EXPECT_EQ(teams().GetCurNode(own), guangdu);
    EXPECT_EQ(figure(own), teams().GetCurPt(own));

    stage.foreground.publish(roadTime(guangdu, CityId(99)) + roadTime(CityId(99), CityId(157)));
    pass(.3);
    EXPECT_EQ(teams().GetCurNode(own), CityId(157));
    EXPECT_EQ(teams().walkOf(own)->CurSpeed(), 1);

    // After a new login the team continues its walk.
    enter();
    goToWar(*this);
    EXPECT_TRUE(teams().walkOf(own));
    walkTo(CityId(161));
}

TEST_F(WarMap, UpdatesForMissingCitiesTeamsAndArmiesAreSkipped) {
    open();
    expectFault("which does not exist");
    TeamRecord stray = serverWar().teams.front();
    stray.TeamIndex = TeamId(3);
    stray.TeamCity = CityId(168);
    push(MS_C_BS_UPDATE_CORPS_DATA, std::vector{stray});
    push(MS_C_BS_COPRS_STOP, std::pair(own, CityId(999)));
    push(MS_C_BS_CORPS_BLOOD_RETURN, std::pair(own, CityId(-5)));
    push(MS_C_BS_EXPEDITION_DATA, std::vector{ExpeditionEvent{Grid(9), 99999, pixian}});
    push(MS_C_BS_CITY_STATE, std::array{101, 77, 0, 77});
    push(MS_C_FOG_STATUS_CHAGE, std::array{0, 9999, -1, 900});
    EXPECT_EQ(teams().all(), (std::vector{own, hired}));
    EXPECT_EQ(figure(own), placeOf(chengdu));
    tap("Button_Radar");
}

TEST_F(WarMap, RouteMarkersFollowTheRoadAndFadeBehindTheTeam) {
    open();
    Walk walk(chengdu, {guangdu, hanjia});
    auto& scene = stage.show();
    Node& land = scene.add<Node>();
    land.position = stage.visibleArea().middle() - placeOf(guangdu);
    auto& road = land.add<RoadMarkers>(walk);
    /// For each step of the walk, whether a marker is drawn there.
    auto drawn = [&] {
        Pixels pixels = *readPicture(stage.look((Folder().path / "road-markers").string()));
        std::vector<bool> steps;
        for (auto& step : walk.steps()) {
            Vec at = land.toStage(step.place);
            steps.push_back(pixels.at(int(at.x), pixels.height - int(at.y)) != black);
        }
        return steps;
    };
    auto bendsAhead = [&] {
        std::vector<bool> steps;
        for (auto& step : walk.steps()) steps.push_back(!step.city && steps.size() > walk.reached());
        return steps;
    };
    stage.pass(.15);
    EXPECT_EQ(std::ranges::count(drawn(), true), 2);
    stage.pass(3);
    EXPECT_EQ(drawn(), bendsAhead());

    walk.advance(walk.steps()[2].time + .01);
    road.follow(walk);
    stage.pass(.1);
    EXPECT_TRUE(drawn()[2]) << "it fades";
    stage.pass(1);
    EXPECT_EQ(drawn(), bendsAhead());
    road.finish();
    stage.pass(1);
    EXPECT_EQ(std::ranges::count(drawn(), true), 0);
}

// --- fog

TEST_F(WarMap, FogThatChangedOutOfViewIsUpToDateWhenSeenAgain) {
    open();
    FogId region = *front().fogOver(wuyang);
    auto cover = fmt::format("13000/{}", region.value + 1),
         marks = fmt::format("13000/{}", region.value + 101);
    auto lookAt = [&](CityId city) { warMap().MoveToHeroPt(city), pass(.6); };
    for (bool lifted : {false, true}) {
        lookAt(CityId(145));
        ASSERT_FALSE(find(cover) || find(marks));
        lifted ? warMap().state.Fun_UnlockMistyCity(region) : warMap().state.fogChanged.publish(region);
        lookAt(wuyang);
        EXPECT_EQ(std::pair(bool(find(cover)), bool(find(marks))), std::pair(!lifted, !lifted));
    }
}

TEST_F(WarMap, FogCanBeAttackedClearedAndEntered) {
    open();
    FogId region = *front().fogOver(wuyang);
    auto cover = fmt::format("13000/{}", region.value + 1),
         marks = fmt::format("13000/{}", region.value + 101);
    FogSlot& slot = serverWar().fog[region.value];
    slot.MonsterNums = 3; // an earlier attack has beaten one of four
    push(MS_C_FOG_STATUS_CHAGE, std::array<Count, 4>{region.value, slot.MistyIndex, 3, 75});
    tapCity(*this, wuyang);
    EXPECT_EQ(text("Label_MonsterNum"), "剩余队伍数量 : 3");
    for (auto head : {"Image_Window/Image_Teamer1", "Image_Window/Image_Teamer2"}) tap(head);
    tap("Button_Attack");
    EXPECT_EQ(toasts(), Texts{"请选择出战队伍"});
    for (auto head : {"Image_Window/Image_Teamer2", "Image_Window/Image_Teamer1"}) tap(head);
    server.refuseWith(Packet_CountryWarBeginMistyWar, {1, int(MistyWarResult::Mismatch)});
    tap("Button_Attack");
    EXPECT_EQ(toasts().back(), "没有队伍可出战");
    tap("Button_Attack");
    EXPECT_EQ(sent(Packet_CountryWarBeginMistyWar).back(), fmt::format("[{},2,[1,0]]", region.value));
    EXPECT_FALSE(find("Button_Attack"));

    waitUntil(
        [&] { return warMap().state.fog(region).WaitLock && teams().GetState(own) == E_PlayerState_Free; },
        90);
    tap("Panel_WarResult");
    EXPECT_TRUE(find(marks + "/spUnlock") && !find(marks + "/spAttack") && find(cover));
    EXPECT_EQ(shown<LoadingBar>(marks + "/Blood_LoadingBarBack")->percent, 0);
    auto before = codec::write(std::pair(lord().main, lord().items)).serialized();
    tapCity(*this, wuyang);
    EXPECT_TRUE(says("武阳的迷雾已经散去"));
    pass(1);
    EXPECT_FALSE(find(marks) || find(cover));
    EXPECT_NE(codec::write(std::pair(lord().main, lord().items)).serialized(), before) << "its reward";
    warMap().PlayerMove(own, wuyang);
    walkTo(wuyang);
}

TEST_F(WarMap, TeamsThatCannotAttackFogShowTheReason) {
    open();
    fillTeams(*this);
    push(MS_C_MERCENARY_STATE, 1, 0, 0);
    serverWar().contractsSent = {};
    TeamRecord& prisoner = *serverWar().teams.find(TeamId(2));
    prisoner.TeamState = E_PlayerState_Cell;
    prisoner.CellTime = stage.clock.now() + 600;
    pushTeam(lord(), prisoner);
    push(MS_C_BS_CORPS_STATE_RETURN, std::pair(3, E_PlayerState_Rest));
    tapCity(*this, wuyang);
    for (auto [number, words] :
         {std::pair{2, "已过期,无法出战"}, {3, "牢狱中,无法出战"}, {4, "队伍无法出战"}}) {
        auto chosen = fmt::format("Image_SelectFrame_{}", number);
        EXPECT_FALSE(find(chosen));
        tap(fmt::format("Image_Window/Image_Teamer{}", number));
        EXPECT_EQ(toasts().back(), words);
        EXPECT_FALSE(find(chosen));
    }
    EXPECT_TRUE(find("Image_SelectFrame_1"));

    push(MS_C_BS_CORPS_STATE_RETURN, std::pair(own, E_PlayerState_Fight));
    EXPECT_FALSE(find("Image_SelectFrame_1")) << "the team can no longer go";
    prisoner.CellTime = stage.clock.now();
    pass(2);
    EXPECT_FALSE(find("Image_Window/Image_Teamer3/Image_Cell")) << "the team has been released";
}

TEST_F(WarMap, ATapRemovesFogThatTheServerHasCleared) {
    open();
    FogId region = *front().fogOver(wuyang);
    serverWar().fog[region.value].MistyIndex = -1;
    push(MS_C_FOG_STATUS_CHAGE, std::array<Count, 4>{region.value, -1, 0, 0});
    auto cover = fmt::format("13000/{}", region.value + 1);
    EXPECT_FALSE(find(fmt::format("13000/{}", region.value + 101)));
    EXPECT_TRUE(find(cover));
    tapCity(*this, wuyang);
    pass(1);
    EXPECT_FALSE(find(cover));
    tapCity(*this, wuyang);
    EXPECT_TRUE(ringIsOpen());
}

// --- radar and tour

TEST_F(WarMap, TheRadarShowsTheWarAndMovesTheMap) {
    open();
    tap("Button_Radar");
    pushCity(pixian, COUNTRY_TYPE_HUANG, COUNTRYWAR_CITY_BURN);
    EXPECT_EQ(shown("Panel_Point/101")->tint, (Colour{202, 189, 39}));
    EXPECT_TRUE(find("Panel_Burn/101") && find("Panel_Attack/101"));
    EXPECT_LT((shown("Image_area")->position - shown("Panel_Point/100")->position).length(), 1);

    drag(TestStage::middle(*shown("Image_area")), TestStage::middle(*shown("Panel_Point/145")));
    EXPECT_TRUE(looksAt(CityId(145)));
    drag({570, 320}, {1130, 635});
    EXPECT_EQ(warMap().window().lowerLeft(), (Vec{4560, 3840}));

    push(MS_C_BS_WAR_COUNTRY_STATE, CountryPattern{4, 77, 3});
    EXPECT_EQ(text("Label_Info") + text("Label_CityNum"), "蜀魏争霸77");
    tap("899/Button_Radar");
    EXPECT_FALSE(find("Image_MapBg"));
    EXPECT_TRUE(find("12000"));
}

TEST_F(WarMap, TheRadarListsTheBlessingsOfEachTeam) {
    open();
    tap("Button_Radar");
    tap("Button_Show");
    for (auto [beast, count] : {std::pair{SpiritBeast_BaiHu, 3}, {SpiritBeast_ZhuQue, 15}})
        push(MS_C_BS_CORPS_MYTHICAL_CREATURES_INFO, std::array<int, 3>{1, beast, count});
    EXPECT_EQ(
        text("Panel_CiFu/Image_Teamer2/Label_Buff_1") + text("Panel_CiFu/Image_Teamer2/Label_Buff_2"), "30");
    EXPECT_FALSE(find("Panel_CiFu/Image_Teamer3"));
    tap("Image_Btn_SJ");
    EXPECT_TRUE(find("Panel_SJ") && !find("Panel_CiFu"));
    tap("Image_Btn_CiFu");
    tap("Panel_CiFu/Image_Teamer2");
    EXPECT_TRUE(says("战队免伤属性 + 15"));
}

TEST_F(WarMap, TheTourShowsTheCapitalsWithoutEnteringTheWar) {
    lord().main.nCountry = COUNTRY_TYPE_WU;
    enter();
    int done = 0;
    Fun_CameraMoveByMainCity(life, [&] { ++done; });
    for (auto [seconds, capital] : {std::pair{1.5, 190}, {3.5, 34}, {3.5, 100}, {3.9, 190}}) {
        pass(seconds);
        EXPECT_TRUE(stage.visibleArea().contains(Fun_GetWorldPosByCityID(CityId(capital))));
        EXPECT_TRUE(find(fmt::format("12000/{}", capital))) << capital;
        EXPECT_FALSE(openScreen(600)->children()[0]->child(13000)->visible) << "the tour shows no fog";
    }
    EXPECT_EQ(done, 0);
    pass(.2);
    EXPECT_EQ(done, 1);

    stage.resize({1024, 768});
    pass(.1);
    EXPECT_LE(openScreen(600)->position.y, stage.visibleArea().y) << "the land still fills the window";
    Fun_ExitCountryWarScene(), Fun_ExitCountryWarScene();
    EXPECT_FALSE(openScreen(600));
    EXPECT_EQ(sent(Packet_CountryWarLoadFinish), Texts{});
}

// --- the built-in server

TEST_F(WarMap, EveryKingdomCanAlwaysReachABurningCity) {
    enter();
    goToWar(*this);
    auto first = server_CountryWarAllMesDB->pack();
    for (int minutes = 0; minutes < 120; minutes += 4) {
        for (int second = 0; second < 240; ++second) stage.clock.set(stage.clock.now() + 1), settle();
        for (COUNTRY_TYPE kingdom : kingdoms) {
            Front seen{*server_CountryWarAllMesDB, *server_CountryWarMistyMesDB, kingdom};
            ASSERT_TRUE(std::ranges::any_of(cities(), [&](const CityRoadNode& city) {
                return seen.burns(city.CurNode) &&
                       !seen.PathFinding(GetMainCityByCountry(kingdom), city.CurNode).way.empty();
            })) << kingdom;
        }
    }
    for (const ExpeditionEvent& army : serverWar().armies)
        EXPECT_EQ(server_CountryWarExpeditionMesDB->get(army.Grid).CityID, army.CityID);
    EXPECT_NE(server_CountryWarAllMesDB->pack().states, first.states);
    EXPECT_NE(server_CountryWarAllMesDB->pack().owners, first.owners);
    EXPECT_TRUE(server_NoticeCustomDB);
}

} // namespace war
