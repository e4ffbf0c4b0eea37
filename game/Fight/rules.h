// The rules of an attack, without any nodes: the fighter's choice of skill, whom it hits, the damage, and the
// states and buffs it causes. All of this is decided when the attack begins and takes effect later.
#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "game/Fight/dice.h"
#include "game/Fight/record.h"

namespace fight {

/// One attack. Its state, duration and buff are the same for all targets.
struct Attack {
    FightPos m_FightPos; ///< the attacker
    FightPos m_iTarpos;  ///< the fighter whom the attacker aims at; `m_HurtPos` lists everyone who is hit
    int m_iSkill = -1;   ///< a row of `SkillData`
    SkillSlot m_iSkillIndex = SkillSlot::Attack;
    int m_iSkillType = -1; ///< the skill's damage rule
    Site_Type m_iSkillTarType = Site_Type::Site_Enemy_Single;
    double m_CdTime = 0;
    /// Whether the attacker is casting his engine skill, which pauses all others (see Battle.h). A guardian's
    /// cast ends just before his hit takes effect.
    bool m_bUseingEngineSkill = false;

    std::vector<FightPos> m_HurtPos;
    std::vector<double> m_Damage; ///< the damage to each position in m_HurtPos; negative: a heal
    DamageState m_State = E_DamageState_None;

    bool bBuffTYpe = false; ///< whether the attack has a lasting effect on its targets
    int bufftimes = 0;      ///< number of intervals that the lasting effect takes
    double bufftimecd = 0;  ///< seconds per interval
    /// The buff and its amount. ClearDamageLogic() keeps them, so the fighter's next attack starts with them.
    std::optional<BuffGainType> bBuffGainType;
    double bBuffGainVel = 0;
    /// An additional amount that some damage rules set. It only has an effect if its type is
    /// E_GainType_engine: the fighters that the skill's Presentation::EngineBonus names get this many engine
    /// points.
    std::optional<BuffGainType> m_iParamDamageType;
    double m_iParamDamage = 0;

    /// The damage to a position; 0 if the attack does not hit it.
    double GetHurtDamagebyHitPos(FightPos pos) const;
    /// The sum of all damage, without heals.
    double SumDamageList() const;
    /// Resets everything except the attacker, his target and the buff.
    void ClearDamageLogic();
};

/// Returns the coordinates of the figure at a position.
using Places = std::function<engine::Vec(FightPos)>;

/// The fighter whom `pos` attacks: the first living one of the other side. Empty if all are dead.
FightPos GetFightTarPos(const BattleData& record, FightPos pos);
/// The nearest living fighter of the other side. Empty if all are dead.
FightPos GetFightTarPosByDis(const BattleData& record, FightPos pos, const Places& places);
/// A living fighter on the side of `pos`, chosen by `rule`.
FightPos GetSingleTarBySiteType(const BattleData& record, FightPos pos, Site_Single_Param rule,
                                BattleDice& dice);

struct Choice {
    SkillSlot slot = SkillSlot::Attack;
    int level = 1; ///< level of an engine skill, 1 to 3
};
/// Chooses a fighter's skill and updates his anger and engine points. If `manual` is set, he casts
/// his engine skill.
Choice chooseSkill(BattleData& record, FightPos pos, bool manual);

/// Sets the attack's skill and finds the positions it hits, based on the attacker's target.
void OnFightDamageLogic_0(Attack& attack, const BattleData& record, SkillSlot slot, const Places& places,
                          BattleDice& dice);
/// Determines the damage for each position that the attack hits, and the attack's state and buff.
void OnFightDamageLogic_1(Attack& attack, const BattleData& record, int level, BattleDice& dice);

} // namespace fight
