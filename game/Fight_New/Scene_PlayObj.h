// A fighter of the card battle, with his queued cards and the stun or freeze that he is under.
#pragma once

#include <deque>

#include "game/Fight_New/Scene_BaseObj.h"

namespace cardfight {

class Scene_PlayObj : public Scene_BaseObj {
public:
    Scene_PlayObj(FightPos pos, FighterData& data);

    int m_iSkillRate = Type_SingleClear; ///< how many cards were merged in his current attack
    std::function<void()> onCastOver;

    fight::EffectTarget body() { return {*this, height}; }

    /// Whether he can start an attack now.
    bool Fun_ISCanUseSkill() const;
    void Fun_AddskillToStack(const SkillGroupCard& card) { m_SkillStack.push_back(&card); }
    /// Takes the oldest queued card for his next attack. Returns false if there is none.
    bool Fun_GetskillFromStack();
    void Fun_ClearDamageLogic() override;

    bool Fun_CheckDamageState(DamageState state) const { return m_buff_state == state; }
    bool Fun_IsBuff_State() const { return m_buff_state != E_DamageState_None; }
    /// Stuns or freezes him. Ignores other states, and the dead. While frozen, all his actions are paused.
    void Fun_PalyBuffState(DamageState state);
    void Fun_ClearBuffState(DamageState state);
    /// Plays his death, and ends any stun or freeze.
    void die();

private:
    void completed(const std::string& played) override;
    void setState(DamageState state);

    const float height;
    std::deque<const SkillGroupCard*> m_SkillStack;
    DamageState m_buff_state = E_DamageState_None;
};

} // namespace cardfight
