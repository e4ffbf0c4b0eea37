// What stands in for the war's operations until they are built: just enough to use the map.
#include "game/Main/CountryWar/operations.h"

#include "game/Main/CountryWar/CountryWarRaderLayer.h"
#include "game/Main/CountryWar/CountryWarScene.h"
#include "game/serverDB/siege.h"

using namespace engine;

namespace war {

std::unique_ptr<Node> CreateCountryUILayer(CountryWarScene& map) {
    auto hud = std::make_unique<Node>();
    auto& button = hud->add<Sprite>();
    button.name = "Button_Radar";
    button.size = {100, 100};
    button.position = {1070 - Stage::current().origin().x, 570};
    if (auto face = Layout::load("RadarButton")) showCountryBadge(View(button.add(std::move(face))));
    View(button).onTap([&map] { map.Radar(); });
    return hud;
}

std::unique_ptr<Node> CreateClickCityLayer(CountryWarScene&, CityId) { return std::make_unique<Node>(); }

std::unique_ptr<Node> ChooseAtkCity(CountryWarScene& map, CityEventState) {
    for (ListedTeam team : *server_getWarTCDB) map.GetChooseWJ().push_back(team.Type);
    return map.GetChooseWJ().empty() ? nullptr : std::make_unique<Node>();
}

void ToFogGuanZhan(CountryWarScene&, CityId, FogId) { createTimeLayer("观战尚未开放，敬请期待"); }

} // namespace war
