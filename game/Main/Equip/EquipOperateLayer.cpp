// The open tab is a screen of its own inside this one. It is replaced when the player selects a tab or pages
// to another piece, which ends its animations and drops the callbacks of its requests.
#include "game/Main/Equip/EquipOperateLayer.h"

#include <utility>

#include <fmt/format.h>

#include "game/Main/CoinBar/CoinInfoBar.h"
#include "game/Main/Equip/EquipStrengthenLogic.h"
#include "game/Main/Equip/views.h"
#include "game/Main/MainBtnLayer.h"
#include "game/Session/session.h"
#include "game/serverDB/matrix.h"

namespace equipment {

namespace {

enum Tab { strengthenTab, reforgeTab, refineTab };

/// An operation on one kind of equipment, and the tab that performs it.
struct Operation {
    E_LAYER_OPERATER subject;
    Tab tab;
    EnumLayerType coinBar;
    std::unique_ptr<Screen> (*make)(EquipOperateLayer&);
};
constexpr Operation operations[] = {
    {E_LAYER_OPERATER_EQUIP, strengthenTab, EnumLayerType_EquipQH, createStrengthenEquip},
    {E_LAYER_OPERATER_EQUIP, reforgeTab, EnumLayerType_EquipXiLian, CreateXilianEquip},
    {E_LAYER_OPERATER_TREASURE, strengthenTab, EnumLayerType_TreasureQH, createTreasureStrengthen},
    {E_LAYER_OPERATER_TREASURE, refineTab, EnumLayerType_TreasureJL, CreateTreasureRefine},
    {E_LAYER_OPERATER_LINGBAO, strengthenTab, EnumLayerType_LingBao, CreateLingBaoStrengthen}};

const Operation* operationOn(Grid grid, int tab) {
    E_BAGITEM_TYPE kind = GetTypeByGrid(grid);
    E_LAYER_OPERATER subject =
        kind == E_BAGITEM_TYPE_TREASURE  ? E_LAYER_OPERATER_TREASURE
        : kind == E_BAGITEM_TYPE_LINGBAO ? E_LAYER_OPERATER_LINGBAO
                                         : E_LAYER_OPERATER_EQUIP;
    for (const Operation& operation : operations)
        if (operation.subject == subject && operation.tab == tab) return &operation;
    return nullptr;
}

} // namespace

EquipOperateLayer::EquipOperateLayer(Grid first, E_OPERATER operation, std::optional<ENUM_TYPE_BOX> box,
                                     std::function<void(Grid)> paged)
    : Screen("EquipOperateLayer"),
      grid(first),
      box(box),
      paged(std::move(paged)),
      tabs({&widget("box_qh_epoperate"), &widget("box_xl_epoperate"), &widget("box_jl_epoperate")},
           [this](int) { ToLayerByType(); }) {
    onTap("btn_back_ep_oper", [this] { remove(); });
    onTap("btn_page_l", [this] { page(-1); }).visible = box.has_value();
    onTap("btn_page_r", [this] { page(1); }).visible = box.has_value();
    setShown("box_xl_epoperate", operationOn(grid, reforgeTab));
    setShown("box_jl_epoperate", operationOn(grid, refineTab));

    Tab tab = strengthenTab;
    for (Tab other : {reforgeTab, refineTab})
        if (operation == E_OPERATER_XILIAN && operationOn(grid, other)) tab = other;
    tabs.choose(tab);
    tabs.mayOpen = [this](int wanted) { return wanted == strengthenTab || CheckXLJL(grid); };
    AddCoinBar(*this, operationOn(grid, tab)->coinBar);
    createMainBtnLayer(*this);

    auto card = [this](Change) { updateEquipInfo(shownLevel); };
    life.keep(server_mainDB.changed.listen(card));
    life.keep(server_matrixDB.changed.listen(card));
    life.keep(server_equipDB.changed.listen([this](Change) { onEquipmentChanged(); }));
    life.keep(Session::current().network.reconnected.listen([this] { reconnected = true; }));
}

void EquipOperateLayer::onEquipmentChanged() {
    if (!CheckBHaveEquipByGrid(grid)) return remove();
    // Normally the tab itself requested the change and animates it. It has to be rebuilt if the reply was
    // lost with the connection, or if another screen changed the piece while this one was covered.
    bool elsewhere = std::exchange(reconnected, false) || !onStage();
    if (std::exchange(known, server_equipDB->get(grid)) != server_equipDB->get(grid) && elsewhere)
        ToLayerByType();
}

void EquipOperateLayer::updateEquipInfo(int level) {
    shownLevel = level;
    drawCard(*this, grid, level);
    setText("img_lv_bg", fmt::format("{}/{}", level, GetQHLimitLvByGrid(grid, *server_mainDB)));
}

void EquipOperateLayer::UpdateBtn() { tabs.choose(strengthenTab); }

void EquipOperateLayer::ToLayerByType() {
    known = server_equipDB->get(grid);
    updateEquipInfo(std::max(0, GetCurLvByGird(grid)));
    if (const Operation* operation = operationOn(grid, tabs.chosen()))
        replaceChild(operation->make(*this), layerEquipStrengthen_Tag);
}

void EquipOperateLayer::page(int step) {
    Grid next = pageFrom(grid, *box, step);
    if (!next) return;
    grid = next;
    ToLayerByType();
    engine::callBack(paged, grid);
}

} // namespace equipment
