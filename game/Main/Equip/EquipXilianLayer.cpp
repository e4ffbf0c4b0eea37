// The tab for reforging. It lists the bonuses with their limits or, after a reforge, with the changes that
// the player can accept or reject. While the player chooses a plan or the number of reforges, the choices
// replace the list.
#include <algorithm>
#include <cmath>

#include <fmt/format.h>

#include "game/Common/colors.h"
#include "game/Common/popup.h"
#include "game/Common/sources.h"
#include "game/Main/ChargeVIP/counts.h"
#include "game/Main/Equip/EquipOperateLayer.h"
#include "game/Main/Equip/EquipXilianLogic.h"
#include "game/Main/Equip/views.h"
#include "game/Network/packet/equip.h"
#include "game/Rules/things.h"

using namespace engine;

namespace equipment {

namespace {

/// Tips that ask whether to discard the proposed changes, one for each entry of `xilianTimes`.
constexpr TipId discardQuestions[] = {TipId(106), TipId(107), TipId(108)};

int placeOfTimes() { return int(std::ranges::find(xilianTimes, GetXLTimes()) - xilianTimes.begin()); }

/// Explains how strengthening raises the limits of the bonuses.
class EquipXilianInfo : public Popup {
public:
    EquipXilianInfo(Life& opener, EquipOperateLayer& screen)
        : Popup(opener, "Up_Xilian_Info", "Panel_rules", "btn_close") {
        onTap("btn_go_qh", [this, &screen] {
            remove();
            screen.UpdateBtn();
        });
    }
};

/// The proposed change of each attribute, 0 if there is none.
std::vector<double> changesOf(const std::vector<Reforged>& proposals) {
    std::vector<double> changes;
    for (const Reforged& one : proposals) changes.push_back(nthOrEmpty(one, 1));
    return changes;
}

Count roundedDown(double change) {
    constexpr double most = 1e9;
    return Count(std::clamp(std::floor(change), -most, most));
}

void drawPrice(View price, const ConsumeItemData& cost) {
    price.setPicture("img_icon", cost.ItemId ? cost.IconPath : smallIcon(cost.coin()));
    price.setNumber("label_need", cost.ItemNeedNum);
}

class EquipXilianLayer : public Screen {
public:
    explicit EquipXilianLayer(EquipOperateLayer& screen);

private:
    void refresh();
    void drawLine(View row, const XilianLine& line);
    void ShowExpendXL();
    void offerPlans();

    void reforge();
    void ToXiLian();
    void settle(bool keep);

