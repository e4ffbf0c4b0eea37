// The properties of item templates, and of the stacks in the lord's bag. If a template or stack is missing,
// the functions return 0, "" or an empty id.
//
//     GetTableDataByType(ENUM_TYPE_BOX_SP)   the grids of a tab
//
// infoOf(item) has name, description, kind and quality. game/Rules/bags.h checks whether the bags are full.
#pragma once

#include <string_view>
#include <vector>

#include "game/Base/modes.h"
#include "game/Rules/rewards.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/item.h"

namespace bag {

/// A row of `itemrule`: what can be done with an item in the bag.
using ItemRule = Id<struct ItemRuleKind>;

// Item templates.

inline TableRow rowOf(ItemId item) { return table("item").getDataById(item); }
inline ItemEvent GetItemEventType(ItemId item) { return rowOf(item).id<ItemEvent>("event_type"); }
inline Count GetItemEventParaA(ItemId item) { return rowOf(item).number("event_para_A"); }
inline Count GetItemEventParaB(ItemId item) { return rowOf(item).number("event_para_B"); }
/// Its meaning depends on the event (see ItemEvent). For a general drawn in the tavern, it is the number of
/// souls that he becomes if the lord already has him.
inline Count GetItemEventParaC(ItemId item) { return rowOf(item).number("event_para_C"); }
/// The item's picture, or a pouch if it has none.
std::string_view GetItemPathByTempID(ItemId item);
/// The cost of smelting the item.
ConsumeId GetLHCoumeIDByItemID(ItemId item);

inline ItemRule ruleOf(ItemId item) { return rowOf(item).id<ItemRule>("Rule"); }
bool GetBCanUseByRuleID(ItemRule rule);
bool GetBCanLHByRuleID(ItemRule rule); ///< whether the item can be smelted

inline Grid GetItemGridByID(ItemId item) { return server_itemDB->GetGird(item); }

// Stacks.

inline ItemId GetTempIDByGrid(Grid grid) { return server_itemDB->GetTempIdByGird(grid); }
inline Count GetNumByGird(Grid grid) { return server_itemDB->GetItemNumberByGrid(grid); }
inline ItemRule GetGoodsRuleByGrid(Grid grid) { return ruleOf(GetTempIDByGrid(grid)); }
inline bool GetItemCanUse(Grid grid) { return GetBCanUseByRuleID(GetGoodsRuleByGrid(grid)); }
/// The silver that the lord gets for selling one item of a stack.
inline Count GetPriceByGird(Grid grid) { return rowOf(GetTempIDByGrid(grid)).number("Price"); }
/// How many of these fragments or souls make one piece or general.
inline Count GetNumJHunByGird(Grid grid) { return GetItemEventParaA(GetTempIDByGrid(grid)); }
/// Whether these souls cannot summon a general: the lord already has him, or they belong to none.
bool GetBHaveWJ(Grid grid);

// Lists.

/// Whether a tab lists pieces of equipment. The other tabs list stacks of items.
constexpr bool CheckBEquipNow(ENUM_TYPE_BOX tab) { return tab < ENUM_TYPE_BOX_XH; }
/// What a tab lists: stacks in the server's order, or pieces that nobody wears, the best first.
std::vector<Grid> GetTableDataByType(ENUM_TYPE_BOX tab);

/// The nine pills that a general takes at a stage, and the name of the stage. `level` is the stage's row in
/// `danyao`.
std::vector<ItemId> GetTabItemIDByDYLv(int level);
std::string_view GetDYNameByLv(int level);

} // namespace bag
