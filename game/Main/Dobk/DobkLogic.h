// The rules of plundering, without UI: the fragments that the lord has and needs, what a raid costs and what
// it brings.
#pragma once

#include <vector>

#include "game/serverDB/dobk.h"

namespace plunder {

/// The experience that fills a reward box.
inline constexpr Count boxFull = 10;
/// Raids are made one or ten at a time. After a single raid, the lord draws one of five cards.
inline constexpr int oneRaid = 1, tenRaids = 10, cardCount = 5;

/// The fragments of a kind, best quality first.
std::vector<ItemAmount> GetTabSPData(DOBK_TYPE kind);
Count GetItemCount(ItemId fragment, DOBK_TYPE kind);
/// How many fragments make one item.
Count GetItemNeedCount(ItemId fragment);
inline Count GetNeedSpNum(ItemId fragment, DOBK_TYPE kind) {
    return GetItemNeedCount(fragment) - GetItemCount(fragment, kind);
}
/// Whether the lord needs more fragments of this type. If not, he can combine those that he has.
inline bool CheckBDobk(ItemId fragment, DOBK_TYPE kind) { return GetNeedSpNum(fragment, kind) > 0; }

/// The endurance that a raid costs, and whether the lord has enough for `raids`.
Count GetExpendNL();
inline bool CheckNaiLi(int raids, Count endurance) { return endurance >= GetExpendNL() * raids; }

/// Whether the bags have room for the rewards of a raid, and for those of a reward box.
bool roomForRaid();
bool CheckBOpenBox();

/// The currencies that a raid for a fragment brings, whether it is won or lost.
std::vector<CoinAmount> GetRewardTabData(DOBK_TYPE kind, ItemId fragment);
/// The items that a raid brings: the fragment if it was won, then the item of the drawn card.
std::vector<ItemAmount> GetTenRewardData(const DobkTryRecord& raid, ItemId fragment);

} // namespace plunder
