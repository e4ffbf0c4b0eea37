// The catalogue of the sales channel, such as an app store, is fixed when the game is published. An update
// may change the table `charge`, so the two are compared before the player is charged.
#include "game/Main/ChargeVIP/ChargeVIPData.h"

#include <algorithm>
#include <array>

#include "game/Base/times.h"
#include "game/Rules/rewards.h"
#include "game/serverDB/DataTable.h"

namespace vip {

static constexpr std::array catalogue{
    SdkProduct{"5", "1", "50元宝"},     SdkProduct{"20", "2", "200元宝"}, SdkProduct{"50", "3", "500元宝"},
    SdkProduct{"128", "4", "1280元宝"}, SdkProduct{"3", "5", "凤卡"},     SdkProduct{"6", "6", "龙卡"}};

std::string_view ChargeRecord::amount() const {
    auto bar = Name.find('|');
    return bar == Name.npos ? std::string_view() : Name.substr(0, bar);
}

std::optional<ChargeRecord> GetChargeInfoByIndex(int index) {
    TableRow row = table("charge").getDataById(index);
    if (!row) return std::nullopt;
    return ChargeRecord{
        .Index = index,
        .Type = row.id<ChargeType>("Type"),
        .Name = row.text("Name"),
        .ResImg = row.id<ImageId>("ResImg"),
        .Text = row.text("Text"),
        .AfterText = row.text("AfterText"),
        .Gold = row.number("Gold"),
        .AddGold = row.number("AddGold"),
        .Price = row.number("Price"),
        .Tag = int(row.number("Tag"))};
}

std::vector<ChargeRecord> GetReChargeData() {
    std::vector<ChargeRecord> products;
    for (int index = 1; index <= std::ssize(catalogue); ++index)
        if (auto product = GetChargeInfoByIndex(index)) products.push_back(*product);
    return products;
}

Count cardDaysLeft(ChargeType type, const MainDataRecord& lord) {
    Count seconds = type == ChargeType::Dragon    ? lord.MonthCardA
                    : type == ChargeType::Phoenix ? lord.MonthCardB
                                                  : 0;
    return daysRoundedUp(seconds);
}

std::optional<SdkProduct> sdkProductOf(const ChargeRecord& product) {
    std::string name(product.Name);
    std::erase(name, '|');
    for (const SdkProduct& one : catalogue)
        if (toNumber(one.pProduct_Id) == product.Index && toNumber(one.pProduct_Price) == product.Price &&
            one.pProduct_Name == name)
            return one;
    return std::nullopt;
}

VipLevelRecord GetVIPDataByIndex(int level) {
    TableRow row = table("vip").getDataById(std::min(level, highestLevel));
    return {row.number("VipExp"), row.id<RewardId>("VipRew"), row.text("VipText")};
}

Count experienceOf(int level) {
    Count sum = 0;
    for (int passed = 1; passed <= std::min(level, highestLevel); ++passed)
        sum += GetVIPDataByIndex(passed).VipExp;
    return sum;
}

Gains GetVIPRewardInfoByVIP(int level) { return GetRewardTable(GetVIPDataByIndex(level).VipRew); }

std::optional<Gift> GetRewardStatus(int level) {
    if (level < 1 || level > std::ssize(*server_VIPRewardStatusDB)) return std::nullopt;
    return nthOrEmpty(*server_VIPRewardStatusDB, level);
}

int firstClaimable(const VIPRewardStatus& gifts, int own) {
    auto ready = std::ranges::find(gifts, Gift::Ready);
    return ready == gifts.end() ? own : int(ready - gifts.begin()) + 1;
}

} // namespace vip
