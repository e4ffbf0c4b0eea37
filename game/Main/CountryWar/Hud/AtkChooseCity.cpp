// Lets the player choose which teams charge or retreat from a city. At first, all teams that can go are
// selected. The map sends the selected teams when the player taps a target.
#include <fmt/format.h>

#include <algorithm>

#include "game/Common/colors.h"
#include "game/Main/CountryWar/AtkCity/AtkCityScene.h"
#include "game/Main/CountryWar/CountryWarScene.h"
#include "game/Main/CountryWar/heads.h"
#include "game/Main/CountryWar/operations.h"
#include "game/serverDB/siege.h"

using namespace engine;

namespace war {

namespace {

class AtkChooseCity : public Screen {
public:
    AtkChooseCity(CountryWarScene& map, CityEventState purpose) : Screen("ChooseWJLayer"), map(map) {
        if (purpose == E_CityEventState_Dart) {
            setText("Label_info", "请选择突进城市");
            setColour("Label_info", kit::red);
        }
        onTap("btn_cancel", [&map] { map.RemoveAtkChooseLayer(); });
        auto& chosen = map.GetChooseWJ();
        for (ListedTeam listed : *server_getWarTCDB) {
            TeamId team = listed.Type;
            if (!map.state.teams.has(team) || std::ranges::count(chosen, team)) continue;
            chosen.push_back(team);
            offer(team, chosen.size());
        }
    }

private:
    void offer(TeamId team, std::size_t place) {
        View head = subview(fmt::format("img_head_{}", place));                         // {} = 1..4
        Node& mark = widget(fmt::format("img_select_{}", place));                       // {} = 1..4
        setIcon(fmt::format("head_{}", place), teamIcon(map.state.teams.record(team))); // {} = 1..4
        head.node().visible = true;
        head.onTap([this, team, &mark] {
            mark.visible = !std::erase(map.GetChooseWJ(), team);
            if (mark.visible) map.GetChooseWJ().push_back(team);
        });
    }

    CountryWarScene& map;
};

} // namespace

std::unique_ptr<Node> ChooseAtkCity(CountryWarScene& map, CityEventState purpose) {
    return checkAnyCanGo(purpose) ? std::make_unique<AtkChooseCity>(map, purpose) : nullptr;
}

} // namespace war
