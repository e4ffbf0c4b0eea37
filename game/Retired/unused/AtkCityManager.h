// Shows one fighter of a siege on any node. Unused, because the screen of a siege manages its two fighters
// itself.
#pragma once

#include "game/Fight/UiFightManage.h"
#include "game/Main/CountryWar/AtkCity/AtkCitySceneLogic.h"

namespace war {

class AtkCityManager {
public:
    void CreateShower(const WatchFighter& fighter, bool mirrored, engine::Node& parent) {
        shower = fight::UIAminationObj::Create(fighter.nImageID, mirrored, parent);
    }
    fight::UIAminationObj* GetShower() const { return shower.get(); }
    void DeleteShower() {
        if (shower) shower->remove();
    }

    void ShowDead() { play(fight::Ani_die); }
    void ShowWin() { play(fight::Ani_cheers); }
    void ShowAtkAction(Hit::Move move) {
        play(move == Hit::Skill         ? fight::Ani_skill
             : move == Hit::ManualSkill ? fight::Ani_manual_skill
                                        : fight::Ani_attack);
    }

private:
    void play(fight::Ani_Def_Key movement) {
        if (shower) shower->playAnimation(movement);
    }

    engine::Handle<fight::UIAminationObj> shower;
};

} // namespace war
