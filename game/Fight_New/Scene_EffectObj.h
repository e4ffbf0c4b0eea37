// A lasting effect on a fighter. It counts its periods in ticks of half a second. Because it is a child of
// the battle and not of the fighter, it continues while he is frozen. Hits and projectiles use the real
// battle's classes.
#pragma once

#include <functional>
#include <vector>

#include "game/Fight_New/Scene_PlayObj.h"

namespace cardfight {

struct Buff {
    int periods = 0;
    double seconds = 0;                       ///< length of a period
    DamageState m_State = E_DamageState_None; ///< the effect ends early if the fighter leaves this state
    std::function<bool()> period = {};        ///< called after each period; returns false to end the effect
    std::function<void()> ended = {};         ///< called once, however the effect ends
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
