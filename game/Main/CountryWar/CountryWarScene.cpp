// Building, scrolling and leaving the map. taps.cpp handles taps on its cities.
#include "game/Main/CountryWar/CountryWarScene.h"

#include "game/Base/services.h"
#include "game/Common/home.h"
#include "game/Main/Corps/doors.h"
#include "game/Main/CountryWar/CityNode.h"
#include "game/Main/CountryWar/CountryWarRaderLayer.h"
#include "game/Main/CountryWar/MistyManager.h"
#include "game/Main/CountryWar/PlayerNode.h"
#include "game/Main/CountryWar/camera.h"
#include "game/Main/CountryWar/operations.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace war {

namespace {

constexpr int hudOrder = 1, hudTag = 2008, radarTag = 899;
constexpr int overLandTag = 950; ///< tag and z-order of `overLand` in the HUD: behind the HUD's dialog
constexpr TipId noLegion(1507);

/// The number of the first exit from the map. Each kingdom has two exits: first the one to the lord's city,
/// then the one to his legion.
constexpr int firstExit = 257;

} // namespace

CountryWarScene::CountryWarScene(CityId city)
    : Screen("Image/CountryWarLayer.json"),
      state(Stage::current().scheduler, Services::current().prompts),
      view(widget<ScrollView>("ScrollView_Map")),
      terrain(view.inner().replaceChild(std::make_unique<Terrain>(), Land)),
      radar(replaceChild(std::make_unique<CountryWarRaderLayer>(
                             state, [this](Vec point) { scrollTo(centredOn(point, view.size), 0); },
                             [this] { showRadar(false); }),
                         radarTag)) {
    showRadar(false);
    view.onScroll = [this](Scroll) { scrolled(); };
    view.onTouch = [this](const Touch& touch) {
        if (touch.phase == TouchPhase::Ended) closeRing();
    };
    life.keep(Stage::current().resized.listen([this] { fitScreen(window().middle()); }));
    life.keep(Stage::current().foreground.listen([this](double away) {
        state.teams.CountryWarEnterForeground(away);
    }));

    Init();
    InitExits();
    InitMisty();
    for (TeamId team; exists(team); ++team.value)
        view.inner().add(std::make_unique<PlayerNode>(state.teams, team, terrain.cityLayer()), TeamFigure,
                         TeamFigure + int(team.value));
    hud = &add(CreateCountryUILayer(*this), hudOrder, hudTag);
    overLand = &hud->replaceChild(std::make_unique<Node>(), overLandTag);

    if (!findCity(city)) city = state.teams.GetCurNode(TeamId(0));
    fitScreen(placeOf(city ? city : GetMainCityByCountry(GetPlayerCountry())));
}

void CountryWarScene::Init() {
    for (TableRow row : table("countrycity").rows()) {
        auto city = row.id<CityId>("CityID");
        if (Figure* town = terrain.town(city))
            setUpTown(*town, row.text("CityName"), [this, city] { tapped(city); });
        showCity(terrain, city, state.look(city));
    }
    life.keep(state.cityChanged.listen([this](CityId city) {
        showCity(terrain, city, state.look(city));
        if (hiddenPlate) hiddenPlate->visible = false;
    }));
}

void CountryWarScene::InitExits() {
    CityId tag(firstExit);
    for (COUNTRY_TYPE country : kingdoms)
        for (bool legion : {false, true}) {
            Figure* exit = terrain.town(tag);
            ++tag.value;
            if (!exit) continue;
            setUpTown(*exit, legion ? "返回军团" : "返回主城",
                      [this, legion] { legion ? toLegion() : MainCity(); });
            showFlag(*exit, country);
            radar.markExit(exit->position, country, legion);
        }
}

void CountryWarScene::InitMisty() {
    auto show = [this](FogId region) { showFog(terrain, region, state.fog(region)); };
    terrain.fogLayer().visible = true;
    for (FogId region; exists(region); ++region.value) show(region);
    life.keep(state.fogChanged.listen(show));
}

// --- what the screen shows

void CountryWarScene::fitScreen(Vec middle) {
    view.position = Stage::current().visibleOrigin();
    view.size = Stage::current().visibleSize();
    scrollTo(centredOn(middle, view.size), 0);
}

Rect CountryWarScene::window() const {
    return {-view.inner().position.x, -view.inner().position.y, view.size.width, view.size.height};
}

void CountryWarScene::scrollTo(Rect window, double seconds) {
    closeRing(); // it would move with its city, perhaps over the chat strip
    view.scrollTo(percentOf(window), seconds);
    scrolled();
}

void CountryWarScene::scrolled() {
    overLand->position = view.position + view.inner().position;
    terrain.show(window());
    radar.MoveToArea(window());
}

void CountryWarScene::MoveToPt(Vec point) { scrollTo(centredOnTeam(point, view.size), scrollTime); }

void CountryWarScene::MoveToHeroPt(CityId city) {
    if (findCity(city)) scrollTo(centredOn(placeOf(city), view.size), scrollTime);
}

void CountryWarScene::Radar() {
    RemoveAtkChooseLayer();
    if (radar.visible) return;
    showRadar(true);
    radar.PlayRadarAni();
}

/// The radar fills the screen, so the land is hidden while it is open.
void CountryWarScene::showRadar(bool shown) {
    radar.visible = shown;
    radar.setTreePaused(!shown);
    view.inner().visible = !shown;
    radarShown.publish(shown);
}

void CountryWarScene::guanzhan(bool shown) {
    view.visible = hud->visible = shown;
    closeRing();
}

// --- exits

void CountryWarScene::MainCity() { backToCity(); }

void CountryWarScene::toLegion() {
    if (!server_mainDB->nCorps) return ShowCommonTips(noLegion);
    HomeScene* home = HomeScene::host();
    if (home && (home->kind == HomeScene::Kind::Town || legion::ShowCorpsScene())) home->closeScreens();
}

} // namespace war
