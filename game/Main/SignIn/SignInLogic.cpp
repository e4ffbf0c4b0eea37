// If `signin` has fewer rows than the month has days, the calendar ends early.
#include "game/Main/SignIn/SignInLogic.h"

#include <algorithm>

#include "game/Rules/rewards.h"
#include "game/serverDB/DataTable.h"

namespace signin {

int GetDaysInMonth(const engine::Date& date) { return engine::Clock::daysOfMonth(date.year, date.month); }

std::vector<Day> GetMonthNum(const engine::Date& date) {
    std::vector<Day> days;
    for (TableRow row : table("signin").getArrDataByField("MonthID", date.month))
        days.push_back({int(row.number("Sign_Times")), row.id<RewardId>("NPointRewID"),
                        int(row.number("Multi_Require", -1)), int(row.number("Multi_Times", 1))});
    std::ranges::sort(days, {}, &Day::Sign_Times);
    days.resize(std::min(days.size(), std::size_t(GetDaysInMonth(date))));
    return days;
}

std::optional<Gains> nextReward(const engine::Date& date, int signedDays, int vip) {
    auto days = GetMonthNum(date);
    if (signedDays < 0 || signedDays >= std::ssize(days)) return {};
    const Day& day = days[std::size_t(signedDays)];
    Gains gains = GetRewardTable(day.NPointRewID);
    int times = vip >= day.Multi_Require ? day.Multi_Times : 1;
    for (CoinAmount& coin : gains.coins) coin.count *= times;
    for (ItemAmount& item : gains.items) item.count *= times;
    return gains;
}

std::string_view GetVIPStr(int times) {
    static const std::vector<std::string_view> numerals{
        "一", "二", "三", "四", "五", "六", "七", "八", "九", "十", "十一", "十二", "十三"};
    return nthOrEmpty(numerals, times);
}

int GetVIPLimitLevel() { return int(globalParameter("SignIn", 1)); }

Gains luxuryGains(const std::vector<SignIn::Reward>& rewards) {
    Gains gains;
    for (const SignIn::Reward& one : rewards) {
        if (one.is_coin == CoinId())
            gains.items.push_back({one.is_item, one.num});
        else
            gains.coins.push_back({one.is_coin ? one.is_coin : CoinId(one.is_item.value), one.num});
    }
    return gains;
}

} // namespace signin
