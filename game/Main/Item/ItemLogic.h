// What can be done with an object in the bag, and whether it is possible now. The built-in server uses the
// same rules.
#pragma once

#include <string>

#include "game/Main/Item/ItemData.h"
#include "game/serverDB/lord.h"

namespace bag {

/// What can be done with an object besides selling it.
enum ITEM_BTN_TYPE {
    ITEM_BTN_TYPE_NONE,
    ITEM_BTN_TYPE_SPHC,   ///< combine fragments
    ITEM_BTN_TYPE_LH,     ///< smelt souls
    ITEM_BTN_TYPE_JHHC,   ///< combine souls; no tab offers this, since generals are summoned from their list
    ITEM_BTN_TYPE_USE,    ///< use a consumable
    ITEM_BTN_TYPE_DANYAO, ///< smelt a consumable
    ITEM_BTN_TYPE_EQUIP,  ///< smelt a piece of equipment
};
ITEM_BTN_TYPE GetBtnType(ENUM_TYPE_BOX tab, Grid grid);

/// Whether and how a stack can be used.
struct Use {
    Count most = 0;    ///< how many can be used at once; if 0, `tip` or `toast` says why
    bool asks = false; ///< whether to ask the player how many, since he has several
    TipId tip = {};
    std::string toast = {};
};
/// `bagsFull`: whether items, equipment and generals have all reached their limits.
Use decideUse(Grid grid, const Items& items, const MainDataRecord& lord, bool bagsFull);
/// The item that unlocks this kind of box; empty if it needs none or is not a box.
ItemId keyOf(ItemId box);

/// Whether the lord can pay for smelting an item. To smelt a piece of equipment, pass it as `piece`, so that
/// it is not counted among the things that the lord can pay with.
bool canSmelt(ItemId item, Grid piece = {});
inline bool canCombine(Grid fragments) { return GetNumByGird(fragments) >= GetNumJHunByGird(fragments); }

/// How full a tab's bag is: "37/240". Items and equipment have separate bags.
std::string GetStrNumBag(ENUM_TYPE_BOX tab);
/// The first pill in the lord's bag that belongs to this stage of pills; empty if he has none. `level` is the
/// stage's row in `danyao`.
Grid GetGridByID(int level);

} // namespace bag
