// A general starts with the values of his row in the design table, raised by his level and multiplied by his
// talent. He also gets bonuses for pills, destiny stars, relations, specialities and equipment: first the
// percentages, then the fixed numbers.
#include "server/world/army.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "game/Base/kinds.h"
#include "game/Fight/FightServer.h"
#include "game/Main/Equip/EquipPropertyData.h"
#include "game/Main/Matrix/MatrixLayerLogic.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Main/Wujiang/GeneralDanYaoLogic.h"
#include "game/Main/Wujiang/GeneralFateLogic.h"
#include "game/Main/Wujiang/GeneralJobLogic.h"
#include "game/Main/Wujiang/GeneralRelationLogic.h"
#include "server/world/jobs.h"
#include "server/world/ranks.h"

namespace {

/// Sums up bonuses by attribute.
class Bonuses {
public:
    /// Adds the bonus in a row of `attribute`.
    void add(Count attribute) { add(equipment::Bonus(attribute)); }
    void add(const equipment::Bonus& bonus) {
        if (bonus.type >= 0 && bonus.type < int(added.size()))
            (bonus.share ? raised : added)[bonus.type] += bonus.value;
    }
    void add(const generals::AttrGains& gains) {
        for (std::size_t type = 0; type < gains.size(); ++type) added[type] += double(gains[type]);
    }
    void on(EQUIP_TYPE_ENUM type, auto& value) const {
        value = std::llround(value * (1 + raised[type]) + added[type]);
    }

private:
    std::array<double, 16> added{}, raised{};
};

/// Resets a general to the values of his row at his level, but keeps his training.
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
    for (int stage = 0; stage <= general.danyaoLv; ++stage)
        bonuses.add(generals::GetDanYaoAttrAllValue(
            stage, stage < general.danyaoLv ? generals::MAX_DANYAO_COUNT : general.danyaoindex));
    bonuses.add(generals::GetJinDanAddValue(general.danyaoLv));
    for (int star = 1; star <= general.Star; ++star)
        bonuses.add(generals::GetTianMingAttrId(general.ItemID, star));
}

void addRelations(Bonuses& bonuses, const Player& player, Grid general) {
    for (const generals::RelationData& relation : relationsOf(player, general))
        if (relation.State != generals::RelationState::NotActivted) bonuses.add(relation.attribute);
}

/// Only the specialities of the job in use have an effect.
void addSpecialities(Bonuses& bonuses, Player& player) {
    for (ZhuanJing& job : jobsOf(player))
        for (int number = 1; job.GeneralID == player.main.JobGeneralID && number <= generals::SPECIAL_COUNT;
             ++number)
            if (auto [attribute, level] = generals::specialityOf(job, number); level > 0)
                bonuses.add(equipment::Bonus(attribute, level));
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
    auto open = [](Grid& place, auto which, int level) {
        if (place == locked && level >= formation::openingLevel(which)) place = Grid();
    };
    for (MatrixSlot& place : player.matrix) open(place.generalgrid, place.Grid, player.main.level);
    const GeneralRecord& guardian = player.generals.get(player.matrix[5].generalgrid);
    for (int i = 0; i < 6; ++i) open(player.matrix[5].equipgrid[i], Slot(i + 1), guardian.Lv);
}

std::vector<generals::RelationData> relationsOf(const Player& player, Grid general) {
    return generals::GetRelationData(general, {player.generals, player.matrix, player.equips});
}

void solidifyRelations(Player& player) {
    constexpr Count battles = 10;
    for (GeneralRecord& general : player.generals)
        for (const generals::RelationData& one : relationsOf(player, general.Grid))
            if (one.State == generals::RelationState::Solidifying)
                general.fate[std::size_t(one.Idx - 1)][0] =
                    std::min(one.MaxSolidValue, one.SolidValue + one.MaxSolidValue / battles + 1);
}

void updateGenerals(Player& player) {
    for (GeneralRecord& general : player.generals) {
        if (general.MainStay) general.Lv = player.main.level;
        // Guardians cannot be trained: they keep up with the lord's level.
        if (generals::GetGeneralType(general.ItemID) == GeneralType::HuFa)
            general.Lv = std::max(general.Lv, player.main.level);
    }
    openPositions(player);
    Count all = 0;
    // The guardian's equipment counts for the whole team.
    Grid guardian = player.matrix.GetGeneralGrid(equipment::guardianPosition);
    for (GeneralRecord& general : player.generals) {
        grow(general);
        general.GoOut = player.matrix.IsShangZhen(general.Grid);

        Bonuses bonuses;
        addTraining(bonuses, general);
        addRelations(bonuses, player, general.Grid);
        if (general.MainStay) addSpecialities(bonuses, player);
        if (general.GoOut) addEquipment(bonuses, player, general.Grid);
        if (general.GoOut && general.Grid != guardian) addEquipment(bonuses, player, guardian);
        bonuses.on(ARRTRIBUTE_TYPE_HP, general.Init_Lift);
        bonuses.on(ARRTRIBUTE_TYPE_ATTACK, general.Init_gongji);
        bonuses.on(ARRTRIBUTE_TYPE_PHYDEF, general.Init_wufang);
        bonuses.on(ARRTRIBUTE_TYPE_MAGICDEF, general.Init_fafang);
        bonuses.on(ARRTRIBUTE_TYPE_DODGE, general.Init_duoshan);
        bonuses.on(ARRTRIBUTE_TYPE_SHIPO, general.Init_shipo);
        bonuses.on(ARRTRIBUTE_TYPE_ENGINE, general.Init_engine);
        bonuses.on(ARRTRIBUTE_TYPE_HPRECOVER, general.back_Lift);
        bonuses.on(ARRTRIBUTE_TYPE_ENGINERECOVER, general.back_engine);
        bonuses.on(ARRTRIBUTE_TYPE_ANGER, general.Init_anger);
        bonuses.on(ARRTRIBUTE_TYPE_ADD_GONGJI, general.add_gongji);
        bonuses.on(ARRTRIBUTE_TYPE_ADD_FANGYU, general.add_fangyu);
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
    formRanks(side);
    return side;
}

Count power(const FighterValues& values) {
    return Count(2 * values.Init_gongji + values.Init_wufang + values.Init_fafang + values.Init_Lift / 5);
}

Count power(const LineUp& side) {
    Count sum = 0;
    for (const Fighter& one : side)
        if (one.ItemID) sum += power(one);
    return sum;
}
