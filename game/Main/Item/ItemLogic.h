// What the bag offers for a thing, and whether the lord may do it now. The server decides by the same rules.
#pragma once

#include <string>

#include "game/Main/Item/ItemData.h"
#include "game/serverDB/lord.h"

namespace bag {

/// What can be done with a thing besides selling it.
enum ITEM_BTN_TYPE {
    ITEM_BTN_TYPE_NONE,
    ITEM_BTN_TYPE_SPHC,   ///< join fragments
    ITEM_BTN_TYPE_LH,     ///< refine souls
    ITEM_BTN_TYPE_JHHC,   ///< join souls; no tab offers it, for generals are summoned from their list
    ITEM_BTN_TYPE_USE,    ///< use a consumable
    ITEM_BTN_TYPE_DANYAO, ///< refine one
    ITEM_BTN_TYPE_EQUIP,  ///< refine a piece of equipment
};
ITEM_BTN_TYPE GetBtnType(ENUM_TYPE_BOX tab, Grid grid);

/// What using a stack comes to.
struct Use {
    Count most = 0;    ///< so many can be used at once; with 0 the tip or the toast says why not
    bool asks = false; ///< there are several, so the player chooses how many
    TipId tip = {};
    std::string toast = {};
};
/// `crammed`: items, equipment and generals have all reached their limits.
Use decideUse(Grid grid, const Items& items, const MainDataRecord& lord, bool crammed);
/// The key that each of these boxes takes; none for anything else.
ItemId keyOf(ItemId box);

/// Whether the lord has what refining it takes. A piece of equipment is never its own material.
bool canRefine(ItemId item, Grid piece = {});
inline bool canJoin(Grid fragments) { return GetNumByGird(fragments) >= GetNumJHunByGird(fragments); }

/// How full the whole bag is that a tab shows a part of: "37/240".
std::string GetStrNumBag(ENUM_TYPE_BOX tab);
/// The first pill of a level of the elixir that lies among the consumables; none when there is none.
Grid GetGridByID(int level);

} // namespace bag
