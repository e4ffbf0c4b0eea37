// The teams of one side in a watched battle, in pages. The page number comes from the server's reply, not
// from the request.
#include <fmt/format.h>

#include <algorithm>

#include "game/Common/cells.h"
#include "game/Common/colors.h"
#include "game/Common/popup.h"
#include "game/Main/CountryWar/AtkCity/AtkCitySceneLogic.h"
#include "game/Main/CountryWar/AtkCity/dialogs.h"
#include "game/Network/packet/siege.h"

using namespace engine;

namespace war {

namespace {

Colour GetColorByType(ArmyKind kind) {
    switch (kind) {
        case EnumTypeName_E_Mercenaries: return kit::orange;
        case EnumTypeName_E_Guard: return kit::blue;
        case EnumTypeName_E_Clone: return kit::purple;
        default: return {255, 217, 7};
    }
}

class AtkCityArmyInfoLayer : public Popup {
public:
    AtkCityArmyInfoLayer(Life& opener, WarSide side, WatchMode mode)
        : Popup(opener, "AtkCityWarInfoLayer", "img_window", "btn_close"), side(side), mode(mode) {
        setText("label_title", side == WarSide::Attackers ? "攻方兵力" : "守方兵力");
        onTap("Panel_war_info", [this] { remove(); }, false);
        onTap("img_page_l", [this] {
            if (page > 1) turnTo(page - 1);
        });
        onTap("img_page_r", [this] {
            if (page < pages) turnTo(page + 1);
        });
        UpdateArmyInfo();
    }

private:
    void turnTo(int wanted) {
        ToGetNextPageData(life, mode, side, wanted, [this] { UpdateArmyInfo(); });
    }

    void UpdateArmyInfo() {
        constexpr float nameRoom = 180;
        constexpr int mostPages = 99'999;
        const WarList& army = *server_getWarList;
        page = std::clamp(army.page, 1, mostPages);
        pages = GetPageTotal(army.teams);
        setNumber("label_num", army.teams);
        setText("Label_page", fmt::format("{}/{}", page, pages));
        Count first = (page - 1) * teamsOnPage + 1;
        rows.fill(int(army.list.size()), [teams = army.list, first](View row, int place) {
            const WarListRecord& team = teams[std::size_t(place)];
            row.setNumber("lable_num", first + place);
            row.setText("lable_lv", fmt::format("Lv:{}", team.lv));
            row.setText("lable_name", team.nameTeam, nameRoom);
            row.setText("lable_name_own", team.nameSelf, nameRoom);
            row.setColour("lable_name_own", GetColorByType(team.nType));
            row.setText("lable_state", GetStateStr(team.state));
        });
        rows.scrollTo(0);
    }

    const WarSide side;
    const WatchMode mode;
    int page = 1;
    Count pages = 0;
    CellList rows{widget<ListView>("listview_war"), "InfoItem"};
};

} // namespace

void ToGetNextPageData(Life& life, WatchMode mode, WarSide side, int page, std::function<void()> then) {
    Packet_GetWarList.ask(life, {mode, side, page}, std::move(then), [](int code) {
        if (code != connectionLost) createTimeLayer("当前激战已结束");
    });
}

std::unique_ptr<Screen> CreateArmyInfoLayer(Life& opener, WarSide side, WatchMode mode) {
    return std::make_unique<AtkCityArmyInfoLayer>(opener, side, mode);
}

} // namespace war
