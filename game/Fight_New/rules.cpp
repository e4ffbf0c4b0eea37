// The card battle has its own version of four of the 26 damage rules. The others are the real battle's.
#include "game/Fight_New/rules.h"

#include "game/Fight/FightServer.h"
#include "game/Fight/damage.h"
#include "game/serverDB/DataTable.h"

namespace cardfight {
namespace {

using fight::Blow;

constexpr int testChapter = 1; ///< a row of `scence`
constexpr PointIndex testPoint{2};
constexpr int firstGroupBelow = 50, secondGroupBelow = 75, secondCardBelow = 30;

constexpr fight::DamageRule ownRules[]{
    {4, [](const Blow& blow) { return -(blow.caster.m_gongji + blow.caster.m_wisdom) * blow.skill.m_ratio; },
     [](const Blow&) {}},
    {17, fight::hitValue,
     [](const Blow& blow) { blow.setLastingGain(E_BuffGainType_wufang, blow.skill.m_paramete); }},
    {20, fight::noValue,
     [](const Blow& blow) { blow.setLastingGain(E_BuffGainType_xishoudun, blow.skill.m_ratio); }},
    {25, fight::noValue,
     [](const Blow& blow) {
         blow.setLastingGain(E_BuffGainType_gongji, (blow.skill.m_paramete - 1) * blow.caster.m_gongji);
     }},
};

bool merge(const SkillGroupCard& one, const SkillGroupCard& next) {
    return one.m_SkillIndex == SkillSlot::Anger && next.m_SkillIndex == SkillSlot::Anger &&
           one.m_SkillID == next.m_SkillID;
}

} // namespace

std::optional<BattleData> Fun_InitTestFightData(const Team& team) {
    std::array<MatrixFighter, fight::MaxTeamPlayCount + 1> formation;
    for (std::size_t i = 0; i < formation.size(); ++i) formation[i].TempID = team.generals[i];
    auto chapter = table("scence").getDataById(testChapter).id<SceneId>("ID");
    auto record = fight::InitTestFightData(chapter, testPoint, formation);
    if (!record) return {};
    for (FighterData& one : record->m_TeamData)
        if (one.monster) one.m_curblood = one.m_allblood *= team.enemyLife;
    return record;
}

SkillGroups Fun_SetSkillGroup(const BattleData& record) {
    auto card = [&](int group, int slot, SkillSlot skill) -> std::optional<SkillGroupCard> {
        FightPos pos = fight::fighterAt(fight::ownSide, slot);
        const FighterData& general = record.GetTeamData(pos);
        if (!general) return {};
        return SkillGroupCard{GeneralId(general.m_TempID), skill, general.skill(skill).m_skillid, group, pos};
    };
    return {{{card(1, 1, SkillSlot::Anger), card(1, 1, SkillSlot::Engine)},
             {card(2, 2, SkillSlot::Anger), card(2, 3, SkillSlot::Engine)},
             {card(3, 4, SkillSlot::Anger), card(3, 5, SkillSlot::Engine)}}};
}

std::vector<SkillGroupCard*> Skilltick(SkillGroups& groups, int groupRoll, int secondRoll) {
    auto& [first, second] = groups[groupRoll < firstGroupBelow ? 0 : groupRoll < secondGroupBelow ? 1 : 2];
    std::vector<SkillGroupCard*> offered;
    if (first) offered.push_back(&*first);
    if (second && secondRoll < secondCardBelow) offered.push_back(&*second);
    return offered;
}

std::vector<Merged> groupsOf(std::span<const SkillGroupCard* const> row) {
    std::vector<Merged> groups;
    for (std::size_t place = 0; place < row.size(); ++place)
        if (place > 0 && groups.back().count < Type_TripleClear && merge(*row[place - 1], *row[place]))
            ++groups.back().count;
        else
            groups.push_back({place, Type_SingleClear});
    return groups;
}

void settleAngerAndEngine(FighterData& caster, SkillSlot slot) {
    const fight::Skill& skill = caster.skill(slot);
    caster.m_anger += slot == SkillSlot::Anger ? -UseAnger : skill.m_anger_back;
    caster.m_engine = slot == SkillSlot::Engine ? 0 : caster.m_engine + skill.m_engine_back;
}

void rollDamage(Attack& attack, const BattleData& record, int merged, fight::BattleDice& dice) {
    double chanceFactor = merged == Type_TripleClear ? 1.5 : merged == Type_DoubelClear ? 1.2 : 1;
    attack.m_Damage.clear();
    fight::rollDamage(attack, record, {merged, chanceFactor}, dice, ownRules);
}

} // namespace cardfight
