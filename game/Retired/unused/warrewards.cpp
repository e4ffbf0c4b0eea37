// Unused, because the map's HUD has its own button for the rewards.
#include "game/Retired/unused/warrewards.h"

#include "game/Common/screen.h"

namespace warrewards {

void ShowRewardBtnLayer(engine::Node& parent) {
    constexpr int tag = 30;
    if (auto button = engine::Layout::load("CountryRewardLayer_btn"))
        View(parent.replaceChild(std::move(button), tag)).onTap("Button_reward", [] {
            createTimeLayer("领取奖励界面");
        });
}

ThingInfo GetRewardInfoByID(std::int64_t id) {
    constexpr std::int64_t firstItem = 200;
    return id < firstItem ? infoOf(CoinId(id)) : infoOf(ItemId(id));
}

} // namespace warrewards
