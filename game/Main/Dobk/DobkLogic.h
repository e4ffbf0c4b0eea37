// Plunder without a window: the fragments that the lord holds and needs, what a raid takes and what it
// brings.
#pragma once

#include <vector>

#include "game/serverDB/dobk.h"

namespace plunder {

/// The experience that makes a box.
inline constexpr Count boxFull = 10;
/// Raids come one or ten at a time; each ends in a draw among so many cards.
inline constexpr int oneRaid = 1, tenRaids = 10, cardCount = 5;

/// The fragments of a kind, the best quality first.
std::vector<ItemAmount> GetTabSPData(DOBK_TYPE kind);
Count GetItemCount(ItemId fragment, DOBK_TYPE kind);
/// So many make one thing.
Count GetItemNeedCount(ItemId fragment);
inline Count GetNeedSpNum(ItemId fragment, DOBK_TYPE kind) {
    return GetItemNeedCount(fragment) - GetItemCount(fragment, kind);
}
/// More of it is to be plundered; otherwise it can be joined.
inline bool CheckBDobk(ItemId fragment, DOBK_TYPE kind) { return GetNeedSpNum(fragment, kind) > 0; }

/// The endurance that a raid takes, and whether there is enough for so many.
Count GetExpendNL();
inline bool CheckNaiLi(int raids, Count endurance) { return endurance >= GetExpendNL() * raids; }

/// The bags have room for what a raid may bring; and for what a box may.
bool roomForRaid();
bool CheckBOpenBox();

/// What every raid for a fragment brings, however it goes.
std::vector<CoinAmount> GetRewardTabData(DOBK_TYPE kind, ItemId fragment);
/// What one has brought besides: the fragment if it was won, then the card that was drawn.
std::vector<ItemAmount> GetTenRewardData(const DobkTryRecord& raid, ItemId fragment);

} // namespace plunder
