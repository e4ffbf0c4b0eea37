// A general has the values of his row, grown by his level and multiplied by his talent. Then come the bonuses
// of pills, destiny stars, job training and equipment: numbers are added, fractions raise what was there
// before.
#include "server/world/army.h"

#include <array>
#include <cmath>

#include "server/world/values.h"

namespace {

/// Bonuses by the kinds of attributes that the tables know.
class Bonuses {
public:
    /// A row of `attribute`, grown to a level.
    void add(Count attribute, int level = 0) {
        if (attribute <= 0) return;
        bool grows = level > 0 && table("attribute").number(attribute, "IncrementalLimit") == 1;
        add(int(table("attribute").number(attribute, "type")),
            grows ? real("attributincremental", attribute, "Inc_Att_" + std::to_string(std::min(level, 100)))
                  : real("attribute", attribute, "value"),
            table("attribute").number(attribute, "valuse_method") == 1);
    }
    void add(int type, double value, bool share = false) {
        if (type >= 0 && type < int(added.size())) (share ? raised : added)[type] += value;
    }
    void on(int type, Count& value) const { value = std::llround(value * (1 + raised[type]) + added[type]); }

private:
    std::array<double, 16> added{}, raised{};
};

FighterTalent talentOf(Count id) {
    auto value = [&](const char* column) { return real("talent", id, column); };
    return {int(id),          value("attack"), value("wufang"), value("fafang"),   value("hp"),
            value("duoshan"), value("crit"),   value("shipo"),  value("mingzhong")};
}

FighterSkill skillOf(Count id) {
    auto number = [&](const char* column) { return int(table("skill").number(id, column)); };
    auto value = [&](const char* column) { return real("skill", id, column); };
    return {int(id),
            number("resID"),
            number("hurt_type"),
            number("power_type"),
            number("site"),
            number("type"),
            value("paramete"),
            value("ratio"),
            value("timecd"),
            number("anger_back"),
            number("engine_back"),
            number("dis"),
            number("buff_times"),
            value("buff_cd"),
            number("buff_chance")};
}

/// The values of a row of `general` at a level, untrained and unarmed.
void grow(FighterValues& out, GeneralId general, int level, const FighterTalent& talent) {
    auto value = [&](const char* column) { return table("general").number(general, column); };
    out.TempID = int(value("ResID"));
    out.PoweType = int(value("attribute"));
    out.Quality = int(value("quality"));
    out.HitDis = int(value("dis"));
    out.Colour = int(value("Colour"));
    out.Lv = level;
    out.WuLi = int(value("attack"));
    out.ZhiLi = int(value("wisdom"));
    out.TiLi = int(value("strength"));
    out.Init_Lift =
        std::llround((value("init_lift") + 50 * level) * (1 + (out.TiLi - 50) * 0.01) * talent.BloodRatio);
    out.Init_gongji = std::llround((value("init_gongji") + 10 * level) * talent.HurtRatio);
    out.Init_wufang = std::llround((value("init_wufang") + 5 * level) * talent.PyhDefRatio);
    out.Init_fafang = std::llround((value("init_fafang") + 5 * level) * talent.MagicDefRatio);
    out.Init_duoshan = value("init_duoshan");
    out.Init_crit = value("init_crit");
    out.Init_shipo = value("init_shipo");
    out.Init_anger = value("anger");
    out.Init_engine = value("engine");
    out.back_Lift = value("blood_back");
    out.back_engine = value("engine_back");
    out.add_gongji = value("add_gongi");
    out.add_fangyu = value("add_fangyu");
}

void addTraining(Bonuses& bonuses, const GeneralRecord& general) {
    for (int stage = 0; stage <= general.danyaoLv; ++stage) {
        int taken = stage < general.danyaoLv ? 9 : general.danyaoindex;
        for (int pill = 1; pill <= taken; ++pill)
            bonuses.add(table("danyao").number(stage + 1, fmt::format("Dan{}AttributID", pill)));
    }
    for (int i = 1; i <= 4; ++i)
        bonuses.add(table("danyao").number(general.danyaoLv + 1, fmt::format("JDanAttributID-{}", i)));
    Count stars = table("general").number(general.ItemID, "TianmingID");
    for (int star = 1; star <= general.Star; ++star)
        bonuses.add(table("tianming").number(stars, fmt::format("MingXingID_{}", star)));
}

void addEquipment(Bonuses& bonuses, const EquipRecord& piece) {
    for (const char* column : {"BaseAttitude_1", "BaseAttitude_2"})
        bonuses.add(table("equipt").number(piece.TempID, column), std::max(0, piece.Updatlevel));
    for (const EquipAttribute& line : piece.attributes) bonuses.add(line.Type, line.Add_Value);
}

} // namespace

