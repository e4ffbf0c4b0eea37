// The rewards for signing in. The n-th sign-in of a month earns the month's n-th row of `signin`.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/clock.h"
#include "game/serverDB/gains.h"
#include "game/serverDB/signin.h"

namespace signin {

struct Day {
    int Sign_Times = 0; ///< number of the sign-in within its month, from 1
    RewardId NPointRewID;
    int Multi_Require = -1; ///< the lowest VIP level that gets a multiplied reward; -1: everybody gets it
    int Multi_Times = 1;
};

int GetDaysInMonth(const engine::Date& date);
/// The rewards of the date's month in order, at most one per day.
std::vector<Day> GetMonthNum(const engine::Date& date);
/// The reward of the next sign-in, after `signedDays` sign-ins this month; nullopt if there are no more.
std::optional<Gains> nextReward(const engine::Date& date, int signedDays, int vip);
/// The numbers 1 to 13 as "一" to "十三".
std::string_view GetVIPStr(int times);

/// The VIP level that unlocks the luxury sign-in.
int GetVIPLimitLevel();
/// The luxury rewards as currencies and items. If `is_coin` is negative, the reward is a currency, and
/// `is_item` has its id.
Gains luxuryGains(const std::vector<SignIn::Reward>& rewards);

} // namespace signin
