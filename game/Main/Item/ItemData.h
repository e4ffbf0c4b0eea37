// What there is to know about the stacks in the lord's bag and about item templates. What is not there
// answers 0, "" or an empty id.
//
//     GetTableDataByType(ENUM_TYPE_BOX_SP)   the grids of a tab
//
// Name, description, kind and quality are thing(item); whether the bags are full tells game/Rules/bags.h.
#pragma once

#include <string_view>
#include <vector>

#include "game/Base/modes.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/item.h"

namespace bag {

/// What using an item does, and what its parameters mean then.
enum class ItemEvent {
    None = 0,
    Gain = 1,      ///< A: a GainKind, B: how much of it
    Box = 2,       ///< A: a list of `itemdrop`, B: its key, if it has a lock
    Synthesis = 3, ///< A: the pieces needed, B: what they make, C: the silver that a general costs
    BeastSoul = 8, ///< A: the spirit beast, B: its prestige
};
/// The gains that have rules of their own. These are not the numbers of the coins.
enum class GainKind { LordExp = 1, GeneralExp = 2 };

/// A row of `itemrule`: what the bag offers for an item.
using ItemRule = Id<struct ItemRuleKind>;

// Of a template.

inline TableRow rowOf(ItemId item) { return table("item").getDataById(item); }
inline ItemEvent GetItemEventType(ItemId item) { return rowOf(item).id<ItemEvent>("event_type"); }
inline Count GetItemEventParaA(ItemId item) { return rowOf(item).number("event_para_A"); }
inline Count GetItemEventParaB(ItemId item) { return rowOf(item).number("event_para_B"); }
/// Of a general: the souls that he turns into when the lord has him already.
inline Count GetItemEventParaC(ItemId item) { return rowOf(item).number("event_para_C"); }
/// Its picture, or a pouch when it has none.
std::string_view GetItemPathByTempID(ItemId item);
/// What refining it costs.
ConsumeId GetLHCoumeIDByItemID(ItemId item);

inline ItemRule ruleOf(ItemId item) { return rowOf(item).id<ItemRule>("Rule"); }
bool GetBCanUseByRuleID(ItemRule rule);
bool GetBCanLHByRuleID(ItemRule rule); ///< it may be refined

inline Grid GetItemGridByID(ItemId item) { return server_itemDB->GetGird(item); }

// Of a stack.

inline ItemId GetTempIDByGrid(Grid grid) { return server_itemDB->GetTempIdByGird(grid); }
inline Count GetNumByGird(Grid grid) { return server_itemDB->GetItemNumberByGrid(grid); }
inline ItemRule GetGoodsRuleByGrid(Grid grid) { return ruleOf(GetTempIDByGrid(grid)); }
inline bool GetItemCanUse(Grid grid) { return GetBCanUseByRuleID(GetGoodsRuleByGrid(grid)); }
/// The silver for which one piece is sold.
inline Count GetPriceByGird(Grid grid) { return rowOf(GetTempIDByGrid(grid)).number("Price"); }
/// So many fragments or souls make one thing.
inline Count GetNumJHunByGird(Grid grid) { return GetItemEventParaA(GetTempIDByGrid(grid)); }
/// These souls have nobody left to summon: the lord has their general, or they name none.
bool GetBHaveWJ(Grid grid);

// Lists.

/// Whether a tab lists pieces of equipment; the others list stacks.
constexpr bool CheckBEquipNow(ENUM_TYPE_BOX tab) { return tab < ENUM_TYPE_BOX_XH; }
/// Stacks in the server's order, or the pieces that nobody wears, the best first.
std::vector<Grid> GetTableDataByType(ENUM_TYPE_BOX tab);

/// The nine pills of a level of the elixir, and its name.
std::vector<ItemId> GetTabItemIDByDYLv(int level);
std::string_view GetDYNameByLv(int level);

} // namespace bag
