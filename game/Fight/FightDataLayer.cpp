// All bars are measured against the one who dealt the most, on whichever side he stood.
#include "game/Fight/FightDataLayer.h"

#include <algorithm>
#include <cmath>

#include "game/Common/icons.h"
#include "game/Common/popup.h"
#include "game/Common/widgets.h"

using namespace engine;

namespace fight {
namespace {

constexpr double growing = 1; ///< seconds

class FightDataLayer : public Popup {
public:
    FightDataLayer(Life& opener, const std::vector<FightDamageStat>& rows)
        : Popup(opener, "Image/FightDataLayer.json", "Image_1", "Button_Close") {
        std::vector<const FightDamageStat*> own, enemy;
        for (const FightDamageStat& row : rows) {
            (IsNpc(row.m_PosID) ? enemy : own).push_back(&row);
            largest = std::max(largest, row.m_Damage);
        }
        auto& list = widget<ListView>("ListView_Damage");
        own.resize(std::max(own.size(), enemy.size()));
        enemy.resize(own.size());
        for (std::size_t i = 0; i < own.size(); ++i) {
            auto row = Layout::load("Image/ItemFightData.json");
            if (!row) break;
            fill(widget("Image_Own", row.get()), own[i]);
            fill(widget("Image_Enemy", row.get()), enemy[i]);
            list.append(std::move(row));
        }
    }

private:
    void fill(Node& side, const FightDamageStat* stat) {
        side.visible = stat != nullptr;
        if (!stat) return;
        Thing who = stat->monster ? thing(MonsterId(stat->m_TempID)) : thing(GeneralId(stat->m_TempID));
        MakeHeadIcon(widget<Sprite>("Image_Icon", &side), Icon(who));
        widget<Label>("Label_name", &side).setText(who.name);
        widget<Label>("Label_damage", &side).setText(std::to_string(std::llround(stat->m_Damage)));
        if (largest > 0)
            widget<LoadingBar>("Image_ProgressBar", &side).fillTo(float(100 * stat->m_Damage / largest), growing);
    }

    double largest = 0;
};

} // namespace

void showFightData(Life& opener, const std::vector<FightDamageStat>& rows) {
    showPopup<FightDataLayer>(opener, layerFightData_Tag, rows);
}

} // namespace fight
