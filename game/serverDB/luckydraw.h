// The result of the last draw in the tavern.
#pragma once

#include "game/serverDB/cache.h"
#include "game/serverDB/gains.h"

struct LuckyDraw {
    ItemId BaseRewardID; ///< the item that every draw gives besides the prizes
    std::vector<ItemAmount> ItemArrs;
};
template <>
inline constexpr auto wire<LuckyDraw> = fields<&LuckyDraw::BaseRewardID, &LuckyDraw::ItemArrs>;

extern ServerCache<LuckyDraw> server_LuckyDrawItemDB;
