// The cache of the items.
#include "game/serverDB/item.h"

#include "game/serverDB/all.h"

ServerCache<Items> server_itemDB;

CacheList itemCaches() { return {&server_itemDB}; }

::Grid Items::GetGridByTempIdAndType(::ItemId item, E_BAGITEM_TYPE type) const {
    for (const ItemRecord& one : *this)
        if (one.ItemID == item && one.Type == type) return one.Grid;
    return {};
}
