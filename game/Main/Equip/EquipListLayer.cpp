// The list is redrawn when a cache changes, even while a piece's details cover it. The tutorial finds a cell
// by the template id (EquipId) of its piece.
#include "game/Main/Equip/EquipListLayer.h"

#include <algorithm>

#include <fmt/format.h>

#include "game/Common/StackScene.h"
#include "game/Common/finger.h"
#include "game/Common/icons.h"
#include "game/Common/widgets.h"
#include "game/Main/Equip/EquipLogic.h"
#include "game/Main/Equip/EquipPropertyData.h"
#include "game/Main/Equip/EquipPropertyLayer.h"
#include "game/Main/Equip/EquipStrengthenLogic.h"
#include "game/Main/MainBtnLayer.h"
#include "game/Network/packet/matrix.h"

using namespace engine;

namespace equipment {

namespace {

constexpr auto forFood = ENUM_EQUIP_LAYER_OPRATER_TYPE_TREASURE_SLECTED,
               forSlot = ENUM_EQUIP_LAYER_OPRATER_TYPE_MATRIX_EQUIP;
constexpr float nameRoom = 250;

std::vector<ENUM_TYPE_BOX> boxesFor(const Purpose& purpose) {
    if (purpose.mode == forFood) return {ENUM_TYPE_BOX_TREASURE};
    if (purpose.mode != forSlot)
        return {ENUM_TYPE_BOX_EQUIPED, ENUM_TYPE_BOX_EQUIP, ENUM_TYPE_BOX_TREASURE, ENUM_TYPE_BOX_LINGBAO};
    if (purpose.position == guardianPosition) return {ENUM_TYPE_BOX_EQUIPED, ENUM_TYPE_BOX_LINGBAO};
    return {ENUM_TYPE_BOX_EQUIPED,
            purpose.slot < firstTreasureSlot ? ENUM_TYPE_BOX_EQUIP : ENUM_TYPE_BOX_TREASURE};
}

/// The layout's tabs with their captions. If there is only one tab, it is hidden.
std::vector<Node*> tabsFor(View screen, const std::vector<ENUM_TYPE_BOX>& boxes) {
    std::vector<Node*> tabs{&screen.widget("box_wujianglist_all"), &screen.widget("box_wujianglist_before"),
                            &screen.widget("box_wujianglist_mid"), &screen.widget("box_wujianglist_after")};
    for (std::size_t i = 0; i < tabs.size(); ++i) {
        tabs[i]->visible = i < boxes.size() && boxes.size() > 1;
        if (tabs[i]->visible) setCaption(*tabs[i], ENUM_STRING[boxes[i]]);
    }
    return tabs;
}

} // namespace

EquipListLayer::EquipListLayer(Purpose purpose, std::vector<Grid> food, Picked picked)
    : Screen("EquipListLayer"),
      purpose(purpose),
      food(std::move(food)),
      picked(std::move(picked)),
      boxes(boxesFor(purpose)),
      tabs(tabsFor(*this, boxes), [this](int) {
          UpdateList();
          cells.scrollTo(0);
      }) {
    onTap("btn_wujianglist_back", [this] { remove(); });
    setText("label_hint", purpose.mode == forFood   ? "请选择要强化的宝物"
                          : purpose.mode == forSlot ? "请选择需要的装备"
                                                    : "");
    createMainBtnLayer(*this);
    life.keep(server_equipDB.changed.listen([this](Change) { UpdateList(); }));
    life.keep(server_matrixDB.changed.listen([this](Change) { UpdateList(); }));
    tabs.choose(purpose.mode == forSlot ? 1 : 0);
}

void EquipListLayer::UpdateList() {
    auto pieces = GetListDataByType(boxes[tabs.chosen()], purpose);
    setShown("label_nothing", pieces.empty());
    cells.fill(pieces, [this](View cell, Grid grid) { drawCell(cell, grid); });
}

void EquipListLayer::drawCell(View cell, Grid grid) {
    std::string attributes;
    for (const Bonus& bonus : GetBaseInfo(grid, GetCurLvByGird(grid)))
        attributes += fmt::format("{}{}    ", bonus.name, GetStrValueBase(bonus));
    auto wearer = GetEquipedName(grid);

    cell.setIcon("img_head", equipIcon(grid));
    cell.setText("Label_name", GetEquipNameByGrid(grid), nameRoom);
    cell.setNumber("label_pinji", GetColorLvByGrid(grid));
    cell.setText("label_attributes", attributes);
    cell.setShown("img_bg_equip", wearer.has_value());
    cell.setText("label_name_ep", wearer.value_or(""), nameRoom);
    cell.setShown("img_picked", std::ranges::count(food, grid) > 0);
    setSubject(cell.node(), GetTempID(grid));
    cell.onTap([this, cell, grid] { choose(cell, grid); }, false);
}

void EquipListLayer::choose(View cell, Grid grid) {
    if (purpose.mode == forFood)
        toggle(cell, grid);
    else if (purpose.mode != forSlot)
        PushUILayer<EquipPropertyLayer>(
            layerEquipProperty_Tag, grid, E_LAYER_TYPE_EQUIP, Slot(), boxes[tabs.chosen()]);
    else if (CheckBEquip(grid, purpose.position, purpose.slot))
        SendMatrixToServer(life, [this] { remove(); });
}

void EquipListLayer::toggle(View cell, Grid grid) {
    if (CheckBEquipedByGird(grid)) return createTimeLayer("已经装备的物品不能添加");
    bool added = std::erase(food, grid) == 0 && food.size() < mostFood;
    if (added) food.push_back(grid);
    cell.setShown("img_picked", added);
    callBack(picked, food);
}

} // namespace equipment
