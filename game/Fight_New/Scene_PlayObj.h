// A fighter of the card battle: the cards that wait for him, and the stun or freeze that holds him.
#pragma once

#include <deque>

#include "game/Fight_New/Scene_BaseObj.h"

namespace cardfight {

class Scene_PlayObj : public Scene_BaseObj {
public:
    Scene_PlayObj(FightPos pos, FighterData& data);

    int m_iSkillRate = Type_SingleClear; ///< of the card that he casts
    std::function<void()> onCastOver;

    fight::Body body() { return {*this, height}; }

    /// He is free to begin a cast.
    bool Fun_ISCanUseSkill() const;
    void Fun_AddskillToStack(const SkillGroupCard& card) { m_SkillStack.push_back(&card); }
    /// Makes the oldest waiting card his cast; false when none waits.
    bool Fun_GetskillFromStack();
    void Fun_ClearDamageLogic() override;

    bool Fun_CheckDamageState(DamageState state) const { return m_buff_state == state; }
    bool Fun_IsBuff_State() const { return m_buff_state != E_DamageState_None; }
    /// Only stun and freeze take hold, and only of the living. Frozen, he stands still with all his actions.
    void Fun_PalyBuffState(DamageState state);
    void Fun_ClearBuffState(DamageState state);
    /// Whatever held him lets go.
    void fall();

private:
    void completed(const std::string& played) override;
    void hold(DamageState state);

    const float height;
    std::deque<const SkillGroupCard*> m_SkillStack;
    DamageState m_buff_state = E_DamageState_None;
};

} // namespace cardfight
