// The gifts of the VIP levels.
#include "game/Network/packet/vip.h"

#include "game/serverDB/vip.h"
#include "server/all.h"

namespace {

struct GiftsTaken {
    static constexpr auto name = "gifts";
    std::vector<int> levels;
};

} // namespace

template <>
inline constexpr auto wire<GiftsTaken> = std::tuple{&GiftsTaken::levels};

void answerVip(Answers& answers) {
    answers.on(Packet_VIPRewardStatus, [](Player& player) {
        std::vector<Gift> gifts(13);
        for (int level = 1; level <= 13; ++level)
            if (level <= player.main.vip) gifts[level - 1] = Gift::Ready;
        for (int level : player.kept<GiftsTaken>().levels) gifts.at(level - 1) = Gift::Taken;
        return reply(gifts);
    });
}