void openPositions(Player& player) {
    while (player.matrix.size() < 6) {
        player.matrix.push_back({Position(player.matrix.size() + 1), locked, {}});
        if (player.matrix.size() == 6) player.matrix.back().equipgrid.fill(locked);
    }
    auto open = [](Grid& place, const char* row, int n, int level) {
        if (place == locked && level >= setting(row, n)) place = Grid();
    };
    for (int i = 0; i < 6; ++i) open(player.matrix[i].generalgrid, "GeneralLv", i + 1, player.main.level);
    const GeneralRecord& guardian = player.generals.get(player.matrix[5].generalgrid);
    for (int i = 0; i < 6; ++i) open(player.matrix[5].equipgrid[i], "LingBaoLv", i + 1, guardian.Lv);
}

void muster(Player& player) {
    openPositions(player);
    Count all = 0;
    for (GeneralRecord& general : player.generals) {
        const DataTable& templates = table("general");
        if (general.MainStay) general.Lv = player.main.level;
        general.talent = talentOf(templates.number(general.ItemID, "talent"));
        general.skill = skillOf(templates.number(general.ItemID, "skill_ID"));
        grow(general, general.ItemID, std::max(1, general.Lv), general.talent);
        general.GoOut = player.matrix.IsShangZhen(general.Grid);

        Bonuses bonuses;
        addTraining(bonuses, general);
        if (general.GoOut)
            for (Grid grid : player.matrix.GetEquipListByGeneralGrid(general.Grid))
                if (const EquipRecord* piece = player.equips.find(grid)) addEquipment(bonuses, *piece);
        Count* values[] = {&general.Init_Lift,
                           &general.Init_gongji,
                           &general.Init_wufang,
                           &general.Init_fafang,
                           &general.Init_duoshan,
                           nullptr,
                           &general.Init_shipo,
                           &general.Init_engine,
                           &general.back_Lift,
                           &general.back_engine,
                           nullptr,
                           nullptr,
                           nullptr,
                           &general.Init_anger,
                           &general.add_gongji,
                           &general.add_fangyu};
        for (int type = 0; type < int(std::size(values)); ++type)
            if (values[type]) bonuses.on(type, *values[type]);
        if (general.GoOut) all += power(general);
    }
    player.main.power = all;
}

LineUp lineUp(const Player& player) {
    LineUp side;
    for (const MatrixSlot& slot : player.matrix) {
        const GeneralRecord* general = player.generals.find(slot.generalgrid);
        if (!general || slot.Grid.value < 1 || slot.Grid.value > 6) continue;
        Fighter& place = side[slot.Grid.value - 1];
        place = fighter(general->ItemID, general->Lv);
        static_cast<FighterValues&>(place) = *general;
        place.Serial = general->Grid.value;
        place.curBlood = general->Init_Lift;
    }
    return side;
}

Fighter fighter(GeneralId general, int level) {
    const DataTable& templates = table("general");
    Fighter out;
    out.ItemID = general;
    out.Serial = general.value;
    out.talent = talentOf(templates.number(general, "talent"));
    out.skills = {skillOf(templates.number(general, "attack_ID")),
                  skillOf(templates.number(general, "skill_ID")),
                  skillOf(templates.number(general, "Engine_ID"))};
    grow(out, general, level, out.talent);
    out.curBlood = out.Init_Lift;
    return out;
}

Count power(const FighterValues& values) {
    return 2 * values.Init_gongji + values.Init_wufang + values.Init_fafang + values.Init_Lift / 5;
}

Count power(const LineUp& side) {
    Count sum = 0;
    for (const Fighter& one : side)
        if (one.ItemID) sum += power(one);
    return sum;
}

ServerBattle decide(engine::Dice& dice, SceneId scene, PointIndex point, const LineUp& team,
                    const LineUp& enemies) {
    ServerBattle battle{scene, point, 0, team, enemies};
    battle.won = power(team) * dice.roll(80, 120) >= power(enemies) * 100;
    battle.rolls.resize(12);
    for (auto& rolls : battle.rolls)
        for (int i = 0; i < 120; ++i) rolls.push_back(int(dice.roll(1, 100)));
    return battle;
}
