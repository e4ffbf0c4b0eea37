// The rules of one attack, without a node: which skill a fighter takes, whom it hits, how hard, and what it
// leaves. All of it is decided when the attack begins; it lands later.
#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "game/Fight/dice.h"
#include "game/Fight/record.h"

namespace fight {

/// One attack. Its state, timing and gain are one for all whom it hits.
struct Attack {
    FightPos m_FightPos; ///< who attacks
    FightPos m_iTarpos;  ///< whom he faces
    int m_iSkill = -1;   ///< a row of `SkillData`
    SkillSlot m_iSkillIndex = SkillSlot::Attack;
    int m_iSkillType = -1; ///< the damage rule
    Site_Type m_iSkillTarType = Site_Type::Site_Enemy_Single;
    double m_CdTime = 0;
    bool m_bUseingEngineSkill = false; ///< cast while all others stand still

    std::vector<FightPos> m_HurtPos;
    std::vector<double> m_Damage; ///< for each of them; below 0 heals
    DamageState m_State = E_DamageState_None;

    bool bBuffTYpe = false; ///< it leaves something that lasts:
    int bufftimes = 0;      ///< so many counts
    double bufftimecd = 0;  ///< of so many seconds
    /// These two stay from one attack of a fighter to his next.
    std::optional<BuffGainType> bBuffGainType;
    double bBuffGainVel = 0;
    /// A side value; only engine is acted on.
    std::optional<BuffGainType> m_iParamDamageType;
    double m_iParamDamage = 0;

    /// What is meant for a position; 0 for one that is not hit.
    double GetHurtDamagebyHitPos(FightPos pos) const;
    /// All damage, without the heals.
    double SumDamageList() const;
    /// Makes room for the same fighter's next attack.
    void ClearDamageLogic();
};

/// Where the figure of a position stands.
using Places = std::function<engine::Vec(FightPos)>;

/// Whom somebody attacks: the first living one of the other side. None when all have fallen.
FightPos GetFightTarPos(const BattleData& record, FightPos pos);
/// The nearest one instead.
FightPos GetFightTarPosByDis(const BattleData& record, FightPos pos, const Places& places);
/// One of the living on the side of a position.
FightPos GetSingleTarBySiteType(const BattleData& record, FightPos pos, Site_Single_Param rule,
                                BattleDice& dice);

struct Choice {
    SkillSlot slot = SkillSlot::Attack;
    int level = 1; ///< of an engine skill: 1 to 3
};
/// Chooses a fighter's skill, and moves his anger and engine by it. `manual`: he casts his engine skill.
Choice chooseSkill(BattleData& record, FightPos pos, bool manual);

/// Fills in the skill of a slot and whom it hits, from the attack's target.
void OnFightDamageLogic_0(Attack& attack, const BattleData& record, SkillSlot slot, const Places& places,
                          BattleDice& dice);
/// Fills in what each of them takes, and what the attack leaves.
void OnFightDamageLogic_1(Attack& attack, const BattleData& record, int level, BattleDice& dice);

} // namespace fight
