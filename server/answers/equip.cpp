// Equipment: strengthening, feeding treasures, refining and reforging.
#include "game/Network/packet/equip.h"

#include <cmath>
#include <map>

#include "game/Main/Equip/EquipLogic.h"
#include "game/Main/Equip/EquipXilianLogic.h"
#include "game/Rules/things.h"
#include "server/answers.h"
#include "server/answers/equip.h"
#include "server/world/goals.h"
#include "server/world/goods.h"

using namespace equipment;

namespace {

constexpr int luckyOneIn = 10;

/// Improvements of a piece that cost no silver or materials. refundOf() returns nothing for them.
struct Unpaid {
    ::Grid Grid;
    std::vector<int> levels; ///< the levels from which luck raised the piece
    int reforges = 0;        ///< how often it was reforged for gold alone
};

struct Improvements {
    static constexpr auto name = "improvements";
    GridList<Unpaid> unpaid;
};

} // namespace

template <>
inline constexpr auto wire<Unpaid> = fields<&Unpaid::Grid, &Unpaid::levels, &Unpaid::reforges>;
template <>
inline constexpr auto wire<Improvements> = fields<&Improvements::unpaid>;

namespace {

Unpaid& unpaidOf(Player& player, Grid piece) {
    auto& all = player.stored<Improvements>().unpaid;
    std::erase_if(all, [&](const Unpaid& one) { return !player.equips.find(one.Grid); });
    Unpaid* known = all.find(piece);
    return known ? *known : all.emplace_back(piece);
}

/// Strengthens a piece once, by one level or, with luck, by two. Returns the levels gained, or minus the
/// reason why it cannot be done.
int strengthen(Player& player, Grid grid) {
    const EquipRecord* piece = player.equips.find(grid);
    if (!piece || !CheckBStrengthen(*piece)) return -NotFound;
    if (!belowCap(*piece, player.main)) return -CannotStrengthen;
    int level = std::max(0, piece->Updatlevel), cap = GetQHLimitLvByGrid(*piece, player.main);
    if (Reason why = pay(player, price(GetQHConsumeIDByGrid(*piece), level), 1, grid)) return -why;
    int gain = player.dice.roll(1, luckyOneIn) == luckyOneIn && level + 2 <= cap ? 2 : 1;
    player.equips.find(grid)->Updatlevel = level + gain; // paying may have invalidated `piece`
    if (gain == 2) unpaidOf(player, grid).levels.push_back(level + 1);
    return gain;
}

/// Strengthens a piece again and again until strengthen() refuses, and sets `why` to the reason.
/// Returns the levels gained each time.
std::vector<int> strengthenAll(Player& player, Grid grid, Reason& why) {
    std::vector<int> gains;
    int gain;
    while ((gain = strengthen(player, grid)) > 0) gains.push_back(gain);
    why = Reason(-gain);
    countTask(player, 2007, std::ssize(gains));
    return gains;
}

Reply feed(Player& player, Grid grid, std::vector<Grid> foods) {
    std::erase_if(foods, [](Grid food) { return !food; });
    EquipRecord* treasure = player.equips.find(grid);
    if (!treasure || !CheckBStrengthen(*treasure)) return refuse(NotFound);
    if (!belowCap(*treasure, player.main)) return refuse(CannotStrengthen);
    Count worth = 0;
    for (Grid one : foods) {
        const EquipRecord* eaten = player.equips.find(one);
        if (!eaten || !feeds(*eaten, *treasure) || player.matrix.IsShangZhenEquip(one) ||
            std::ranges::count(foods, one) > 1)
            return refuse(NotFound);
        worth += GetHeapExpByGrid(*eaten);
    }
    if (foods.empty() || !player.pay(coins::silver, Count(feedingSilver(worth))))
        return refuse(TooLittleSilver);
    std::erase_if(player.equips, [&](auto& one) { return std::ranges::count(foods, one.Grid) > 0; });

    treasure = player.equips.find(grid);
    treasure->exp += worth;
    treasure->Updatlevel = std::max(0, treasure->Updatlevel);
    for (Count need; belowCap(*treasure, player.main) && (need = GetNeedExpByGirdLv(*treasure)) > 0 &&
                     treasure->exp >= need;) {
        treasure->exp -= need;
        ++treasure->Updatlevel;
    }
    return reply(0);
}

/// By how much a bonus changes if it is reforged `times` times. The caller multiplies this by the attribute's
/// growth (`XiL_Grow`). `odds` is the row of the chosen reforging plan.
double roll(engine::Dice& dice, TableRow odds, int times) {
    double change = 0;
    for (int k = 0; k < times; ++k) {
        bool up = dice.roll(1, 100) <= odds.number("Up_Odds");
        double low = odds.fraction(up ? "Up_Min" : "Down_Min"),
               high = odds.fraction(up ? "Up_Max" : "Down_Max");
        change += (up ? 1 : -1) * (low + (high - low) * double(dice.roll(0, 100)) / 100);
    }
    return change;
}

Reply reforge(Player& player, Grid grid, int plan, int times) {
    EquipRecord* piece = player.equips.find(grid);
    TableRow odds = table("xilian").getDataById(plan);
    if (!piece || piece->Updatlevel < 1 || !odds || !std::ranges::count(xilianTimes, times))
        return refuse(CannotReforge);
    Gains cost = price(GetXLConsumeID(plan), piece->Updatlevel);
    if (Reason why = pay(player, cost, times, grid)) return refuse(why);
    if (cost.items.empty()) unpaidOf(player, grid).reforges += times;

    piece = player.equips.find(grid);
    std::vector<Reforged> proposals(piece->attributes.size());
    for (const XilianLine& line : xilianLines(*piece)) {
        double growth = table("xilianattribute").getDataById(line.attribute).fraction("XiL_Grow");
        Count rolled = line.XLValue + std::llround(roll(player.dice, odds, times) * growth);
        Count change = std::clamp<Count>(rolled, 0, line.LimitValue) - line.XLValue;
        piece->attributes[line.entry].Add_Valued = double(change);
        proposals[line.entry] = {double(change)};
    }
    piece->xilianTimes += times;
    return reply(proposals);
}

} // namespace

