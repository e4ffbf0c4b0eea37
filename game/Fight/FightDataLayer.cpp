// The length of each fighter's damage bar is relative to the highest damage that any fighter has dealt.
#include "game/Fight/FightDataLayer.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "game/Common/cells.h"
#include "game/Common/icons.h"
#include "game/Common/popup.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace fight {
namespace {

constexpr double growTime = 1; ///< seconds in which the bars grow
constexpr float nameRoom = 160;

class FightDataLayer : public Popup {
public:
    FightDataLayer(Life& opener, const std::vector<FightDamageStat>& rows)
        : Popup(opener, "Image/FightDataLayer.json", "Image_1", "Button_Close") {
        std::vector<std::optional<FightDamageStat>> own, enemy;
        for (const FightDamageStat& row : rows) {
            (IsNpc(row.m_PosID) ? enemy : own).push_back(row);
            largest = std::max(largest, row.m_Damage);
        }
        own.resize(std::max(own.size(), enemy.size()));
        enemy.resize(own.size());
        CellList(widget<ListView>("ListView_Damage"), "Image/ItemFightData.json")
            .fill(int(own.size()), [this, own, enemy](View row, int place) {
                show(row.subview("Image_Own"), own[std::size_t(place)]);
                show(row.subview("Image_Enemy"), enemy[std::size_t(place)]);
            });
    }

private:
    void show(View side, const std::optional<FightDamageStat>& stat) const {
        side.node().visible = stat.has_value();
        if (!stat) return;
        ThingInfo who = stat->monster ? infoOf(MonsterId(stat->m_TempID)) : infoOf(GeneralId(stat->m_TempID));
        side.setIcon("Image_Icon", Icon(who));
        bool lord = !IsNpc(stat->m_PosID) && table("job").getDataById(stat->m_TempID);
        side.setText("Label_name", lord ? std::string_view(server_mainDB->name) : who.name, nameRoom);
        side.setNumber("Label_damage", std::llround(stat->m_Damage));
        if (largest > 0)
            side.widget<LoadingBar>("Image_ProgressBar")
                .fillTo(float(100 * stat->m_Damage / largest), growTime);
    }

    double largest = 0;
};

} // namespace

void showFightData(Life& opener, const std::vector<FightDamageStat>& rows) {
    showPopup<FightDataLayer>(opener, layerFightData_Tag, rows);
}

} // namespace fight
