// The legion's daily gifts: how the divine tree grows, and the costs and rewards of the three dining tables
// in the mess hall and the three tiers of charity. The built-in server uses the same rules.
#pragma once

#include <optional>

#include "game/Base/kinds.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/welfare.h"

namespace legion {

/// Minutes between two growth steps of the tree. The same at every level.
Count GetTimeInterval();
bool isRipe(const WelfareRecord& tree);
/// The time until the tree is ripe; nullopt if the tree does not grow, or is less than one growth step away
/// from being ripe.
std::optional<Count> secondsUntilRipe(const WelfareRecord& tree);

/// Dining tables and charity tiers count from 1. The best one is only for VIPs.
inline constexpr int bestTier = 3;

/// What a building offers: a dining table of the mess hall (E_SCIENCE_TYPE_CORPS_MESS) or a tier of the
/// charity (E_SCIENCE_TYPE_CORPS_DONATE).
struct WelfareOffer {
    TableRow technology; ///< the offer's own row of `technolog`, with its name and picture
    RewardId reward;
    ConsumeId cost; ///< empty: the offer is free
};
WelfareOffer GetRewardConsumID(Science_Type building, int level, int tier);
/// The VIP level that an offer requires.
int GetVIPLimit(Science_Type building, int tier);

/// How many donations a day are allowed.
Count GetDonateNum();
/// How many meals or donations are left today.
Count timesLeft(const WelfareRecord& state);

} // namespace legion
