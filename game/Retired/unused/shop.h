// Rules of the shops that no current screen uses, because the server checks conditions and balances itself.
#pragma once

#include <optional>
#include <string_view>

#include "game/Base/kinds.h"
#include "game/serverDB/lord.h"
#include "game/serverDB/shop.h"

namespace shop {

/// The message to a lord who has too little of this currency, such as "银币不足！"; "" if there is no such
/// message.
std::string_view GetTradeTipInfo(CoinType coin);
/// The cell of the shop that has this item, or nullopt.
std::optional<GoodsGrid> CheckItemByGrid(const GridList<Goods>& goods, ItemId item);

enum class Condition { None = 0, Level = 1, VipLv = 2, Officer = 3, power = 1060, nLevel = 1151 };
/// Whether the lord meets a condition for buying. Only his level is checked; all other conditions count as
/// met.
bool meets(Condition condition, Count value, const MainDataRecord& lord);

} // namespace shop
