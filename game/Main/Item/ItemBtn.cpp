// The server pushes the changed bag before it replies, and the screen is redrawn then. What the lord gets for
// using or smelting something is shown by listeners outside the bag, so only sales need a callback here.
#include "game/Main/Item/ItemBtn.h"

#include "game/Common/dialogs.h"
#include "game/Common/finger.h"
#include "game/Main/Equip/EquipListData.h"
#include "game/Main/Equip/doors.h"
#include "game/Main/Item/ItemLogic.h"
#include "game/Network/packet/item.h"
#include "game/Rules/bags.h"
#include "game/Rules/say.h"

using namespace engine;

namespace bag {

static constexpr TipId sold{502};
static constexpr std::string_view tooFewToSmelt = "可炼化数量不够";

ItemBtn::ItemBtn(View panel, Life& life)
    : panel(panel), life(life), sellArea(panel.widget("btn_sell").boundingBox()) {}

void ItemBtn::CreateItemBtn(Grid grid, ENUM_TYPE_BOX tab) {
    ITEM_BTN_TYPE action = GetBtnType(tab, grid);
    Node& sell = panel.onTap(
        "btn_sell", [this, grid, tab] { CheckBEquipNow(tab) ? ToSellEquip(grid) : ToSellItem(grid); });
    Rect place = action == ITEM_BTN_TYPE_NONE ? panel.widget("place_alone").boundingBox() : sellArea;
    sell.position = place.middle();
    sell.size.width = place.width;

    panel.setShown("btn_use", action != ITEM_BTN_TYPE_NONE);
    panel.setText("btn_use", action == ITEM_BTN_TYPE_USE    ? "使用"
                             : action == ITEM_BTN_TYPE_SPHC ? "合成"
                                                            : "炼化");
    panel.onTap("btn_use", [this, grid, action] {
        DeleteGuide();
        switch (action) {
            case ITEM_BTN_TYPE_USE: return ToUseItem(grid);
            case ITEM_BTN_TYPE_SPHC: return ToLHHC(grid, "碎片数量不够");
            case ITEM_BTN_TYPE_JHHC: return ToLHHC(grid, "将魂数量不够");
            case ITEM_BTN_TYPE_LH: return ToLHDanYao(grid, "可炼化将魂数量不够");
            case ITEM_BTN_TYPE_DANYAO: return ToLHDanYao(grid, tooFewToSmelt);
            case ITEM_BTN_TYPE_EQUIP: return ToEquipRefining(grid);
            case ITEM_BTN_TYPE_NONE: return;
        }
    });
}

void ItemBtn::ToUseItem(Grid grid) {
    bool bagsFull = BagItemIsFull() && BagEquipIsFull() && BagWJIsFull();
    Use use = decideUse(grid, *server_itemDB, *server_mainDB, bagsFull);
    if (use.most < 1) return use.tip ? ShowCommonTips(use.tip) : createTimeLayer(use.toast);

    ItemId item = GetTempIDByGrid(grid);
    auto send = [this, grid, item](Count count) { Packet_UseItem.ask(life, {grid, count, item}); };
    if (!use.asks) return send(1);
    createPiLiangLayer(
        life, {.kind = Batch::Use, .item = item, .owned = GetNumByGird(grid), .most = use.most, .price = {}},
        send);
}

void ItemBtn::ToSellItem(Grid grid) {
    Count held = GetNumByGird(grid), price = GetPriceByGird(grid);
    Batch batch{.kind = Batch::Sell, .item = GetTempIDByGrid(grid), .owned = held, .most = held, .price = {}};
    createPiLiangLayer(life, batch, [this, grid, price](Count count) {
        Packet_SellItem.ask(life, {grid, count, Sale::Item}, [total = price * count](const Gains&) {
            ShowCommonTips(sold, {total});
        });
    });
}

void ItemBtn::ToSellEquip(Grid grid) {
    // The price and kind are read now: when the reply arrives, the piece is no longer in the bag.
    auto tell = [this, price = equipment::GetSellPriceByGrid(grid),
                 kind = equipment::GetTypeByGrid(grid)](const Gains& back) {
        if (back.coins.empty() && back.items.empty()) return ShowCommonTips(sold, {price});
        equipment::CreateStrengthenReturn(life, back, price, kind);
    };
    ItemId item(equipment::GetTempID(grid).value);
    createPiLiangLayer(
        life, {.kind = Batch::Sell, .item = item, .owned = 1, .price = {}},
        [this, grid, tell](Count) { Packet_SellItem.ask(life, {grid, 1, Sale::Equip}, tell); });
}

void ItemBtn::ToEquipRefining(Grid grid) {
    if (!canSmelt(ItemId(equipment::GetTempID(grid).value), grid)) return createTimeLayer(tooFewToSmelt);
    Packet_Refining_Equip.ask(life, {grid, 1, ENUM_REFINING_TYPE_EQUIP});
}

void ItemBtn::ToLHDanYao(Grid grid, std::string_view tooFew) {
    if (!canSmelt(GetTempIDByGrid(grid))) return createTimeLayer(tooFew);
    Packet_Refining_Equip.ask(life, {grid, 1, ENUM_REFINING_TYPE_ITEM});
}

void ItemBtn::ToLHHC(Grid grid, std::string_view tooFew) {
    if (!canCombine(grid)) return createTimeLayer(tooFew);
    Packet_UseItem.ask(life, {grid, 1, GetTempIDByGrid(grid)});
}

} // namespace bag
