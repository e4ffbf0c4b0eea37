// Rules of the shops that no screen asks for at present: the server judges conditions and balances itself.
#pragma once

#include <optional>
#include <string_view>

#include "game/Base/kinds.h"
#include "game/serverDB/lord.h"
#include "game/serverDB/shop.h"

namespace shop {

/// "银币不足！"; "" for a currency without such a text.
std::string_view GetTradeTipInfo(CoinType coin);
/// The cell in which a shop has an item.
std::optional<GoodsGrid> CheckItemByGrid(const GridList<Goods>& goods, ItemId item);

enum class Condition { None = 0, Level = 1, VipLv = 2, Officer = 3, power = 1060, nLevel = 1151 };
/// Only the level is really tested.
bool meets(Condition condition, Count value, const MainDataRecord& lord);

} // namespace shop
