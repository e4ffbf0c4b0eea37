// The gifts of the VIP levels.
#include "game/Network/packet/vip.h"

#include "game/serverDB/DataTable.h"
#include "game/serverDB/vip.h"
#include "server/all.h"
#include "server/vip.h"

namespace {

struct GiftsTaken {
    static constexpr auto name = "gifts";
    std::vector<int> levels;
};

} // namespace

template <>
inline constexpr auto wire<GiftsTaken> = std::tuple{&GiftsTaken::levels};

bool topUp(Player& player, int product) {
    const DataTable& charge = table("charge");
    if (!charge.getDataById(product)) return false;
    MainDataRecord& main = player.main;
    main.gold += charge.number(product, "Gold") + charge.number(product, "AddGold");
    main.VIPExp += charge.number(product, "Price") * 10;
    while (main.VIPExp >= table("vip").number(main.vip + 1, "VipExp", INT64_MAX)) ++main.vip;
    constexpr Count month = 30 * 86400;
    if (auto card = charge.number(product, "Type")) (card == 1 ? main.MonthCardA : main.MonthCardB) += month;
    return true;
}

void answerVip(Answers& answers) {
    answers.on(Packet_VIPRewardStatus, [](Player& player) {
        std::vector<Gift> gifts(13);
        for (int level = 1; level <= 13; ++level)
            if (level <= player.main.vip) gifts[level - 1] = Gift::Ready;
        for (int level : player.kept<GiftsTaken>().levels) gifts.at(level - 1) = Gift::Taken;
        return reply(gifts);
    });
}
