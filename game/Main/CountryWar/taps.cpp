// What a tap on a city of the map does: it is refused, opens the ring around the city, attacks or lifts its
// fog, or chooses the target of a charge or a retreat.
#include <utility>

#include <fmt/format.h>

#include "game/Main/CountryWar/AniNode.h"
#include "game/Main/CountryWar/CityNode.h"
#include "game/Main/CountryWar/CountryWarScene.h"
#include "game/Main/CountryWar/MistyManager.h"
#include "game/Main/CountryWar/camera.h"
#include "game/Main/CountryWar/operations.h"
#include "game/Main/CountryWar/terrain.h"
#include "game/Network/packet/siege.h"

using namespace engine;

namespace war {

static constexpr Vec ringCorner{-150, -150}, chooserCorner{-170, -105};
static constexpr int roadDisplay = 999; ///< tag of the markers on the roads to all targets, on the city layer

void CountryWarScene::tapped(CityId city) {
    CityTap meaning = front().meaningOfTap(city);
    switch (meaning) {
        case CityTap::Shielded: return createTimeLayer("城池被锁定,请先攻打周边城市");
        case CityTap::FogCentre: return Fun_InitMistyInfoLayer(*this, life, *front().fogOver(city));
        case CityTap::Fogged: return createTimeLayer("城池被迷雾覆盖，无法到达。");
        case CityTap::EnemyCapital: return createTimeLayer("敌国主城,无法攻打");
        case CityTap::Peace:
        case CityTap::Contested: break;
    }
    scrollTo(
        withRoomForRing(window(), placeOf(city), terrain.town(city)->boundingBox().lowerLeft()), scrollTime);
    if (choice.mode != E_CityEventState_Normal) return chosen(city);
    if (meaning == CityTap::Peace) return openRing(city);
    Packet_GetCityFightCountryInfo.ask(life, {city}, [this, city] { openRing(city); });
}

void CountryWarScene::openRing(CityId city) {
    closeRing();
    auto ring = CreateClickCityLayer(*this, city);
    if (!ring) return;
    overLand->replaceChild(std::move(ring), Ring).position = ringPlace(placeOf(city)) + ringCorner;
    hiddenPlate = namePlate(*terrain.town(city));
    if (hiddenPlate) hiddenPlate->visible = false;
}

void CountryWarScene::closeRing() {
    overLand->removeChild(Ring);
    if (auto plate = std::exchange(hiddenPlate, {})) plate->visible = true;
}

void CountryWarScene::PlayerMove(TeamId team, CityId city) {
    state.teams.PlayerMove(team, city);
    closeRing();
}

void CountryWarScene::zhaoji(CityId city) {
    for (TeamId team : state.teams.all()) state.teams.PlayerMove(team, city);
    closeRing();
}

void CountryWarScene::xuezhan(CityId city) {
    closeRing();
    highOrderWanted.publish(city);
}

void CountryWarScene::WatchMistyWar(TeamId team) {
    FogId region = state.teams.record(team).TeamMistyIndex;
    if (state.fog(region).covered()) ToFogGuanZhan(*this, state.fog(region).centre(), region);
}

// --- charge and retreat

void CountryWarScene::choose(CityId city, CityEventState mode) {
    guanzhan(true);
    RemoveAtkChooseLayer();
    auto targets = front().targetsFrom(city, mode);
    if (targets.empty())
        return createTimeLayer(mode == E_CityEventState_Dart ? "没有可突进的城池" : "没有可撤退的城池");
    auto chooser = ChooseAtkCity(*this, mode);
    if (!chooser) return;
    overLand->replaceChild(std::move(chooser), Chooser).position = placeOf(city) + chooserCorner;
    choice.mode = mode;
    choice.from = city;
    choice.targets = std::move(targets);
    Node& roads = terrain.cityLayer().add(std::make_unique<Node>(), -1, roadDisplay);
    for (CityId target : choice.targets) roads.add<RoadMarkers>(Walk(city, {target}));
}

void CountryWarScene::chosen(CityId target) {
    bool charge = choice.mode == E_CityEventState_Dart;
    ToGetWarTCList(life, *this, choice.from, choice.mode, [=, this] {
        if (!std::ranges::count(choice.targets, target))
            return createTimeLayer(
                fmt::format("{}{}", charge ? "无法突进到" : "无法撤退到", GetCityNameByCityID(target)));
        if (choice.teams.empty()) return;
        for (TeamId team : choice.teams) state.teams.PlayerMove(team, target, purposeOf(choice.mode));
        RemoveAtkChooseLayer();
    });
}

void CountryWarScene::RemoveAtkChooseLayer() {
    overLand->removeChild(Chooser);
    terrain.cityLayer().removeChild(roadDisplay);
    choice = {};
}

} // namespace war
