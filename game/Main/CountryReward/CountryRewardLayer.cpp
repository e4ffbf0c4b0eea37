// The list shows the rewards in the cache. When the lord has claimed rewards, the screen itself sets them to
// 0 in the cache, since the server might not push the new numbers.
#include "game/Main/CountryReward/CountryRewardLayer.h"

#include "engine/stage.h"
#include "game/Common/icons.h"
#include "game/Main/CountryReward/CountryRewardData.h"
#include "game/Network/packet/siege.h"
#include "game/Rules/bags.h"

namespace warrewards {

namespace {

constexpr TipId claimed{1479};
constexpr float nameRoom = 230, countRoom = 84;

void clearRewards(int slot) {
    server_RewardDB.update([slot](std::vector<WarReward>& rewards) {
        for (WarReward& one : rewards)
            if (slot == allSlots || one.id == slot) one.num = 0;
    });
}

} // namespace

CountryRewardLayer::CountryRewardLayer() : Screen("CountryRewardLayer") {
    onTap("Panel_reward", [this] { remove(); }, false);
    onTap("Button_close", [this] { remove(); });
    onTap("Button_have", [this] { claimAll(); });
    life.keep(server_RewardDB.changed.listen([this](Change) { GetDataByServer(); }));
    GetDataByServer();
}

void CountryRewardLayer::GetDataByServer() {
    auto rewards = pending(*server_RewardDB);
    setShown("Panel_nothing", rewards.empty());
    rows.fill(std::move(rewards), [this](View row, const WarReward& reward) { drawReward(row, reward); });
}

void CountryRewardLayer::drawReward(View row, const WarReward& reward) {
    ThingInfo what = std::visit([](auto id) { return infoOf(id); }, GetDataByID(reward.id));
    row.setIcon("Image_item", Icon(what));
    row.setText("LabelNum", std::to_string(reward.num), countRoom);
    row.setText("Label_typeNum", what.name, nameRoom);
    row.setText("Label_name", reward.name, nameRoom);
    row.onTap("Button_get", [this, slot = reward.id] { claim(slot); });
}

void CountryRewardLayer::claim(int slot) {
    if (!checkRoom({Bag::Equipment, Bag::Items})) return;
    Packet_RewardGet.ask(life, {slot}, [slot] {
        ShowCommonTips(claimed);
        clearRewards(slot);
    });
}

void CountryRewardLayer::claimAll() {
    if (pending(*server_RewardDB).empty()) return createTimeLayer("无奖励可领取");
    Packet_RewardGet.ask(life, {allSlots}, [this] {
        clearRewards(allSlots);
        // A double tap must not say that there was nothing to claim.
        engine::Stage::current().touches.requirePause(widget("Button_have"));
    });
}

} // namespace warrewards
