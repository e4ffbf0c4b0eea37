// These functions work on copies and do not change the caches.
#include "game/Retired/unused/social.h"

#include <algorithm>

#include "engine/store.h"
#include "game/Base/services.h"
#include "game/Common/screen.h"
#include "game/Main/Mail/MailLogic.h"
#include "game/Rules/rewards.h"

namespace mail {

std::vector<MailRecord> SystemAutoDelete(std::vector<MailRecord> mails, std::size_t capacity) {
    mails = SortMailList(std::move(mails));
    mails.resize(std::min(mails.size(), capacity));
    return mails;
}

std::vector<MailRecord> sortedBy(std::vector<MailRecord> mails, int MailRecord::* field, bool descending) {
    std::ranges::stable_sort(mails, [=](const MailRecord& a, const MailRecord& b) {
        return descending ? a.*field > b.*field : a.*field < b.*field;
    });
    return mails;
}

std::vector<CoinAmount> rewardSummary(const std::vector<MailDetailRecord>& mails) {
    constexpr int summed = 2;
    std::vector<CoinAmount> sums;
    for (const MailDetailRecord& mail : mails) {
        if (mail.Type != summed) continue;
        for (CoinAmount coin : mail.RewardCoin) {
            auto sum = std::ranges::find(sums, coin.id, &CoinAmount::id);
            if (sum == sums.end())
                sums.push_back(coin);
            else
                sum->count += coin.count;
        }
    }
    return sums;
}

} // namespace mail

namespace signin {

void SaveLuxuryIsFirst(bool first) { clientStore().set("is_Luxuey", first); }
bool GetLuxuryIsFirst() { return clientStore().flag("is_Luxuey"); }

DailyReward GetDailySignInDB(RewardId reward) {
    Gains gains = GetRewardTable(reward);
    auto first = [](const auto& list) {
        return list.empty() ? DailyReward() : DailyReward{infoOf(list[0].id), list[0].count};
    };
    return reward.value >= 13001 && reward.value <= 13004 ? first(gains.items) : first(gains.coins);
}

} // namespace signin

namespace chat {

std::unique_ptr<engine::Node> CreateFaceLayer() {
    struct BareKeyboard : Screen {
        BareKeyboard() : Screen("FaceShowLayer") {
            onTap("Panel_FaceShow", [this] { remove(); }, false);
        }
    };
    return std::make_unique<BareKeyboard>();
}

} // namespace chat

TableRow GetNitoceTriByID(NoticeId notice) {
    return table("announcementquote").first("AnnouncementID", notice);
}
