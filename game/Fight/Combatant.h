// A fighter or a guardian on the field: his figure and his turns. A fighter walks up to his target, attacks
// and waits; a guardian stays hidden, gathers engine and shows himself to cast. Each turn's timer is an
// action of the figure, so whoever stands still also waits.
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
    /// Of his figure as it stood when it was made, before a monster's scale.
    float m_Mode_Width = 0, m_Mode_Height = 0;

    bool IsDie() const { return IsHufa(m_FightPos) || !data.alive(); } ///< a guardian never counts as living
    bool IsNpc() const { return fight::IsNpc(m_FightPos); }

    using Figure::play;
    void play(Ani_Def_Key key) { play(GetAniName_Player(key)); }
    bool playing(Ani_Def_Key key) const { return movement() == GetAniName_Player(key); }
    std::string_view GetAniName_Player(Ani_Def_Key key) const { return names[key]; }

    // Stun, freeze and knock-back take him over: one at a time, and his turn waits meanwhile.

    DamageState m_buff_state() const { return control; }
    bool IsBuff_State() const {
        return control == E_DamageState_xuanyun || control == E_DamageState_bingdong;
    }
    /// Lays such a state in place of the one he has. His walk and a running knock-back end, he thaws, and
    /// unless he is dying he plays the state's movement; frozen, he stands and is paused.
    void lay(DamageState state);
    /// Ends the state: he thaws, and stands again if he still reels.
    void release();

    /// The look that lasting effects give him. He wears it whenever no movement blurs him.
    void wear(engine::Look look);

protected:
    void frame(double seconds) override;

private:
    friend class Battle;

    void SetFight(double delay);
    void rest();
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
    void onMovementEvent(engine::Movement what);
    void strike(std::string_view bone);
    void blur(bool on);
    void follow();

    Battle& battle;
    Attack ObjFightDataParm; ///< the one he is at, or was at last
    std::array<std::string, Ani_vertigo + 1> names;
    DamageState control = E_DamageState_None;
    engine::Look worn = engine::Look::Normal;
    bool bUseSharder = false;
};

} // namespace fight
