// Plunder: rivals who have a fragment, raids on them, and the boxes that the lord gets after a number of
// raids.
#include "game/Network/packet/dobk.h"

#include <algorithm>
#include <cmath>

#include "game/Main/Dobk/DobkLogic.h"
#include "game/Network/PacketCmd.h"
#include "game/Rules/things.h"
#include "game/serverDB/DataTable.h"
#include "server/answers.h"
#include "server/world/army.h"
#include "server/world/goods.h"
#include "server/world/others.h"

namespace {

struct Raids {
    static constexpr auto name = "raids";
    Count boxes = 0, boxExp = 0, clovers = 0;
};

constexpr int winRates[] = {90, 70, 50, 30}; ///< in percent, for the weakest of four rivals to the strongest

} // namespace

template <>
inline constexpr auto wire<Raids> = fields<&Raids::boxes, &Raids::boxExp, &Raids::clovers>;

namespace {

/// All fragments that can be plundered at the lord's level or that he already has, each with the number that
/// he has.
std::vector<ItemAmount> fragments(Player& player, DOBK_TYPE kind) {
    std::vector<ItemAmount> out;
    int band = std::clamp(30 + (player.main.level - 16) / 15 * 15, 30, 105);
    for (TableRow row : table("plunderitem").getArrDataByField("Type", int(kind) + 1)) {
        ItemId item(row.number("ItemID"));
        Count held = player.items.GetItemNumberByTempId(item);
        if (held > 0 || row.text({"lv#ItemAppear", band}) != "0") out.push_back({item, held});
    }
    return out;
}

TableRow rowOf(ItemId item) { return table("plunderitem").first("ItemID", item); }

/// The chance that a won raid brings the fragment, in percent. It depends on how many of these fragments the
/// lord has, and grows with his clovers. The table gives the chance for an average number of clovers.
Count odds(TableRow row, Count held, Count clovers) {
    int step = 1;
    while (step < 5 && held > row.number({"HoldNum#", step})) ++step;
    Count most = row.number("LuckyNum"), more = std::min(clovers, most) - most / 2;
    return std::lround(100 * (row.fraction({"PlunderOdds#", step}) + row.fraction("Lucky") * double(more)));
}

/// Four lords with neighbouring ranks, the lord of this rank among them. The weakest comes first and is the
/// easiest to beat.
std::vector<DobkRivalRecord> rivalsAround(Count rank) {
    Count four = std::ssize(winRates), first = rank / four * four;
    std::vector<DobkRivalRecord> rivals;
    for (Count i = 0; i < four; ++i) {
        OtherLord lord = otherLord(first + i);
        rivals.push_back(
            {lord.head, lord.generals.at(0), lord.level, lord.name, power(lord.lineUp()), 0, lord.id});
    }
    std::ranges::stable_sort(rivals, {}, &DobkRivalRecord::power);
    for (DobkRivalRecord& one : rivals)
        one.winRate = winRates[std::ranges::count_if(
            rivals, [&](const DobkRivalRecord& other) { return other.power < one.power; })];
    return rivals;
}

/// Five random items of a drop list, shown as cards; all different if possible. After a raid, the lord gets
/// the first.
std::vector<ItemAmount> cards(Player& player, Count list) {
    std::vector<ItemAmount> five;
    for (int tries = 0; five.size() < 5 && tries < 100; ++tries)
        for (const ItemAmount& item : drop(player.dice, list))
            if (five.size() < 5 && (tries > 50 || std::ranges::count(five, item) == 0)) five.push_back(item);
    return five;
}

/// The drop list of the boxes. Each row of `plunder` is for the levels up to its own.
Count boxContents(const Player& player) {
    const auto& rows = table("plunder").rows();
    auto row =
        std::ranges::find_if(rows, [&](TableRow one) { return player.main.level <= one.number("Level"); });
    return row == rows.end() ? 0 : row->number("BoxDropID");
}

Reply infoReply(Player& player) {
    const Raids& raids = player.stored<Raids>();
    return replyFields(Dobk{raids.boxes, raids.boxExp, raids.clovers, fragments(player, DOBK_TYPE_SW),
                            fragments(player, DOBK_TYPE_BW)});
}

Reply raid(Player& player, DOBK_TYPE, ItemId item, int times, PlayerId rival) {
    auto row = rowOf(item);
    OtherLord enemy = otherLord(rival);
    if (!row || enemy.generals.empty() || (times != plunder::oneRaid && times != plunder::tenRaids))
        return refuse(NotFound);
    if (!player.pay(coins::endurance, times * plunder::GetExpendNL())) return refuse(Exhausted);

    Raids& raids = player.stored<Raids>();
    Count lottery = row.number("LotteryID");
    auto rivals = rivalsAround(enemy.rank);
    Count winRate = std::ranges::find(rivals, rival, &DobkRivalRecord::eID)->winRate;
    std::vector<DobkTryRecord> tries;
    for (int i = 0; i < times; ++i) {
        DobkTryRecord one;
        one.fightResult = player.dice.roll(1, 100) <= winRate;
        Count held = player.items.GetItemNumberByTempId(item);
        one.dobkWin = one.fightResult && player.dice.roll(1, 100) <= odds(row, held, raids.clovers);
        if (one.dobkWin) {
            give(player, item, 1);
            raids.clovers = std::max<Count>(0, raids.clovers - row.number("Lost"));
        } else if (raids.clovers < row.number("LuckyNum")) {
            ++raids.clovers;
        }
        if (++raids.boxExp >= plunder::boxFull) ++raids.boxes, raids.boxExp = 0;
        one.boxCount = raids.boxes, one.boxExp = raids.boxExp, one.luckNum = raids.clovers;
        one.items = cards(player, table("lottery").getDataById(lottery).number("DropID"));
        if (!one.items.empty()) give(player, one.items[0].id, one.items[0].count);
        give(player, reward(RewardId(lottery), "lottery"));
        tries.push_back(std::move(one));
    }
    player.pushBody(MS_C_OPEN_SNATCH, infoReply(player).body);
    return reply(tries);
}

} // namespace

static const Feature dobkAnswers([](Answers& answers) {
    answers.on(Packet_DobkInfo, [](Player& player, DOBK_TYPE) { return infoReply(player); });

    answers.on(Packet_DobkEnemy, [](Player& player, DOBK_TYPE, ItemId) {
        // The rivals' levels are close to the lord's.
        Count best = rankOfLevel(player.main.level), group = std::ssize(winRates);
        return reply(rivalsAround(best + group * player.dice.roll(1, 3 + best / group / 20)));
    });

    answers.on(Packet_GetDobkResult, raid);

    answers.on(Packet_OpenDobkBox, [](Player& player) {
        Raids& raids = player.stored<Raids>();
        if (raids.boxes < 1) return refuse(NotFound);
        --raids.boxes;
        std::vector<ItemAmount> items = cards(player, boxContents(player));
        if (items.size() > 3) items.resize(3);
        give(player, Gains{{}, items});
        return reply(raids.boxes, items);
    });
});
