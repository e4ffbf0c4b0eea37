// What the legion gives its members every day: the divine tree, the mess hall, and charity.
#pragma once

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"
#include "game/serverDB/science.h"

/// The state of a building. Most members have a different meaning for each building.
struct WelfareRecord {
    Science_Type t_type{}; ///< E_SCIENCE_TYPE_CORPS_TREE, _MESS or _DONATE
    /// Tree: the coin that it gives. Mess hall: the tier of today's meal, 0 before the meal. Charity:
    /// donations made today.
    Count nMoneyType = 0;
    Count nMoneyCount = 0;   ///< tree: growth per step; the others: seconds until the next day
    Count nIntervalTime = 0; ///< tree: minutes per step; charity: donations of tier 1
    /// Tree: the growth at which it is ripe, or 0 if it is not growing. Charity: donations of tier 2.
    Count nMaxLimite = 0;
    Count nCurCount = 0; ///< tree: growth so far; charity: donations of tier 3
    RewardId nRewardID;  ///< tree: the reward shown as its fruit
    Count nNextTime = 0; ///< tree: seconds until it grows again
};
template <>
inline constexpr auto wire<WelfareRecord> =
    fields<&WelfareRecord::t_type, &WelfareRecord::nMoneyType, &WelfareRecord::nMoneyCount,
           &WelfareRecord::nIntervalTime, &WelfareRecord::nMaxLimite, &WelfareRecord::nCurCount,
           &WelfareRecord::nRewardID, &WelfareRecord::nNextTime>;

struct TreeHarvestRecord {
    CoinId nMoneyType;
    Count nMoneyNum = 0;
    Count nVIPNum = 0; ///< extra coins for the VIP level
    RewardId nRewardID;
};
template <>
inline constexpr auto wire<TreeHarvestRecord> =
    fields<&TreeHarvestRecord::nMoneyType, &TreeHarvestRecord::nMoneyNum, &TreeHarvestRecord::nVIPNum,
           &TreeHarvestRecord::nRewardID>;

/// The cache of a building. Each building has its own, so that it is never shown with another building's
/// values.
ServerCache<WelfareRecord>& GetScienceUpdate(Science_Type building);
constexpr bool givesWelfare(Science_Type type) {
    return type == E_SCIENCE_TYPE_CORPS_TREE || type == E_SCIENCE_TYPE_CORPS_MESS ||
           type == E_SCIENCE_TYPE_CORPS_DONATE;
}

extern ServerCache<TreeHarvestRecord> server_CorpsTreeDB;
extern ServerCache<Count> server_CorpsScienceDonate; ///< donations made today, including the last one
