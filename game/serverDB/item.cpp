// The cache of the items.
#include "game/serverDB/item.h"

ServerCache<Items> server_itemDB;

::Grid Items::GetGridByTempIdAndType(::ItemId item, E_BAGITEM_TYPE type) const {
    for (const ItemRecord& one : *this)
        if (one.ItemID == item && one.Type == type) return one.Grid;
    return {};
}
