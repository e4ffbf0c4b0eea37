// A fighter's life bar is shown at first and whenever he is hit, and disappears after one full loop of his
// standing animation.
#include "game/Fight_New/Scene_BaseObj.h"

#include "game/serverDB/DataTable.h"

using namespace engine;

namespace cardfight {

Scene_BaseObj::Scene_BaseObj(FightPos pos, FighterData& data)
    : Figure(table("AnimationData").getDataById(data.m_TempResid).text("AnimationName")),
      pos(pos),
      m_baseDB(data),
      m_FightDataParm{.m_FightPos = pos, .m_iSkillIndex = noSkill},
      lifeBar(fight::LifeBar::attachTo(*this, data, fight::IsNpc(pos))) {
    Fun_play_Key(fight::Ani_stand);
    lifeBar.SetAnimationUiVisible(true);
    visible = !Fun_IsDie();
    onEvent = [this](const std::string& event, const std::string& from) { onFrameEvent(event, from); };
    onMovement = [this](MovementEvent what, const std::string& played) { onMovementEvent(what, played); };
}

std::string_view Scene_BaseObj::GetAniName_Player(fight::Ani_Def_Key key) const {
    return Fun_IsNpc() ? fight::GetAniName_Def(key) : fight::GetAniName_Res_ID(m_baseDB.m_TempResid, key);
}

void Scene_BaseObj::Fun_ClearDamageLogic() {
    m_FightDataParm = {.m_FightPos = pos,
                       .m_iSkillIndex = noSkill,
                       .m_Damage = std::vector<double>(fight::MaxTeamPlayCount, -1),
                       .m_iParamDamage = -1};
}

void Scene_BaseObj::onFrameEvent(std::string_view event, std::string_view from) {
    using namespace fight::FrameEvent_Key;
    if (event == Event_attack || event == Event_Normal) setLook(Look::Normal);
    if (event == Event_Blur) setLook(Look::Blur);
    if (event == Event_Vibration) callBack(onShake);
    if (event == Event_attack) callBack(onBlow, bone(from));
}

void Scene_BaseObj::onMovementEvent(MovementEvent what, std::string played) {
    constexpr double fadeTime = 3;
    if (what == MovementEvent::LoopComplete && playing(fight::Ani_stand))
        lifeBar.SetAnimationUiVisible(false);
    if (what != MovementEvent::Complete) return;
    if (played == GetAniName_Player(fight::Ani_die)) {
        run(fadeOut(fadeTime));
        lifeBar.SetAnimationUiVisible(false);
    } else {
        Fun_play_Key(fight::Ani_stand);
        completed(played);
    }
}

} // namespace cardfight
