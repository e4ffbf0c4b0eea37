// The tavern. Each draw rolls the drop list for the lord's level; ten draws at once include one from a better
// list.
#include "game/Network/packet/luckydraw.h"

#include <cmath>

#include "game/Main/LuckyDraw/LuckyDrawLogic.h"
#include "server/answers.h"
#include "server/world/goods.h"
#include "server/world/progress.h"

namespace {

/// Whether the lord has drawn before: the first draw of each kind brings a general.
struct Drawn {
    static constexpr auto name = "drawn";
    bool silver = false, gold = false;
};

} // namespace

template <>
inline constexpr auto wire<Drawn> = fields<&Drawn::silver, &Drawn::gold>;

static void roll(Player& player, Count list, std::vector<ItemAmount>& out) {
    std::vector<ItemAmount> items;
    for (int tries = 0; items.empty() && tries < 20; ++tries) items = drop(player.dice, list);
    out.insert(out.end(), items.begin(), items.end());
}

/// Keeps the seconds until the next free draws up to date: the client starts its countdowns from them.
static void renewCountdowns(Player& player) {
    constexpr Count oldest = 30; // a countdown is corrected once it is this many seconds too long
    for (Count* seconds : {&player.main.nCountDown_Sliver, &player.main.nCountDown_Gold})
        if (*seconds >= untilTomorrow(player) + oldest) *seconds = untilTomorrow(player);
}

static const Feature luckydrawAnswers([](Answers& answers) {
    answers.on(Packet_LuckyDraw, [](Player& player, PubType kind, int count) {
        if ((kind != PubType::Sliver && kind != PubType::Gold) ||
            (count != tavern::oneDraw && count != tavern::tenDraws))
            return refuse();
        bool gold = kind == PubType::Gold;
        MainDataRecord& main = player.main;
        TableRow row = tavern::rowOf(kind, main.level);
        tavern::DrawFields fields = tavern::drawFieldsOf(kind);
        auto due = Count(std::ceil(tavern::GetConsumeResult(kind, count, main).price));
        if (tavern::isFree(kind, count, main))
            --(main.*fields.free);
        else if (Reason why = pay(player, {{{fields.coin, due}}, {}}))
            return refuse(why);

        LuckyDraw draw;
        bool& before = gold ? player.stored<Drawn>().gold : player.stored<Drawn>().silver;
        if (!std::exchange(before, true))
            roll(player, globalParameter(gold ? "GoldPub" : "SilverPub", 3), draw.ItemArrs);
        if (count == tavern::tenDraws) roll(player, row.number("TenMustDrop"), draw.ItemArrs);
        while (int(draw.ItemArrs.size()) < count) roll(player, row.number("SingleDrop"), draw.ItemArrs);
        for (ItemAmount base : reward(row.id<RewardId>("BuyReward")).items) {
            draw.BaseRewardID = base.id;
            draw.ItemArrs.push_back({base.id, base.count * count});
        }
        give(player, Gains{{}, draw.ItemArrs});
        beginDay(player); // updates the seconds until the next free draw
        return replyFields(draw);
    });
    answers.eachSecond(renewCountdowns);
});
