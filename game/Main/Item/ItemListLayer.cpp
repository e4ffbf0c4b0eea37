// The screen only stores the grid of the selected object, and is redrawn when a cache changes. If that object
// is no longer there, the first one is selected.
#include "game/Main/Item/ItemListLayer.h"

#include <algorithm>
#include <array>

#include <fmt/format.h>

#include "engine/store.h"
#include "game/Base/services.h"
#include "game/Common/colors.h"
#include "game/Common/finger.h"
#include "game/Common/icons.h"
#include "game/Common/sources.h"
#include "game/Main/CoinBar/CoinInfoBar.h"
#include "game/Main/Equip/EquipListData.h"
#include "game/Main/Equip/doors.h"
#include "game/Main/Item/ItemLogic.h"
#include "game/Main/MainBtnLayer.h"
#include "game/serverDB/general.h"
#include "game/serverDB/matrix.h"

using namespace engine;

namespace bag {

namespace {

/// The tabs from top to bottom.
constexpr std::array boxes{ENUM_TYPE_BOX_XH,    ENUM_TYPE_BOX_SP,       ENUM_TYPE_BOX_JH,
                           ENUM_TYPE_BOX_EQUIP, ENUM_TYPE_BOX_TREASURE, ENUM_TYPE_BOX_LINGBAO};
constexpr int frameTag = 70; ///< tag of the frame around the selected cell, and its z-order above the icon
constexpr float nameRoom = 220, countRoom = 112;
constexpr float framedSize = 96; ///< the cell width that the frame is drawn for; for other cells it is scaled

/// The index of a tab; 0 if the bag does not have it.
int placeOf(ENUM_TYPE_BOX tab) {
    auto found = std::ranges::find(boxes, tab);
    return found == boxes.end() ? 0 : int(found - boxes.begin());
}

Icon stackIcon(Grid grid) {
    ItemId item = GetTempIDByGrid(grid);
    Icon icon(item);
    icon.picture = GetItemPathByTempID(item);
    return icon;
}

} // namespace

ItemListLayer::ItemListLayer(ENUM_TYPE_BOX first, Grid wanted, bool points)
    : Screen("ItemListLayer"),
      tabs({&widget("box_xh_bi"), &widget("box_sp_bi"), &widget("box_jh_bi"), &widget("box_equip_bi"),
            &widget("box_bw_bi"), &widget("box_lb_bi")},
           [this](int place) { open(boxes[std::size_t(place)]); }) {
    onTap("btn_back_bi", [this] {
        clientStore().set("temp_id", 0);
        remove();
    });
    AddCoinBar(*this, EnumLayerType_Item);
    createMainBtnLayer(*this);
    auto follow = [this](auto& cache, bool pieces) {
        life.keep(cache.changed.listen([this, pieces](Change) {
            if (CheckBEquipNow(tab) == pieces) CreateItemGoods();
        }));
    };
    follow(server_itemDB, false);
    follow(server_generalDB, false); // souls are shown differently once the lord has their general
    follow(server_equipDB, true);
    follow(server_matrixDB, true); // worn pieces are not listed

    tabs.choose(placeOf(first));
    auto grids = GetTableDataByType(tab);
    auto found = std::ranges::find(grids, wanted);
    if (found == grids.end()) return;
    int place = int(found - grids.begin());
    choose(wanted);
    cells.scrollTo(place);
    if (Node* cell = cells.cell(place)) mark(*cell);
    if (points) pointAt(widget("btn_use"));
}

void ItemListLayer::open(ENUM_TYPE_BOX next) {
    removeChild(TAG_GUIDE_FINGER);
    tab = next;
    chosen = {};
    widget<ListView>("scrollview_bi").toStart();
    CreateItemGoods();
}

void ItemListLayer::CreateItemGoods() {
    setText("label_num_bag", GetStrNumBag(tab));
    auto grids = GetTableDataByType(tab);
    setShown("Panel_empty", grids.empty());
    setShown("Panel_xh", !grids.empty());
    setShown("Panel_btn", !grids.empty());
    bool stays = std::ranges::count(grids, chosen) > 0;
    if (!grids.empty()) choose(stays ? chosen : grids.front());
    cells.fill(std::move(grids), [this](View cell, Grid grid) { drawCell(cell, grid); });
    if (stays) return;
    cells.scrollTo(0);
    Stage::current().touches.requirePause(widget("btn_use")); // a double tap must not use the next item
}

void ItemListLayer::drawCell(View cell, Grid grid) {
    bool piece = CheckBEquipNow(tab);
    Icon icon = piece ? equipIcon(grid) : stackIcon(grid);
    if (!piece) icon.count = std::to_string(GetNumByGird(grid));
    auto& slot = static_cast<Sprite&>(cell.node());
    MakeHeadIcon(slot, icon);
    setSubject(slot, piece ? equipment::GetTempID(grid).value : GetTempIDByGrid(grid).value);
    if (grid == chosen) mark(slot);
    cell.onTap([this, &slot, grid] {
        mark(slot);
        choose(grid);
    });
}

void ItemListLayer::mark(Node& cell) {
    if (frame) frame->remove();
    auto& made = cell.replaceChild(
        std::make_unique<Sprite>(tab > ENUM_TYPE_BOX_XH ? "Image/imgres/item/selected_xie_icon.png"
                                                        : "Image/imgres/item/selected_icon.png"),
        frameTag);
    made.scale = Vec{1, 1} * (cell.size.width / framedSize);
    frame = made;
}

void ItemListLayer::choose(Grid grid) {
    chosen = grid;
    CheckBEquipNow(tab) ? showPiece() : showStack();
    buttons.CreateItemBtn(grid, tab);
}

void ItemListLayer::showStack() {
    ItemId item = GetTempIDByGrid(chosen);
    setIcon("img_item", stackIcon(chosen));
    RegisteGuide(widget("img_item"), item);
    setText("label_name", infoOf(item).name, nameRoom);
    setText("Label_item_info", infoOf(item).description);
    setNumber("label_price", GetPriceByGird(chosen));

    Count held = GetNumByGird(chosen);
    bool gathered = tab == ENUM_TYPE_BOX_SP || (tab == ENUM_TYPE_BOX_JH && !GetBHaveWJ(chosen));
    setText("label_num_own", "持有");
    setText("label_count",
            gathered ? fmt::format("{}/{}", held, GetNumJHunByGird(chosen)) : std::to_string(held),
            countRoom);
    setColour("label_count", !gathered ? kit::light : canCombine(chosen) ? kit::green : kit::red);
}

void ItemListLayer::showPiece() {
    setIcon("img_item", equipIcon(chosen));
    onTap("img_item", [this] { equipment::ShowEquipProperty(chosen, E_LAYER_TYPE_ITEM); });
    setText("label_name", equipment::GetEquipNameByGrid(chosen), nameRoom);
    setText("Label_item_info", equipment::GetTipsByGrid(chosen));
    setNumber("label_price", equipment::GetSellPriceByGrid(chosen));

    setText("label_num_own", "品级");
    setText("label_count", std::to_string(equipment::GetColorLvByGrid(chosen)), countRoom);
    setColour("label_count", kit::light);
}

} // namespace bag
