// Functions of the bag, the tavern and the top-up screen that nothing uses at present.
#pragma once

#include "engine/node.h"
#include "game/Base/times.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/item.h"

namespace bag {

/// Whether the lord has this stack.
inline bool CheckTempID(Grid grid) { return server_itemDB->find(grid); }
/// The stack at index `place` of the server's list, from 1.
inline const ItemRecord& GetTableGoodInfoByKey(int place) { return nthOrEmpty(*server_itemDB, place); }
inline E_BAGITEM_TYPE GetTypeByKey(int place) { return GetTableGoodInfoByKey(place).Type; }

} // namespace bag

namespace tavern {

/// Seconds from one free draw to the next, according to the table `globedefine`. The tavern uses the times
/// that the server sends.
inline Count GetSliverPubTime() { return globalParameter("SilverPub", 2) * anHour; }
inline Count GetGoldPubTime() { return globalParameter("GoldPub", 2) * anHour; }

} // namespace tavern

namespace vip {

/// Adds a label such as "X3" in the middle of a widget.
void GetLabelText(engine::Node& widget, Count count);
/// If the top-up screen is open, shows the lord's own VIP level in the title of its privileges page.
void UpdatePanelTe();

} // namespace vip
