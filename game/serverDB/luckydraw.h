// What the last draw in the tavern brought.
#pragma once

#include "game/serverDB/cache.h"
#include "game/serverDB/gains.h"

struct LuckyDraw {
    ItemId BaseRewardID; ///< what every draw brings, beside the prize
    std::vector<ItemAmount> ItemArrs;
};
template <>
inline constexpr auto wire<LuckyDraw> = std::tuple{&LuckyDraw::BaseRewardID, &LuckyDraw::ItemArrs};

extern ServerCache<LuckyDraw> server_LuckyDrawItemDB;
