// Whether a fighter is paused depends only on his state, so no order of freeze, stun and death can leave him
// paused forever.
#include "game/Fight_New/Scene_PlayObj.h"

namespace cardfight {

using enum fight::Ani_Def_Key;

Scene_PlayObj::Scene_PlayObj(FightPos pos, FighterData& data)
    : Scene_BaseObj(pos, data), height(area().height) {}

bool Scene_PlayObj::Fun_ISCanUseSkill() const {
    return !Fun_IsBuff_State() && (playing(Ani_stand) || playing(Ani_hitted) || playing(Ani_run));
}

bool Scene_PlayObj::Fun_GetskillFromStack() {
    if (m_SkillStack.empty()) return false;
    m_FightDataParm.m_iSkillIndex = m_SkillStack.front()->m_SkillIndex;
    m_iSkillRate = m_SkillStack.front()->m_iCount;
    m_SkillStack.pop_front();
    return true;
}

void Scene_PlayObj::Fun_ClearDamageLogic() {
    Attack& last = m_FightDataParm;
    last = {.m_FightPos = pos,
            .m_iSkillIndex = noSkill,
            .bBuffGainType = last.bBuffGainType,
            .bBuffGainVel = last.bBuffGainVel,
            .m_iParamDamageType = last.m_iParamDamageType};
    m_iSkillRate = Type_SingleClear;
}

void Scene_PlayObj::Fun_PalyBuffState(DamageState state) {
    bool holds = state == E_DamageState_xuanyun || state == E_DamageState_bingdong;
    if (!holds || state == m_buff_state || Fun_IsDie()) return;
    Fun_play_Key(state == E_DamageState_xuanyun ? Ani_vertigo : Ani_stand);
    setState(state);
}

void Scene_PlayObj::Fun_ClearBuffState(DamageState state) {
    if (state != m_buff_state) return;
    setState(E_DamageState_None);
    if (state == E_DamageState_xuanyun) Fun_play_Key(Ani_stand);
}

void Scene_PlayObj::die() {
    setState(E_DamageState_None);
    Fun_play_Key(Ani_die);
}

void Scene_PlayObj::setState(DamageState state) {
    m_buff_state = state;
    paused = state == E_DamageState_bingdong;
}

void Scene_PlayObj::completed(const std::string& played) {
    for (auto cast : {Ani_attack, Ani_skill, Ani_manual_skill})
        if (played == GetAniName_Player(cast)) return engine::callBack(onCastOver);
}

} // namespace cardfight
