// What bag, tavern and top-up can tell or do, and no screen asks for at present.
#pragma once

#include "engine/node.h"
#include "game/Base/times.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/item.h"

namespace bag {

/// There is such a stack.
inline bool CheckTempID(Grid grid) { return server_itemDB->find(grid); }
/// By its place in the server's order, from 1.
inline const ItemRecord& GetTableGoodInfoByKey(int place) { return entry(*server_itemDB, place); }
inline E_BAGITEM_TYPE GetTypeByKey(int place) { return GetTableGoodInfoByKey(place).Type; }

} // namespace bag

namespace tavern {

/// Seconds from one free draw to the next. The tavern counts those that the server tells.
inline Count GetSliverPubTime() { return setting("SilverPub", 2) * anHour; }
inline Count GetGoldPubTime() { return setting("GoldPub", 2) * anHour; }

} // namespace tavern

namespace vip {

/// Writes "X3" in the middle of a picture.
void GetLabelText(engine::Node& widget, Count count);
/// Writes the lord's own level on the page of privileges, if the top-up is open.
void UpdatePanelTe();

} // namespace vip
