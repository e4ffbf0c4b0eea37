// The rewards for signing in every day.
#pragma once

#include <vector>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"

struct SignIn {
    struct Reward {
        CoinId is_coin; ///< 0: the reward is an item; negative: `is_item` is the coin's id
        ItemId is_item;
        Count num = 0;
    };
    int SignInNum = 0;   ///< number of sign-ins this month
    int DailyStatus = 0; ///< 1: today's reward was claimed
    int LuxStatus = 0;   ///< 1: today's luxury reward was claimed
    std::vector<Reward> luxury;

    /// Whether one of today's rewards is unclaimed, even if the lord may not claim it.
    bool JudgeUnSignInStatus() const { return DailyStatus != 1 || LuxStatus != 1; }
};
template <>
inline constexpr auto wire<SignIn::Reward> =
    fields<&SignIn::Reward::is_coin, &SignIn::Reward::is_item, &SignIn::Reward::num>;
template <>
inline constexpr auto wire<SignIn> =
    fields<&SignIn::SignInNum, &SignIn::DailyStatus, &SignIn::LuxStatus, &SignIn::luxury>;

extern ServerCache<SignIn> server_SignInReward;
