// The tavern. Each draw rolls the drop list of the lord's level; ten at once bring one from a better list.
#include "game/Network/packet/luckydraw.h"

#include "game/serverDB/DataTable.h"
#include "game/serverDB/luckydraw.h"
#include "server/answers/all.h"
#include "server/world/goods.h"
#include "server/world/progress.h"

namespace {

/// Who has drawn before; the first draw of each kind brings a general.
struct Drawn {
    static constexpr auto name = "drawn";
    bool silver = false, gold = false;
};

} // namespace

template <>
inline constexpr auto wire<Drawn> = std::tuple{&Drawn::silver, &Drawn::gold};

static void roll(Player& player, Count list, std::vector<ItemAmount>& out) {
    std::vector<ItemAmount> items;
    for (int tries = 0; items.empty() && tries < 20; ++tries) items = drop(player.dice, list);
    out.insert(out.end(), items.begin(), items.end());
}

void answerLuckyDraw(Answers& answers) {
    answers.on(Packet_LuckyDraw, [](Player& player, PubType kind, int count) {
        if ((kind != PubType::Sliver && kind != PubType::Gold) || (count != 1 && count != 10))
            return refuse(0);
        bool gold = kind == PubType::Gold;
        MainDataRecord& main = player.main;
        TableRow row = table("pub").getDataById((main.level + 14) / 15 + (gold ? 7 : 0));

        Count& free = gold ? main.nLuckydrawNum_Gold : main.nLuckydrawNum_Sliver;
        if (count == 1 && free > 0) {
            --free;
        } else {
            Gains cost = price(row.id<ConsumeId>("ConsumeID"));
            double rebate = count == 10 ? row.fraction("Agio") : 1;
            for (CoinAmount& coin : cost.coins)
                coin.count = std::llround(double(coin.count * count) * rebate);
            if (int code = pay(player, cost)) return refuse(code);
        }

        LuckyDraw draw;
        bool& before = gold ? player.kept<Drawn>().gold : player.kept<Drawn>().silver;
        if (!std::exchange(before, true))
            roll(player, setting(gold ? "GoldPub" : "SilverPub", 3), draw.ItemArrs);
        else if (count == 10)
            roll(player, row.number("TenMustDrop"), draw.ItemArrs);
        while (int(draw.ItemArrs.size()) < count) roll(player, row.number("SingleDrop"), draw.ItemArrs);
        for (ItemAmount base : reward(row.id<RewardId>("BuyReward")).items) {
            draw.BaseRewardID = base.id;
            draw.ItemArrs.push_back({base.id, base.count * count});
        }
        give(player, Gains{{}, draw.ItemArrs});
        beginDay(player); // tells when the next free draw comes
        return replyFields(draw);
    });
}
