// A general has the values of his row, grown by his level and multiplied by his talent. Then come the bonuses
// of pills, destiny stars, job training and equipment: numbers are added, fractions raise what was there
// before.
#include "server/world/army.h"

#include <array>
#include <cmath>

#include "game/Base/kinds.h"
#include "game/Fight/FightServer.h"
#include "game/Main/Equip/EquipPropertyData.h"
#include "game/serverDB/DataTable.h"

namespace {

/// Bonuses by the kinds of attributes that the tables know.
class Bonuses {
public:
    /// A row of `attribute`.
    void add(Count attribute) { add(equipment::Bonus(attribute)); }
    void add(const equipment::Bonus& bonus) {
        if (bonus.type >= 0 && bonus.type < int(added.size()))
            (bonus.share ? raised : added)[bonus.type] += bonus.value;
    }
    void on(int type, Count& value) const { value = std::llround(value * (1 + raised[type]) + added[type]); }

private:
    std::array<double, 16> added{}, raised{};
};

/// Takes a general back to what his row makes him at his level. What he has been through stays.
void grow(GeneralRecord& general) {
    Fighter plain = fight::generalAt(general.ItemID, std::max(1, general.Lv));
    plain.MainStay = general.MainStay;
    plain.Star = general.Star;
    plain.Turn = general.Turn;
    plain.danyaoLv = general.danyaoLv;
    plain.danyaoindex = general.danyaoindex;
    static_cast<FighterValues&>(general) = plain;
    general.talent = plain.talent;
    general.skill = plain.skills[1];
}

void addTraining(Bonuses& bonuses, const GeneralRecord& general) {
    for (int stage = 0; stage <= general.danyaoLv; ++stage) {
        int taken = stage < general.danyaoLv ? 9 : general.danyaoindex;
        for (int pill = 1; pill <= taken; ++pill)
            bonuses.add(table("danyao").getDataById(stage + 1).number({"Dan#AttributID", pill}));
    }
    for (int i = 1; i <= 4; ++i)
        bonuses.add(table("danyao").getDataById(general.danyaoLv + 1).number({"JDanAttributID-#", i}));
    Count stars = table("general").getDataById(general.ItemID).number("TianmingID");
    for (int star = 1; star <= general.Star; ++star)
        bonuses.add(table("tianming").getDataById(stars).number({"MingXingID_#", star}));
}

void addEquipment(Bonuses& bonuses, const Player& player, Grid general) {
    std::vector<EquipRecord> worn;
    if (!general) return;
    for (Grid grid : player.matrix.GetEquipListByGeneralGrid(general))
        if (const EquipRecord* piece = player.equips.find(grid)) worn.push_back(*piece);
    for (const equipment::Bonus& bonus : equipment::bonusesOf(worn)) bonuses.add(bonus);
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
    // What he wears counts for the whole team.
    Grid guardian = player.matrix.GetGeneralGrid(equipment::guardianPosition);
    for (GeneralRecord& general : player.generals) {
        if (general.MainStay) general.Lv = player.main.level;
        grow(general);
        general.GoOut = player.matrix.IsShangZhen(general.Grid);

        Bonuses bonuses;
        addTraining(bonuses, general);
        if (general.GoOut) addEquipment(bonuses, player, general.Grid);
        if (general.GoOut && general.Grid != guardian) addEquipment(bonuses, player, guardian);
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
        place = fight::generalAt(general->ItemID, general->Lv);
        static_cast<FighterValues&>(place) = *general;
        place.Serial = general->Grid.value;
        place.curBlood = general->Init_Lift;
    }
    return side;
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
