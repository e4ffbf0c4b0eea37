// Rules of the shops that no current screen uses, because the server checks conditions and balances itself.
#pragma once

#include <optional>
#include <string_view>

#include "game/Base/kinds.h"
#include "game/serverDB/lord.h"
#include "game/serverDB/shop.h"

namespace shop {

/// The text for a lack of this currency, such as "银币不足！"; "" if it has none.
std::string_view GetTradeTipInfo(CoinType coin);
/// The cell of the shop that has this item, or nullopt.
std::optional<GoodsGrid> CheckItemByGrid(const GridList<Goods>& goods, ItemId item);

enum class Condition { None = 0, Level = 1, VipLv = 2, Officer = 3, power = 1060, nLevel = 1151 };
/// Checks only the level. All other conditions count as met.
bool meets(Condition condition, Count value, const MainDataRecord& lord);

} // namespace shop
