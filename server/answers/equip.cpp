// Equipment: strengthening, treasures and their food, refining, reforging.
#include "game/Network/packet/equip.h"

#include <cmath>

#include "game/serverDB/DataTable.h"
#include "server/answers/all.h"
#include "server/world/goods.h"

namespace {

Count value(const EquipRecord& piece, const char* column) {
    return table("equipt").getDataById(piece.TempID).number(column);
}

/// No piece grows beyond a share of the lord's own level.
int cap(const Player& player, const EquipRecord& piece) {
    return int(std::min<Count>(100, player.main.level * value(piece, "QiangHLv") / 100));
}

/// One step; a lucky one gains two levels. Answers the levels gained, or minus the code of the refusal.
int strengthen(Player& player, Grid grid) {
    const EquipRecord* piece = player.equips.find(grid);
    if (!piece) return -1013;
    int level = std::max(0, piece->Updatlevel), top = cap(player, *piece);
    if (level >= top) return -1030;
    if (int code = pay(player, price(ConsumeId(value(*piece, "QiangHConsumeID")), level), 1, grid))
        return -code;
    int gain = player.dice.roll(1, 10) == 10 && level + 2 <= top ? 2 : 1;
    player.equips.find(grid)->Updatlevel = level + gain; // the payment may have moved the pieces
    return gain;
}

/// As many steps as level and purse allow.
std::vector<int> strengthenAll(Player& player, Grid grid, int& code) {
    std::vector<int> gains;
    int gain;
    while ((gain = strengthen(player, grid)) > 0) gains.push_back(gain);
    code = -gain;
    return gains;
}

/// The treasure's experience that a step from this level needs.
Count stepOf(const EquipRecord& treasure, int level) {
    Gains cost = price(ConsumeId(value(treasure, "QiangHConsumeID")), level);
    return cost.coins.empty() ? 0 : cost.coins[0].count;
}

/// What a treasure is worth as food.
Count food(const EquipRecord& treasure) {
    Count sum = std::max<Count>(0, value(treasure, "JinLExp"));
    for (int level = 0; level < treasure.Updatlevel; ++level) sum += stepOf(treasure, level);
    return sum;
}

Reply feed(Player& player, Grid grid, std::vector<Grid> foods) {
    std::erase_if(foods, [](Grid food) { return !food; });
    EquipRecord* treasure = player.equips.find(grid);
    if (!treasure || treasure->Updatlevel >= cap(player, *treasure)) return refuse(1030);
    Count worth = 0;
    for (Grid one : foods) {
        const EquipRecord* eaten = player.equips.find(one);
        if (!eaten || one == grid || player.matrix.IsShangZhenEquip(one) ||
            std::ranges::count(foods, one) > 1)
            return refuse(1013);
        worth += food(*eaten);
    }
    if (foods.empty() || !player.pay(CoinId(1), worth / 5)) return refuse(1004);
    std::erase_if(player.equips, [&](auto& one) { return std::ranges::count(foods, one.Grid) > 0; });

    treasure = player.equips.find(grid);
    treasure->exp += worth;
    treasure->Updatlevel = std::max(0, treasure->Updatlevel);
    for (Count need; treasure->Updatlevel < cap(player, *treasure) &&
                     (need = stepOf(*treasure, treasure->Updatlevel)) > 0 && treasure->exp >= need;) {
        treasure->exp -= need;
        ++treasure->Updatlevel;
    }
    return reply(0);
}

/// How much a reforge may add to an attribute at this level.
Count limitOf(Count attribute, int level) {
    int band = level < 40 ? 1 : level < 60 ? 2 : level < 80 ? 3 : 4;
    return table("xilianattribute").getDataById(attribute).number({"MaxAtti_#", band});
}

Reply reforge(Player& player, Grid grid, int plan, int times) {
    EquipRecord* piece = player.equips.find(grid);
    if (!piece || piece->Updatlevel < 1 || plan < 1 || plan > 3 || times < 1 || times > 10)
        return refuse(1031);
    TableRow odds = table("xilian").getDataById(plan);
    Gains cost = price(odds.id<ConsumeId>("XiL_ConsumeID"), piece->Updatlevel);
    if (int code = pay(player, cost, times, grid)) return refuse(code);

    piece = player.equips.find(grid);
    static constexpr const char* columns[] = {"BaseAttitude_1", "BaseAttitude_2", "XiLAttitude_1",
                                              "XiLAttitude_2", "XiLAttitude_3"};
    std::vector<Reforged> proposals;
    for (std::size_t i = 0; i < piece->attributes.size() && i < std::size(columns); ++i) {
        EquipAttribute& line = piece->attributes[i];
        Count attribute = value(*piece, columns[i]);
        if (attribute <= 0) {
            proposals.emplace_back();
            continue;
        }
        double change = 0;
        for (int k = 0; k < times; ++k) {
            bool up = player.dice.roll(1, 100) <= odds.number("Up_Odds");
            double low = odds.fraction(up ? "Up_Min" : "Down_Min"),
                   high = odds.fraction(up ? "Up_Max" : "Down_Max");
            change += (up ? 1 : -1) * (low + (high - low) * double(player.dice.roll(0, 100)) / 100);
        }
        Count grown =
            std::llround(change * double(table("xilianattribute").getDataById(attribute).number("XiL_Grow")));
        line.Add_Valued =
            std::clamp(line.Add_Value + grown, Count(0), limitOf(attribute, piece->Updatlevel)) -
            line.Add_Value;
        proposals.push_back({line.Add_Valued});
    }
    piece->xilianTimes += times;
    return reply(proposals);
}

} // namespace

void answerEquip(Answers& answers) {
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
        int code = 0;
        for (int i = 0; i < 4; ++i) {
            Grid grid = player.matrix.GetEquipGrid(position, Slot(i + 1));
            slots.push_back({i, grid && !strengthenAll(player, grid, code).empty()});
        }
        return std::ranges::any_of(slots, [](auto& slot) { return slot.second; }) ? reply(slots)
                                                                                  : refuse(code);
    });

    answers.on(Packet_LingBaoStrengthen, [](Player& player, Grid grid) {
        int gain = strengthen(player, grid);
        return gain < 0 ? refuse(-gain) : reply(gain);
    });

    answers.on(Packet_StrengthenTreasure,
               [](Player& player, Grid grid, Food a, Food b, Food c, Food d, Food e) {
                   return feed(player, grid, {a, b, c, d, e});
               });

    answers.on(Packet_JingLianTreasure, [](Player& player, Grid grid) {
        EquipRecord* treasure = player.equips.find(grid);
        if (!treasure || treasure->Updatlevel < 1 || treasure->xilianTimes >= 10) return refuse(1032);
        ConsumeId cost(value(*treasure, "JingLConsumeID"));
        if (pay(player, price(cost, treasure->xilianTimes), 1, grid)) return refuse(1032);
        ++player.equips.find(grid)->xilianTimes;
        return reply();
    });

    answers.on(Packet_EquipXiLian, [](Player& player, Grid grid, int plan, int times) {
        return reforge(player, grid, plan, times);
    });

    answers.on(Packet_EquipXiLianResult, [](Player& player, Grid grid, bool keep) {
        EquipRecord* piece = player.equips.find(grid);
        if (!piece) return refuse(1013);
        for (EquipAttribute& line : piece->attributes) {
            if (keep) line.Add_Value += line.Add_Valued;
            line.Add_Valued = 0;
        }
        return reply(0);
    });
}
