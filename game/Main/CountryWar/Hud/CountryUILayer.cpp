// The HUD lives as long as the map and listens even while the lord is elsewhere: when a high order ends, its
// result opens in his city or his legion's town.
#include "game/Main/CountryWar/Hud/CountryUILayer.h"
#include "game/Main/Chat/doors.h"

#include <fmt/format.h>

#include "game/Common/home.h"
#include "game/Main/Corps/doors.h"
#include "game/Main/CountryReward/doors.h"
#include "game/Main/CountryWar/AtkCity/dialogs.h"
#include "game/Main/CountryWar/CountryWarRaderLayer.h"
#include "game/Main/CountryWar/CountryWarScene.h"
#include "game/Main/CountryWar/Hud/CountryChildLayer.h"
#include "game/Main/CountryWar/operations.h"
#include "game/Main/MissionNormal/doors.h"
#include "game/Network/packet/war.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace war {

static constexpr TipId noLegion{1507};
static constexpr int dialogOrder = 1001, dialogTag = 1990, resultTag = 100;

CountryUILayer::CountryUILayer(CountryWarScene& map) : Screen("CountryWarUILayer"), map(map) {
    chat::ShowChatlayer(*this);
    wireButtons();
    for (TeamId team; exists(team); ++team.value)
        heads.emplace_back(map, subview(fmt::format("Image_Teamer{}", team.value + 1)), team); // {} = 1..4

    life.keep(server_MissionPromptDB.changed.listen([this](Change) { SetRedPointState(); }));
    life.keep(map.highOrderWanted.listen([this](CityId city) { openOrder(city); }));
    life.keep(map.state.teams.orderChanged.listen([this] { followOrder(); }));
    life.keep(server_BloorOrDefenseResultDB.changed.listen([this](Change) { orderEnded(); }));
    life.keep(warTeamsArrived.listen([this] { updateOrder(); }));
    SetRedPointState();
    followOrder();
}

void CountryUILayer::wireButtons() {
    onTap("Button_Reward", [] { warrewards::ShowCountryReward(); });
    onTap("Button_Event", [] { missions::ShowMissions(Mission_CountryWar); });
    onTap("Button_Animal", [this] { openTemple(); });
    onTap("Button_Army", [this] { map.toLegion(); });
    onTap("Button_MainCity", [this] { map.MainCity(); });
    onTap("Image_Show", [this] {
        if (dialog()) dialog()->visible = true;
    });

    showCountryBadge(subview("Button_Radar"));
    onTap("Button_Radar", [this] { map.Radar(); });
    life.keep(map.radarShown.listen([this](bool shown) { setShown("Button_Radar", !shown); }));
}

void CountryUILayer::openTemple() {
    if (!server_mainDB->nCorps) return ShowCommonTips(noLegion);
    legion::CreateSpiriteLayer();
}

void CountryUILayer::SetRedPointState() {
    setShown("Image_Point", server_MissionPromptDB->GetRedPointStateByCWar());
}

// The high order.

CountryChildLayer* CountryUILayer::dialog() const { return child<CountryChildLayer>(dialogTag); }

void CountryUILayer::openOrder(CityId city) {
    auto showTag = [this](std::string_view text) { SetBtnBloodOrDefense(text); };
    if (!dialog())
        add(std::make_unique<CountryChildLayer>(map.state.teams, city, showTag), dialogOrder, dialogTag);
    dialog()->visible = true;
}

void CountryUILayer::followOrder() {
    if (dialog() || !map.state.teams.highOrder()) return;
    openOrder(map.state.teams.highOrder()->city);
    dialog()->visible = false;
}

void CountryUILayer::updateOrder() {
    bool open = dialog() && dialog()->visible;
    if (map.state.teams.highOrder()) {
        removeChild(dialogTag);
        followOrder();
        dialog()->visible = open;
    } else if (dialog() && dialog()->state() == E_BeginBtn_StopWar) {
        dialog()->RefreshOverUI();
    } else if (!open) {
        removeChild(dialogTag);
    }
}

void CountryUILayer::orderEnded() {
    if (dialog()) dialog()->RefreshOverUI();
    // If the result of an earlier order is still open, it redraws itself.
    if (HomeScene* home = HomeScene::host(); home && !orderResult)
        orderResult = home->showInFront(CreateAtkWarResultLayer(TYPE_RESULT_ORDER), resultTag);
}

void CountryUILayer::SetBtnBloodOrDefense(std::string_view text) {
    setShown("Image_Show", !text.empty());
    setText("Image_Show", text);
}

std::unique_ptr<Node> CreateCountryUILayer(CountryWarScene& map) {
    return std::make_unique<CountryUILayer>(map);
}

} // namespace war
