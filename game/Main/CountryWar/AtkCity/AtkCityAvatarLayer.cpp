// The dialog in which the lord sends clones of one of his teams into a battle: as many as he can pay for.
#include <fmt/format.h>

#include <algorithm>

#include "game/Common/popup.h"
#include "game/Common/widgets.h"
#include "game/Main/CountryWar/AtkCity/AtkCitySceneLogic.h"
#include "game/Main/CountryWar/AtkCity/dialogs.h"
#include "game/Main/CountryWar/heads.h"
#include "game/Network/packet/siege.h"
#include "game/Rules/costs.h"

using namespace engine;

namespace war {

namespace {

/// How many clones the lord can afford. Only the first of the costs is checked.
Count GetEnoughMaxNum(const std::vector<ConsumeItemData>& costs) {
    return costs.empty() ? 0 : costs[0].ItemNum / std::max<Count>(1, costs[0].ItemNeedNum);
}

class AtkCityAvatarLayer : public Popup {
public:
    AtkCityAvatarLayer(Life& opener, const std::vector<TeamId>& teams, CityId city)
        : Popup(opener, "AvatarSelectLayer", "img_avatar_bg", "btn_back"), city(city) {
        showTeams(teams);
        showCost();
        clones.choose(1);
        clones.step(widget("btn_add"), 1);
        clones.step(widget("btn_add_ten"), 10);
        clones.step(widget("btn_sub"), -1);
        clones.step(widget("btn_sub_ten"), -10);
        onTap("btn_fs", [this] { ToServerAvatar(); });
    }

private:
    void showTeams(const std::vector<TeamId>& teams) {
        for (int place = 1; TeamId team : teams) {
            const TeamRecord* record = server_CountryWarTeamMesDB->find(team);
            if (!record) continue;
            auto& frame = widget<Sprite>(fmt::format("img_{}", place)); // {} = 1..4
            auto choose = [this, team, &frame] {
                chosen = team;
                widget("img_selected").position = frame.position;
            };
            frame.visible = true;
            MakeHeadIcon(frame, teamIcon(*record));
            ::onTap(frame, choose);
            if (place++ == 1) choose();
        }
    }

    void showCost() {
        setShown("Panel_gold", costs.size() > 1);
        if (costs.empty()) return;
        const ConsumeItemData& cost = costs.front();
        setPicture("img_fs_icon1", cost.IconPath);
        setPicture("img_fs_icon", cost.IconPath);
        setNumber("lable_fs_num", cost.Enough() ? cost.ItemNeedNum : 0);
        setNumber("lable_stay_num", cost.ItemNum);
        if (costs.size() > 1)
            setText("Panel_gold", fmt::format("另需{}{}", costs[1].ItemNeedNum, costs[1].Name));
    }

    void ToServerAvatar() {
        if (clones.count() == 0) return;
        Packet_Avatar.ask(opener, {chosen, clones.count(), city},
                          [](bool done) { createTimeLayer(done ? "分身成功" : "分身失败"); });
        remove();
    }

    const CityId city;
    const std::vector<ConsumeItemData> costs = GetExpendData(GetConsumeFenShenID());
    Stepper clones{widget<Label>("Label_32"), 0, GetEnoughMaxNum(costs)};
    TeamId chosen;
};

} // namespace

std::unique_ptr<Screen> CreateAvatarLayer(Life& opener, std::vector<TeamId> teams, CityId city) {
    return std::make_unique<AtkCityAvatarLayer>(opener, teams, city);
}

} // namespace war
