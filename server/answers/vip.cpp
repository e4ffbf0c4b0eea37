// Topping up, VIP levels and their gifts.
#include "server/world/vip.h"

#include "game/Base/times.h"
#include "game/Main/ChargeVIP/ChargeVIPData.h"
#include "game/Network/packet/vip.h"
#include "game/serverDB/vip.h"
#include "server/answers.h"
#include "server/world/goods.h"
#include "server/world/progress.h"

namespace {

struct GiftsTaken {
    static constexpr auto name = "gifts";
    std::vector<int> levels;
};

/// The moments when the month cards end.
struct Cards {
    static constexpr auto name = "cards";
    Count dragon = 0, phoenix = 0;
};

} // namespace

template <>
inline constexpr auto wire<GiftsTaken> = fields<&GiftsTaken::levels>;
template <>
inline constexpr auto wire<Cards> = fields<&Cards::dragon, &Cards::phoenix>;

void countCards(Player& player) {
    auto left = [&](Count end) { return std::max<Count>(0, end - player.clock.now()); };
    player.main.MonthCardA = left(player.stored<Cards>().dragon);
    player.main.MonthCardB = left(player.stored<Cards>().phoenix);
}

void raiseVip(Player& player, Count experience) {
    MainDataRecord& main = player.main;
    main.VIPExp = std::max(main.VIPExp, vip::experienceOf(main.vip)) + experience;
    Count before[21]{};
    for (int function = 11; function <= 20; ++function) before[function] = purchasesAllowed(player, function);
    while (main.vip < vip::highestLevel && main.VIPExp >= vip::experienceOf(main.vip + 1)) ++main.vip;
    auto more = [&](int function) { return purchasesAllowed(player, function) - before[function]; };
    for (int function = 12; function <= 20; ++function)
        if (Count* left = purchasesLeft(player, function)) *left += more(function);
    if (more(11)) allowPointPurchases(player, more(11));
}

bool topUp(Player& player, int index) {
    auto product = vip::GetChargeInfoByIndex(index);
    if (!product) return false;
    player.main.gold += product->Gold + product->AddGold;
    raiseVip(player, product->Price * vip::expPerYuan);
    if (product->Type != vip::ChargeType::Gold) {
        Cards& cards = player.stored<Cards>();
        Count& end = product->Type == vip::ChargeType::Dragon ? cards.dragon : cards.phoenix;
        // Today counts too, so that each card brings thirty daily rewards.
        end = std::max(end, player.clock.now() + untilTomorrow(player) - aDay) + 30 * aDay;
        countCards(player);
    }
    return true;
}

static const Feature vipAnswers([](Answers& answers) {
    answers.on(Packet_VIPRewardStatus, [](Player& player) {
        std::vector<Gift> gifts(vip::highestLevel, Gift::NotYet);
        for (int level = 1; level <= std::min(vip::highestLevel, player.main.vip); ++level)
            gifts[level - 1] =
                std::ranges::count(player.stored<GiftsTaken>().levels, level) ? Gift::Taken : Gift::Ready;
        return reply(gifts);
    });

    answers.on(Packet_VIPReward, [](Player& player, int level) {
        auto& taken = player.stored<GiftsTaken>().levels;
        if (level < 1 || level > std::min(vip::highestLevel, player.main.vip)) return refuse(VipTooLow);
        if (std::ranges::count(taken, level)) return refuse(GiftTaken);
        give(player, vip::GetVIPRewardInfoByVIP(level));
        taken.push_back(level);
        return reply();
    });

    answers.on(Packet_RechargeVIP, [](Player& player, int product) {
        return topUp(player, product) ? reply() : refuse(PaymentFailed);
    });
});