    const Grid grid;
    std::optional<std::vector<double>> changes = GetListVauledByGird(grid);
    bool planning = false;
    std::vector<Node*> planButtons{&widget("btn_normal"), &widget("btn_mid"), &widget("btn_high")};
    Tabs plans{planButtons, [this](int place) { choosePlan(xilianPlans[place].id), refresh(); }};
    Tabs times{{&widget("box_1"), &widget("box_2"), &widget("box_3")},
               [this](int place) { chooseTimes(xilianTimes[place]), refresh(); }};
};

EquipXilianLayer::EquipXilianLayer(EquipOperateLayer& screen) : Screen("Equip_Xilian"), grid(screen.piece()) {
    onTap(
        "btn_up_xl", [this, &screen] { showPopup<EquipXilianInfo>(life, layerEquipOperateTag + 1, screen); });
    onTap("btn_gg", [this] { planning = !planning, refresh(); });
    onTap("btn_xl", [this] { reforge(); });
    onTap("btn_change", [this] { settle(true); });
    onTap("btn_cancel", [this] { settle(false); });
    life.keep(server_mainDB.changed.listen([this](Change) { ShowExpendXL(); }));
    life.keep(server_itemDB.changed.listen([this](Change) { ShowExpendXL(); }));
    offerPlans();
}

// Drawing.

void EquipXilianLayer::offerPlans() {
    for (std::size_t place = 0; place < xilianPlans.size(); ++place) {
        const XilianPlan& plan = xilianPlans[place];
        View button(*planButtons[place]);
        button.setText("label_plan", plan.name);
        fillRows(button.widget("Panel_prices"), GetXLExpendTableByXLID(grid, plan.id), drawPrice);
        if (plan.gate) markWhileLocked(life, button.node(), *plan.gate);
    }
    plans.choose(int(&GetPlanType() - xilianPlans.data()));
    times.choose(placeOfTimes());
    plans.mayOpen = [this](int place) {
        auto gate = xilianPlans[place].gate;
        return !gate || vip::checkUnlocked(life, *gate);
    };
}

void EquipXilianLayer::refresh() {
    setShown("Panel_before_xl", !planning);
    setShown("Panel_change", planning);
    setText("btn_gg", planning ? "返回洗炼界面" : "更换默认方案");
    setText("btn_xl", changes ? "继续洗炼" : "洗炼");
    setShown("btn_change", changes.has_value());
    setShown("btn_cancel", changes.has_value());
    fillRows(widget("Panel_before_xl"), GetDataByXLInfo(grid),
             [this](View row, const XilianLine& line) { drawLine(row, line); });
    ShowExpendXL();
}

void EquipXilianLayer::drawLine(View row, const XilianLine& line) {
    row.setPicture("img_type", GetIconPath(line.Type));
    row.setText("label_name", line.base.name);
    row.setText("label_value", line.own && line.base.value != 0 ? line.base.text() : "");
    row.setProgress("pro_bar", line.XLValue, line.LimitValue);
    row.setText("pro_bar", line.XLValue == 0 ? "" : fmt::format("{:+}", line.XLValue));

    bool full = line.BLimitMax();
    Count change = changes && !full ? roundedDown(nthOrEmpty(*changes, Count(line.entry) + 1)) : 0;
    row.setShown("img_limit", full);
    row.setText("label_max", full || changes ? "" : fmt::format("MAX {}", line.LimitValue));
    row.setShown("label_change", change != 0);
    row.setShown("img_change", change != 0);
    row.setText("label_change", fmt::format("{:+}", change));
    row.setColour("label_change", change > 0 ? kit::pine : kit::wine);
    row.setPicture(
        "img_change", change > 0 ? "Image/imgres/common/arrow_up.png" : "Image/imgres/common/arrow_down.png");
}

void EquipXilianLayer::ShowExpendXL() {
    Costs costs = GetXLExpendTableByXLID(grid, GetPlanType().id);
    int many = GetXLTimes();
    View panel = subview("Panel_xl_before");
    fillRows(panel.widget("Panel_prices"), costs, [many](View price, const ConsumeItemData& cost) {
        drawPrice(price, cost);
        price.setColour("label_need", affordable({cost}, many) ? kit::green : kit::red);
        RegisteGuide(price.widget("img_icon"), cost.ItemId ? Source(cost.ItemId) : Source(cost.coin()));
    });
    panel.setText("label_times", fmt::format("X{}", many));
    panel.setColour("label_times", affordable(costs, many) ? kit::green : kit::red);
    setText("label_xl_type", GetPlanType().name);
}

// Reforging.

void EquipXilianLayer::reforge() {
    if (!changes || !CheckFirstXL()) return ToXiLian();
    confirm(life, discardQuestions[placeOfTimes()], {}, [this] {
        agreeToDiscard();
        ToXiLian();
    });
}

void EquipXilianLayer::ToXiLian() {
    if (!CheckBCanXilian(grid)) return;
    Packet_EquipXiLian.ask(
        life, {grid, GetPlanType().id, GetXLTimes()}, [this](const std::vector<Reforged>& proposals) {
            changes = changesOf(proposals);
            planning = false;
            refresh();
            // A double tap must not discard these proposals unseen and pay for the next ones.
            Stage::current().touches.requirePause(widget("btn_xl"));
        });
}

void EquipXilianLayer::settle(bool keep) {
    Packet_EquipXiLianResult.ask(life, {grid, keep}, [this] {
        changes.reset();
        planning = false;
        refresh();
    });
}

} // namespace

std::unique_ptr<Screen> CreateXilianEquip(EquipOperateLayer& screen) {
    return std::make_unique<EquipXilianLayer>(screen);
}

} // namespace equipment
