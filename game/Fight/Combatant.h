// A fighter or a guardian on the field: his figure and his turns. A fighter walks up to his target, attacks
// and waits; a guardian is hidden, gains engine points, and appears only to cast. The turns are timed by
// actions of the figure, so pausing the figure also delays its next turn.
#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/figure.h"
#include "game/Fight/rules.h"

namespace fight {

class Battle;

class Combatant : public engine::Figure {
public:
    Combatant(Battle& battle, FightPos pos);

    const FightPos m_FightPos;
    FighterData& data;
    /// Size of the standing figure, without the fighter's scale.
    float m_Mode_Width = 0, m_Mode_Height = 0;

    bool IsDie() const { return IsHufa(m_FightPos) || !data.alive(); } ///< always true for guardians
    bool IsNpc() const { return fight::IsNpc(m_FightPos); }

    using Figure::play;
    void play(Ani_Def_Key key) { play(GetAniName_Player(key)); }
    bool playing(Ani_Def_Key key) const { return movement() == GetAniName_Player(key); }
    std::string_view GetAniName_Player(Ani_Def_Key key) const { return names[key]; }

    // Stun, freeze and knock-back. A fighter has at most one of these states, and takes no turns meanwhile.
    // During a knock-back the player can still make him cast.

    DamageState m_buff_state() const { return control; }
    bool IsBuff_State() const {
        return control == E_DamageState_xuanyun || control == E_DamageState_bingdong;
    }
    /// Puts the fighter into a state, which replaces his current one. Stops his walk or knock-back, and plays
    /// the new state's movement unless he is dead. A frozen figure is paused.
    void setControlState(DamageState state);
    /// Ends the state. A stunned or flying figure returns to its standing movement.
    void endControlState();

    /// Sets how the figure looks during a lasting effect. If a movement blurs the figure, the look is only
    /// shown after the blur has ended.
    void setEffectLook(engine::Look look);

protected:
    void frame(double seconds) override;

private:
    friend class Battle;

    void SetFight(double delay);
    void stopTurns();
    void OnFight();
    void OnFightLogic();
    void UseEngineSkill();
    void OnFightDamageLogic(Choice choice);
    void PlayAttack();
    void OnFightHufaLogic();
    void UseHufaSkill();

    float beyondReach() const;
    bool FightCheckDis();
    bool CheckDis_Stop() const { return beyondReach() <= 0; }
    void DisActArriveTo();
    void CheckArmature_Overlap();
    bool walking() const { return running(FightMoveIagID); }
    void endWalk();

    void onFrameEvent(std::string_view event, std::string_view bone);
    void onMovementEvent(engine::MovementEvent what);
    void strike(std::string_view bone);
    void blur(bool on);
    void updatePaused();

    Battle& battle;
    Attack ObjFightDataParm; ///< his current or last attack
    std::array<std::string, Ani_vertigo + 1> names;
    DamageState control = E_DamageState_None;
    engine::Look worn = engine::Look::Normal;
    bool bUseSharder = false;
};

} // namespace fight
