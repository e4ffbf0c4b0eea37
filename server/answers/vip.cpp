// Topping up, VIP levels and their gifts.
#include "server/answers/vip.h"

#include "game/Network/packet/vip.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/vip.h"
#include "server/answers/all.h"
#include "server/world/goods.h"
#include "server/world/progress.h"

namespace {

struct GiftsTaken {
    static constexpr auto name = "gifts";
    std::vector<int> levels;
};

/// When the month cards end.
struct Cards {
    static constexpr auto name = "cards";
    Count dragon = 0, phoenix = 0;
};

constexpr int highest = 13;

/// The experience that a VIP level takes from the first on; a row tells only the step from the level below.
Count experienceOf(int level) {
    Count sum = 0;
    for (int i = 1; i <= level; ++i) sum += table("vip").getDataById(i).number("VipExp");
    return sum;
}

} // namespace

template <>
inline constexpr auto wire<GiftsTaken> = std::tuple{&GiftsTaken::levels};
template <>
inline constexpr auto wire<Cards> = std::tuple{&Cards::dragon, &Cards::phoenix};

void countCards(Player& player) {
    auto left = [&](Count end) { return std::max<Count>(0, end - player.clock.now()); };
    player.main.MonthCardA = left(player.kept<Cards>().dragon);
    player.main.MonthCardB = left(player.kept<Cards>().phoenix);
}

void raiseVip(Player& player, Count experience) {
    MainDataRecord& main = player.main;
    main.VIPExp = std::max(main.VIPExp, experienceOf(main.vip)) + experience;
    Count before[21]{};
    for (int function = 12; function <= 20; ++function) before[function] = purchasesAllowed(player, function);
    while (main.vip < highest && main.VIPExp >= experienceOf(main.vip + 1)) ++main.vip;
    for (int function = 12; function <= 20; ++function)
        if (Count* left = purchasesLeft(player, function))
            *left += purchasesAllowed(player, function) - before[function];
}

bool topUp(Player& player, int product) {
    TableRow row = table("charge").getDataById(product);
    if (!row) return false;
    player.main.gold += row.number("Gold") + row.number("AddGold");
    raiseVip(player, row.number("Price") * 10);
    if (auto card = row.number("Type")) {
        Count& end = card == 1 ? player.kept<Cards>().dragon : player.kept<Cards>().phoenix;
        end = std::max<Count>(end, player.clock.now()) + 30 * 86400;
        countCards(player);
    }
    return true;
}

void answerVip(Answers& answers) {
    answers.on(Packet_VIPRewardStatus, [](Player& player) {
        std::vector<Gift> gifts(highest);
        for (int level = 1; level <= std::min(highest, player.main.vip); ++level)
            gifts[level - 1] =
                std::ranges::count(player.kept<GiftsTaken>().levels, level) ? Gift::Taken : Gift::Ready;
        return reply(gifts);
    });

    answers.on(Packet_VIPReward, [](Player& player, int level) {
        auto& taken = player.kept<GiftsTaken>().levels;
        if (level < 1 || level > std::min(highest, player.main.vip)) return refuse(1010);
        if (std::ranges::count(taken, level)) return refuse(1076);
        give(player, reward(table("vip").getDataById(level).id<RewardId>("VipRew")));
        taken.push_back(level);
        return reply();
    });

    answers.on(Packet_RechargeVIP,
               [](Player& player, int product) { return topUp(player, product) ? reply() : refuse(1485); });
}
