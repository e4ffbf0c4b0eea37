// The bag of items: one record per stack.
#pragma once

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"

/// Kinds of items. The kind decides on which tab of the bag an item is shown.
enum E_BAGITEM_TYPE : int {
    E_BAGITEM_TYPE_NONE,
    E_BAGITEM_TYPE_DRUG,
    E_BAGITEM_TYPE_EQUIPFRAGMENT,
    E_BAGITEM_TYPE_GENERALFRAGMENT,
    E_BAGITEM_TYPE_GENERAL,
    E_BAGITEM_TYPE_DANWAN, ///< pills
    E_BAGITEM_TYPE_EQUIP,
    E_BAGITEM_TYPE_SUIT,
    E_BAGITEM_TYPE_TREASURE,
    E_BAGITEM_TYPE_LINGBAO, ///< spirit treasures
};

struct ItemRecord {
    ::Grid Grid;
    E_BAGITEM_TYPE Type = E_BAGITEM_TYPE_NONE;
    ::ItemId ItemID;
    ::Count Count = 0;
    /// What using the item does: 1 drug, 2 box, 3 fragment of equipment, 4 fragment of a general, 5 pill,
    /// 6 general, 7 equipment, 8 treasure. The column `event_type` of `item` differs: see ItemEvent.
    int EventType = 0;

    bool operator==(const ItemRecord&) const = default;
};
template <>
inline constexpr auto wire<ItemRecord> =
    fields<&ItemRecord::Grid, fields<nullptr, nullptr, nullptr>, &ItemRecord::Type, &ItemRecord::ItemID,
           nullptr, nullptr, nullptr, fields<nullptr>, fields<&ItemRecord::Count, &ItemRecord::EventType>>;

/// The lord's stacks of items. For a stack that he does not have, the functions return an empty id or 0.
struct Items : GridList<ItemRecord> {
    ::ItemId GetTempIdByGird(::Grid grid) const { return get(grid).ItemID; }
    ::Count GetItemNumberByGrid(::Grid grid) const { return get(grid).Count; }

    /// If an item has several stacks, these functions use only the first.
    ::Count GetItemNumberByTempId(::ItemId item) const { return first(&ItemRecord::ItemID, item).Count; }
    ::Grid GetGird(::ItemId item) const { return first(&ItemRecord::ItemID, item).Grid; }
    ::Grid GetGridByTempIdAndType(::ItemId item, E_BAGITEM_TYPE type) const;
};

extern ServerCache<Items> server_itemDB;
