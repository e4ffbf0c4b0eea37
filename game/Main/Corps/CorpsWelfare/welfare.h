// What the legion gives every day: how the divine tree grows, and what the three tables of the mess hall and
// the three tiers of the charity take and bring. The server decides by the same rules.
#pragma once

#include <optional>

#include "game/Base/kinds.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/welfare.h"

namespace legion {

/// The minutes between two steps of the tree's growth; the same at every level.
Count GetTimeInterval();
bool isRipe(const WelfareRecord& tree);
/// Nothing for a tree that does not grow, or that lacks less than a step.
std::optional<Count> secondsUntilRipe(const WelfareRecord& tree);

/// Tables and tiers count from 1. The best one is for VIPs.
inline constexpr int bestTier = 3;

/// A table or tier of a building, E_SCIENCE_TYPE_CORPS_MESS or _DONATE.
struct WelfareOffer {
    TableRow technology; ///< its own row of `technolog`, with its name and picture
    RewardId reward;
    ConsumeId cost; ///< none: it is free
};
WelfareOffer GetRewardConsumID(Science_Type building, int level, int tier);
/// The VIP level that it takes.
int GetVIPLimit(Science_Type building, int tier);

/// Donations a day.
Count GetDonateNum();
/// The meals or donations that are left today.
Count timesLeft(const WelfareRecord& state);

} // namespace legion