Gains refundOf(Player& player, const EquipRecord& piece) {
    Count silver = 0;
    std::map<ItemId, Count> materials;
    auto add = [&](const Gains& cost, Count times = 1) {
        for (const CoinAmount& coin : cost.coins)
            if (coin.id == coins::silver) silver += coin.count * times;
        for (const ItemAmount& item : cost.items) materials[item.id] += item.count * times;
    };
    const Unpaid& unpaid = unpaidOf(player, piece.Grid);
    for (int level = 0; level < piece.Updatlevel; ++level)
        if (!std::ranges::count(unpaid.levels, level)) add(price(GetQHConsumeIDByGrid(piece), level));
    if (GetTypeByGrid(piece) == E_BAGITEM_TYPE_TREASURE)
        for (int star = 0; star < piece.xilianTimes; ++star) add(price(GetJLConsumeIDByGrid(piece), star));
    else if (int reforges = piece.xilianTimes - unpaid.reforges; reforges > 0)
        add(price(GetXLConsumeID(xilianPlans.front().id)), reforges); // as many stones as for plan 2

    Gains refund;
    if (silver > 0) refund.coins.push_back({coins::silver, silver});
    for (auto [item, count] : materials) refund.items.push_back({item, count});
    return refund;
}

static const Feature equipAnswers([](Answers& answers) {
    answers.on(Packet_GetEquipList, [](Player& player) { return reply(player.equips); });

    answers.on(Packet_StrengthenEquip, [](Player& player, Grid grid, E_STRENGTHEN_TYPE kind) {
        Reason why{};
        if (kind == E_STRENGTHEN_TYPE_AUTO) {
            auto gains = strengthenAll(player, grid, why);
            return gains.empty() ? refuse(why) : reply(gains);
        }
        int gain = strengthen(player, grid);
        return gain < 0 ? refuse(Reason(-gain)) : reply(gain);
    });

    answers.on(Packet_OneKeyStrengthen, [](Player& player, Position position) {
        std::vector<std::pair<int, bool>> slots;
        Reason reason = CannotStrengthen;
        for (int i = 0; i < 4; ++i) {
            Grid grid = player.matrix.GetEquipGrid(position, Slot(i + 1));
            Reason why{};
            slots.push_back({i, grid && !strengthenAll(player, grid, why).empty()});
            if (why == TooLittleSilver) reason = why;
        }
        return std::ranges::any_of(slots, [](auto& slot) { return slot.second; })
                   ? reply(slots)
                   : refuse(reason);
    });

    answers.on(Packet_LingBaoStrengthen, [](Player& player, Grid grid) {
        int gain = strengthen(player, grid);
        return gain < 0 ? refuse(Reason(-gain)) : reply(gain);
    });

    answers.on(Packet_StrengthenTreasure, [](Player& player, Grid grid, Food a, Food b, Food c, Food d,
                                             Food e) { return feed(player, grid, {a, b, c, d, e}); });

    answers.on(Packet_JingLianTreasure, [](Player& player, Grid grid) {
        EquipRecord* treasure = player.equips.find(grid);
        if (!treasure || treasure->Updatlevel < 1 || treasure->xilianTimes >= mostStars)
            return refuse(CannotRefine);
        if (pay(player, price(GetJLConsumeIDByGrid(*treasure), treasure->xilianTimes), 1, grid))
            return refuse(CannotRefine);
        ++player.equips.find(grid)->xilianTimes;
        return reply();
    });

    answers.on(Packet_EquipXiLian, [](Player& player, Grid grid, int plan, int times) {
        return reforge(player, grid, plan, times);
    });

    answers.on(Packet_EquipXiLianResult, [](Player& player, Grid grid, bool keep) {
        EquipRecord* piece = player.equips.find(grid);
        if (!piece) return refuse(NotFound);
        for (EquipAttribute& line : piece->attributes) {
            if (keep) line.Add_Value += Count(line.Add_Valued);
            line.Add_Valued = 0;
        }
        return reply(0);
    });
});
