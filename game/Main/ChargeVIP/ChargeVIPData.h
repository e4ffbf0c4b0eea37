// The products sold for real money, and the cost and gifts of each VIP level. The built-in server uses them
// too.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "game/serverDB/gains.h"
#include "game/serverDB/lord.h"
#include "game/serverDB/vip.h"

namespace vip {

enum class ChargeType { Gold = 0, Dragon = 1, Phoenix = 2 }; ///< a pack of gold, or one of the month cards

/// A product for real money: a row of the table `charge`.
struct ChargeRecord {
    int Index = 0;
    ChargeType Type = ChargeType::Gold;
    std::string_view Name; ///< "50|元宝", "龙卡"
    ImageId ResImg;
    /// The product's description. `AfterText` replaces `Text` while the lord has a valid month card of this
    /// type. %d stands for the gold in `Text`, and for the days left in `AfterText`.
    std::string_view Text, AfterText;
    Count Gold = 0, AddGold = 0;
    Count Price = 0; ///< in yuan
    int Tag = 0;     ///< the corner mark (cornermark.h)

    /// The part of the name before the '|'; "" if there is no '|'.
    std::string_view amount() const;
};
std::optional<ChargeRecord> GetChargeInfoByIndex(int index);
/// All products on sale, in the order in which they are listed.
std::vector<ChargeRecord> GetReChargeData();
/// Remaining days of the lord's month card of this type, today included; 0 if he has none.
Count cardDaysLeft(ChargeType type, const MainDataRecord& lord);

/// A product in the catalogue of the sales channel, such as an app store.
struct SdkProduct {
    std::string_view pProduct_Price, pProduct_Id, pProduct_Name, Product_Count = "1";
};
/// The entry for `product` in the channel's catalogue; nullopt if its name or price differs there.
std::optional<SdkProduct> sdkProductOf(const ChargeRecord& product);

inline constexpr int highestLevel = 13;
inline constexpr Count expPerYuan = 10;

/// A VIP level: a row of the table `vip`.
struct VipLevelRecord {
    Count VipExp = 0; ///< needed to rise from the level below to this one
    RewardId VipRew;
    std::string_view VipText; ///< the privileges, with markup
};
/// For a level above the highest, returns the highest.
VipLevelRecord GetVIPDataByIndex(int level);
/// The total experience that a lord has when he reaches a level.
Count experienceOf(int level);
Gains GetVIPRewardInfoByVIP(int level);

/// The state of a level's gift; nullopt if the server has not sent it yet.
std::optional<Gift> GetRewardStatus(int level);
/// The lowest level whose gift can be claimed; `own`, the lord's level, if there is none.
int firstClaimable(const VIPRewardStatus& gifts, int own);

} // namespace vip
