// What the legion gives its members every day: the divine tree, the mess hall, and charity.
#pragma once

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"
#include "game/serverDB/science.h"

/// The state of a building. Each reads the values in its own way.
struct WelfareRecord {
    Science_Type t_type{}; ///< E_SCIENCE_TYPE_CORPS_TREE, _MESS or _DONATE
    /// Mess hall: the table of today's meal, 0 for none yet; charity: donations made today.
    Count nMoneyType = 0;
    Count nMoneyCount = 0;   ///< tree: growth a step; the others: seconds until the next day
    Count nIntervalTime = 0; ///< charity: donations of the first tier …
    Count nMaxLimite = 0;    ///< … of the second; tree: growth when ripe, 0 while it does not grow
    Count nCurCount = 0;     ///< … and of the third; tree: growth so far
    RewardId nRewardID;      ///< tree: what is shown as its fruit
    Count nNextTime = 0;     ///< tree: seconds until the next step
};
template <>
inline constexpr auto wire<WelfareRecord> =
    std::tuple{&WelfareRecord::t_type,        &WelfareRecord::nMoneyType, &WelfareRecord::nMoneyCount,
               &WelfareRecord::nIntervalTime, &WelfareRecord::nMaxLimite, &WelfareRecord::nCurCount,
               &WelfareRecord::nRewardID,     &WelfareRecord::nNextTime};

struct TreeHarvestRecord {
    CoinId nMoneyType;
    Count nMoneyNum = 0;
    Count nVIPNum = 0; ///< what the VIP level adds
    RewardId nRewardID;
};
template <>
inline constexpr auto wire<TreeHarvestRecord> =
    std::tuple{&TreeHarvestRecord::nMoneyType, &TreeHarvestRecord::nMoneyNum, &TreeHarvestRecord::nVIPNum,
               &TreeHarvestRecord::nRewardID};

/// A cache for each building, so that none is shown with the numbers of another.
ServerCache<WelfareRecord>& GetScienceUpdate(Science_Type building);
constexpr bool givesWelfare(Science_Type type) {
    return type == E_SCIENCE_TYPE_CORPS_TREE || type == E_SCIENCE_TYPE_CORPS_MESS ||
           type == E_SCIENCE_TYPE_CORPS_DONATE;
}

extern ServerCache<TreeHarvestRecord> server_CorpsTreeDB;
extern ServerCache<Count> server_CorpsScienceDonate; ///< what the server said to the last donation
