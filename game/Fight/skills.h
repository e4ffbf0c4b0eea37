// Carries attacks out: from their attack frame on they land on those whom they hit.
#pragma once

#include "game/Fight/Battle.h"

namespace fight {

class Skills {
public:
    explicit Skills(Battle& battle) : battle(battle) {}

    void prepare() {}
    void PlayEffectMage(Attack attack, engine::Vec) {
        for (FightPos pos : attack.m_HurtPos)
            battle.PlayDamage(attack.m_FightPos, pos, attack.GetHurtDamagebyHitPos(pos),
                              attack.m_bUseingEngineSkill);
    }
    void PlayEffect_Heal(Combatant&) {}
    void ClearEffectParm() {}

private:
    Battle& battle;
};

} // namespace fight
