// What signing in brings: the n-th time of a month has the month's n-th row of `signin`.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/clock.h"
#include "game/serverDB/gains.h"
#include "game/serverDB/signin.h"

namespace signin {

struct Day {
    int Sign_Times = 0; ///< from 1
    RewardId NPointRewID;
    int Multi_Require = -1; ///< the VIP level from which the reward is multiplied; -1: everybody's is
    int Multi_Times = 1;
};

int GetDaysInMonth(const engine::Date& date);
/// The rows of a date's month in order, no more than it has days.
std::vector<Day> GetMonthNum(const engine::Date& date);
/// What the next sign-in brings a lord after so many; nothing when the month is full.
std::optional<Gains> nextReward(const engine::Date& date, int signedDays, int vip);
/// "一" to "十三".
std::string_view GetVIPStr(int times);

/// The VIP level from which there is a luxury sign-in.
int GetVIPLimitLevel();
/// Its list as currencies and items. A currency's id may stand in either field.
Gains luxuryGains(const std::vector<SignIn::Reward>& rewards);

} // namespace signin
