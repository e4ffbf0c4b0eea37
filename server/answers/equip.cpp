// Equipment: strengthening, feeding treasures, refining and reforging.
#include "game/Network/packet/equip.h"

#include <cmath>

#include "game/Main/Equip/EquipLogic.h"
#include "game/Main/Equip/EquipXilianLogic.h"
#include "game/Rules/things.h"
#include "server/answers.h"
#include "server/answers/equip.h"
#include "server/world/goods.h"

using namespace equipment;

namespace {

constexpr int noSilver = 1004, noSuchPiece = 1013, atTheCap = 1030, cannotReforge = 1031, cannotRefine = 1032;
constexpr int luckyOneIn = 10;

struct Luck {
    static constexpr auto name = "luck";
    std::vector<std::pair<Grid, int>> free; ///< pieces, each with a level from which it rose for free
};
/// The reforges that cost no materials.
struct Reforges {
    static constexpr auto name = "reforges";
    std::vector<std::pair<Grid, int>> withoutMaterials; ///< pieces, each with a number of reforges
};

} // namespace

template <>
inline constexpr auto wire<Luck> = std::tuple{&Luck::free};
template <>
inline constexpr auto wire<Reforges> = std::tuple{&Reforges::withoutMaterials};

namespace {

/// Adds a note about a piece to `notes`, and removes those about pieces that the lord no longer has.
void note(const Player& player, std::vector<std::pair<Grid, int>>& notes, Grid piece, int value) {
    std::erase_if(notes, [&](const auto& one) { return !player.equips.find(one.first); });
    notes.emplace_back(piece, value);
}

/// Strengthens a piece once, by one level or, with luck, by two. Returns the levels gained, or minus the code
/// of the refusal.
int strengthen(Player& player, Grid grid) {
    const EquipRecord* piece = player.equips.find(grid);
    if (!piece || !CheckBStrengthen(*piece)) return -noSuchPiece;
    if (!belowCap(*piece, player.main)) return -atTheCap;
    int level = std::max(0, piece->Updatlevel), cap = GetQHLimitLvByGrid(*piece, player.main);
    if (int code = pay(player, price(GetQHConsumeIDByGrid(*piece), level), 1, grid)) return -code;
    int gain = player.dice.roll(1, luckyOneIn) == luckyOneIn && level + 2 <= cap ? 2 : 1;
    player.equips.find(grid)->Updatlevel = level + gain; // paying may have invalidated `piece`
    if (gain == 2) note(player, player.stored<Luck>().free, grid, level + 1);
    return gain;
}

/// Strengthens a piece again and again until strengthen() refuses, and sets `code` to the code of that
/// refusal. Returns the levels gained each time.
std::vector<int> strengthenAll(Player& player, Grid grid, int& code) {
    std::vector<int> gains;
    int gain;
    while ((gain = strengthen(player, grid)) > 0) gains.push_back(gain);
    code = -gain;
    return gains;
}

Reply feed(Player& player, Grid grid, std::vector<Grid> foods) {
    std::erase_if(foods, [](Grid food) { return !food; });
    EquipRecord* treasure = player.equips.find(grid);
    if (!treasure || !CheckBStrengthen(*treasure)) return refuse(noSuchPiece);
    if (!belowCap(*treasure, player.main)) return refuse(atTheCap);
    Count worth = 0;
    for (Grid one : foods) {
        const EquipRecord* eaten = player.equips.find(one);
        if (!eaten || !feeds(*eaten, *treasure) || player.matrix.IsShangZhenEquip(one) ||
            std::ranges::count(foods, one) > 1)
            return refuse(noSuchPiece);
        worth += GetHeapExpByGrid(*eaten);
    }
    if (foods.empty() || !player.pay(coins::silver, Count(feedingSilver(worth)))) return refuse(noSilver);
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
        return refuse(cannotReforge);
    Gains cost = price(GetXLConsumeID(plan), piece->Updatlevel);
    if (int code = pay(player, cost, times, grid)) return refuse(code);
    if (cost.items.empty()) note(player, player.stored<Reforges>().withoutMaterials, grid, times);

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

bool wasFree(Player& player, Grid piece, int level) {
    return std::ranges::count(player.stored<Luck>().free, std::pair(piece, level)) > 0;
}

int reforgesWithMaterials(Player& player, const EquipRecord& piece) {
    int times = piece.xilianTimes;
    for (auto [grid, without] : player.stored<Reforges>().withoutMaterials)
        if (grid == piece.Grid) times -= without;
    return times;
}

static const Feature feature([](Answers& answers) {
    answers.on(Packet_GetEquipList, [](Player& player) { return reply(player.equips); });

    answers.on(Packet_StrengthenEquip, [](Player& player, Grid grid, E_STRENGTHEN_TYPE kind) {
        int code = 0;
        if (kind == E_STRENGTHEN_TYPE_AUTO) {
            auto gains = strengthenAll(player, grid, code);
            return gains.empty() ? refuse(code) : reply(gains);
        }
        int gain = strengthen(player, grid);
        return gain < 0 ? refuse(-gain) : reply(gain);
    });

    answers.on(Packet_OneKeyStrengthen, [](Player& player, Position position) {
        std::vector<std::pair<int, bool>> slots;
        int reason = atTheCap;
        for (int i = 0; i < 4; ++i) {
            Grid grid = player.matrix.GetEquipGrid(position, Slot(i + 1));
            int code = 0;
            slots.push_back({i, grid && !strengthenAll(player, grid, code).empty()});
            if (code == noSilver) reason = code;
        }
        return std::ranges::any_of(slots, [](auto& slot) { return slot.second; })
                   ? reply(slots)
                   : refuse(reason);
    });

    answers.on(Packet_LingBaoStrengthen, [](Player& player, Grid grid) {
        int gain = strengthen(player, grid);
        return gain < 0 ? refuse(-gain) : reply(gain);
    });

    answers.on(
        Packet_StrengthenTreasure, [](Player& player, Grid grid, Food a, Food b, Food c, Food d, Food e) {
            return feed(player, grid, {a, b, c, d, e});
        });

    answers.on(Packet_JingLianTreasure, [](Player& player, Grid grid) {
        EquipRecord* treasure = player.equips.find(grid);
        if (!treasure || treasure->Updatlevel < 1 || treasure->xilianTimes >= mostStars)
            return refuse(cannotRefine);
        if (pay(player, price(GetJLConsumeIDByGrid(*treasure), treasure->xilianTimes), 1, grid))
            return refuse(cannotRefine);
        ++player.equips.find(grid)->xilianTimes;
        return reply();
    });

    answers.on(Packet_EquipXiLian, [](Player& player, Grid grid, int plan, int times) {
        return reforge(player, grid, plan, times);
    });

    answers.on(Packet_EquipXiLianResult, [](Player& player, Grid grid, bool keep) {
        EquipRecord* piece = player.equips.find(grid);
        if (!piece) return refuse(noSuchPiece);
        for (EquipAttribute& line : piece->attributes) {
            if (keep) line.Add_Value += Count(line.Add_Valued);
            line.Add_Valued = 0;
        }
        return reply(0);
    });
});
