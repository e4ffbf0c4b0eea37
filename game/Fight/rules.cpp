// The choice of skills and targets. The damage is in damage.cpp.
#include "game/Fight/rules.h"

#include <algorithm>

#include "engine/log.h"

namespace fight {

double Attack::GetHurtDamagebyHitPos(FightPos pos) const {
    auto entry = std::size_t(std::ranges::find(m_HurtPos, pos) - m_HurtPos.begin());
    return entry < m_Damage.size() ? m_Damage[entry] : 0;
}

double Attack::SumDamageList() const {
    double sum = 0;
    for (double damage : m_Damage) sum += std::max(0., damage);
    return sum;
}

void Attack::ClearDamageLogic() {
    *this = {.m_FightPos = m_FightPos,
             .m_iTarpos = m_iTarpos,
             .bBuffGainType = bBuffGainType,
             .bBuffGainVel = bBuffGainVel};
}

FightPos GetFightTarPos(const BattleData& record, FightPos pos) {
    for (FightPos other : positionsOf(record.opposite(pos)))
        if (!record.IsDie(other)) return other;
    return {};
}

FightPos GetFightTarPosByDis(const BattleData& record, FightPos pos, const Places& places) {
    auto others = record.living(record.opposite(pos));
    if (others.empty()) return {};
    return std::ranges::min(
        others, {}, [&](FightPos other) { return (places(other) - places(pos)).length(); });
}

FightPos GetSingleTarBySiteType(const BattleData& record, FightPos pos, Site_Single_Param rule,
                                BattleDice& dice) {
    auto candidates = record.living(sideOf(pos));
    if (candidates.empty()) return {};
    switch (rule) {
        case Site_Single_Param::Type_Random: return candidates[dice.pick(candidates.size())];
        case Site_Single_Param::Type_Blood_Min:
            return std::ranges::min(
                candidates, {}, [&](FightPos one) { return record.GetTeamData(one).share(); });
    }
    engine::log("GetTarBySiteType iSiteType Error iSiteType = {}", int(rule));
    return {};
}

Choice chooseSkill(BattleData& record, FightPos pos, bool manual) {
    FighterData& one = record.GetTeamData(pos);
    // Only the player's generals can save engine points for stronger casts. Monsters use the engine skill
    // like any other attack.
    bool players = !record.IsPKScene() && !IsNpc(pos);
    bool monsters = !record.IsPKScene() && IsNpc(pos);

    if (manual && players) {
        int level = int(std::clamp<Count>(one.m_engine / MaxEngine, 1, UseMaxEngine / MaxEngine));
        one.m_engine -= level * MaxEngine;
        return {SkillSlot::Engine, level};
    }
    if (manual || (monsters && one.m_engine >= MaxEngine)) {
        one.m_engine = 0;
        one.m_anger += one.skill(SkillSlot::Engine).m_anger_back;
        return {SkillSlot::Engine};
    }

    SkillSlot slot = one.m_anger >= UseAnger ? SkillSlot::Anger : SkillSlot::Attack;
    const Skill& skill = one.skill(slot);
    one.m_anger += slot == SkillSlot::Anger ? -UseAnger : skill.m_anger_back;
    if (one.m_engine < (players ? UseMaxEngine : MaxEngine)) {
        one.m_engine += skill.m_engine_back;
        if (players) one.m_engine = std::min(one.m_engine, UseMaxEngine);
    }
    return {slot};
}

namespace {

std::vector<FightPos> positionsHit(const Skill& skill, FightPos caster, FightPos target,
                                   const BattleData& record, const Places& places, BattleDice& dice) {
    auto singleTarget = [&](FightPos pos) -> std::vector<FightPos> {
        if (skill.m_paramete > 0)
            pos = GetSingleTarBySiteType(record, pos, Site_Single_Param(int(skill.m_paramete)), dice);
        if (!pos) return {};
        return {pos};
    };
    auto targetAnd = [&](auto alsoHit) {
        std::vector<FightPos> hit{target};
        for (FightPos other : record.living(sideOf(target)))
            if (other != target && alsoHit(other)) hit.push_back(other);
        return hit;
    };
    auto line = [](FightPos pos) { return (slotOf(pos) - 1) / 2; };
    auto column = [](FightPos pos) { return slotOf(pos) % 2; };

    using enum Site_Type;
    switch (skill.m_site) {
        case Site_Enemy_Single_Param: return singleTarget(target);
        case Site_Enemy_Single: break;
        case Site_Enemy_Line: return targetAnd([&](FightPos other) { return line(other) == line(target); });
        case Site_Enemy_Column:
            return targetAnd([&](FightPos other) { return column(other) == column(target); });
        case Site_Enemy_All: return targetAnd([](FightPos) { return true; });
        case Site_Enemy_Scope:
            return targetAnd([&](FightPos other) {
                return (places(other) - places(target)).length() <= float(skill.m_SkillRadius);
            });
        case Site_Self_Self: return {caster};
        case Site_Self_All:
            if (auto friends = record.living(sideOf(caster)); !friends.empty()) return friends;
            break;
        case Site_Self_Single: return singleTarget(caster);
    }
    return {target};
}

} // namespace

void OnFightDamageLogic_0(Attack& attack, const BattleData& record, SkillSlot slot, const Places& places,
                          BattleDice& dice) {
    const Skill& skill = record.GetTeamData(attack.m_FightPos).skill(slot);
    attack.m_iSkill = skill.m_skillresid;
    attack.m_CdTime = skill.m_timecd;
    attack.m_iSkillIndex = slot;
    attack.m_iSkillType = skill.m_type;
    attack.m_iSkillTarType = skill.m_site;
    attack.m_HurtPos = positionsHit(skill, attack.m_FightPos, attack.m_iTarpos, record, places, dice);
}

} // namespace fight
