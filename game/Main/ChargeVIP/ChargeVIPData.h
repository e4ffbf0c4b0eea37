// What can be bought for money, and what the VIP levels take and give. The server counts by the same tables.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "game/serverDB/gains.h"
#include "game/serverDB/lord.h"
#include "game/serverDB/vip.h"

namespace vip {

enum class ChargeType { Gold = 0, Dragon = 1, Phoenix = 2 }; ///< a pack of gold, or one of the month cards

/// A row of `charge`.
struct ChargeRecord {
    int Index = 0;
    ChargeType Type = ChargeType::Gold;
    std::string_view Name; ///< "50|元宝", "龙卡"
    ImageId ResImg;
    std::string_view Text, AfterText; ///< they take the gold, and the days left of a month card
    Count Gold = 0, AddGold = 0;
    Count Price = 0; ///< in yuan
    int Tag = 0;     ///< the mark in its corner

    /// What stands before the bar of its name; "" without one.
    std::string_view amount() const;
};
std::optional<ChargeRecord> GetChargeInfoByIndex(int index);
/// The products on offer, in their order.
std::vector<ChargeRecord> GetReChargeData();
/// Of the lord's month card of this type; a day that has begun counts. 0 when he has none.
Count daysLeft(ChargeType type, const MainDataRecord& lord);

/// A product as the channel's catalogue has it.
struct SdkProduct {
    std::string_view pProduct_Price, pProduct_Id, pProduct_Name, Product_Count = "1";
};
/// Nothing when the channel would sell something else or charge another price than the table shows.
std::optional<SdkProduct> sdkProductOf(const ChargeRecord& product);

inline constexpr int highestLevel = 13;
inline constexpr Count expPerYuan = 10;

/// A row of `vip`.
struct VipLevelRecord {
    Count VipExp = 0; ///< from the level below to this one
    RewardId VipRew;
    std::string_view VipText; ///< markup
};
/// Levels above the highest read as the highest.
VipLevelRecord GetVIPDataByIndex(int level);
/// The experience that a level takes from the very beginning.
Count experienceOf(int level);
Gains GetVIPRewardInfoByVIP(int level);

/// Of a level's gift; nothing when the server has not told.
std::optional<Gift> GetRewardStatus(int level);
/// The lowest level whose gift is ready, or else the lord's own.
int firstClaimable(const VIPRewardStatus& gifts, int own);

} // namespace vip
