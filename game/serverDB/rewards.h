// What the lord may claim day by day and level by level: the sign-in, the gifts of the VIP levels, the
// tavern's last draw.
#pragma once

#include <algorithm>
#include <vector>

#include "game/serverDB/cache.h"
#include "game/serverDB/gains.h"

struct SignIn {
    /// A coin, or an item when there is no coin.
    struct Luxury {
        CoinId is_coin;
        ItemId is_item;
        Count num = 0;
    };
    int SignInNum = 0;        ///< days of this month
    bool DailyStatus = false; ///< today's reward is taken
    bool LuxStatus = false;   ///< and today's luxury one
    std::vector<Luxury> luxury;

    /// Whether something is left to take.
    bool JudgeUnSignInStatus() const { return !DailyStatus || !LuxStatus; }
};
template <>
inline constexpr auto wire<SignIn::Luxury> =
    std::tuple{&SignIn::Luxury::is_coin, &SignIn::Luxury::is_item, &SignIn::Luxury::num};
template <>
inline constexpr auto wire<SignIn> =
    std::tuple{&SignIn::SignInNum, &SignIn::DailyStatus, &SignIn::LuxStatus, &SignIn::luxury, nullptr};

enum class VIPReward { Locked = 0, Claimable = 1, Claimed = 2 };

/// The gift of each VIP level, from level 1.
struct VIPRewards : std::vector<VIPReward> {
    bool GetGetVIPStatus() const { return std::count(begin(), end(), VIPReward::Claimable); }
};

struct LuckyDraw {
    ItemId BaseRewardID;
    std::vector<ItemAmount> ItemArrs;
};
template <>
inline constexpr auto wire<LuckyDraw> = std::tuple{&LuckyDraw::BaseRewardID, &LuckyDraw::ItemArrs};

extern ServerCache<SignIn> server_SignInReward;
extern ServerCache<VIPRewards> server_VIPRewardStatusDB;
extern ServerCache<LuckyDraw> server_LuckyDrawItemDB;
/// What the server said to the last purchase of more attempts.
extern ServerCache<Count> server_BuyVIP;
