// What stays on a fighter and counts periods, in ticks of half a second. It is a node of the field: it goes
// on while its wearer is frozen, and cannot outlive the battle. Blows and projectiles are the real battle's.
#pragma once

#include <functional>
#include <vector>

#include "game/Fight_New/Scene_PlayObj.h"

namespace cardfight {

struct Buff {
    int periods = 0;
    double seconds = 0;                       ///< of each
    DamageState m_State = E_DamageState_None; ///< it goes early when its wearer is no longer in this state
    std::function<bool()> period = {};        ///< false ends it
    std::function<void()> ended = {};         ///< once, however it ends
};

class Scene_EffectObj : public engine::Node {
public:
    Scene_EffectObj(const fight::Effects& effects, const fight::EffectRow& row, Scene_PlayObj& wearer,
                    Buff buff);

private:
    void tick();
    void DeleteEffectObj();

    Scene_PlayObj& wearer;
    Buff buff;
    std::vector<fight::Aura> displays;
    bool recolours;
    int counted = 0;
    double elapsed = 0;
};

} // namespace cardfight
