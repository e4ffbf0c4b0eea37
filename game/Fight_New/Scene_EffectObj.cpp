// An effect ends one tick (half a second) after its last period.
#include "game/Fight_New/Scene_EffectObj.h"

using namespace engine;

namespace cardfight {

Scene_EffectObj::Scene_EffectObj(const fight::Effects& effects, const fight::EffectRow& row,
                                 Scene_PlayObj& wearer, Buff buff)
    : wearer(wearer), buff(std::move(buff)), recolours(row.sharder != Look::Normal) {
    for (const auto& layer : {row.main, row.extra[0], row.extra[1]}) {
        if (layer.EffectName.empty()) continue;
        fight::EffectRow single = row;
        single.main = layer;
        single.main.AnimationID = row.main.AnimationID;
        displays.push_back(effects.showState(single, wearer.body()));
    }
    if (recolours) wearer.setLook(row.sharder);
    run(every(fight::G_Fight_BUff_Tick_Time, [this] { tick(); }));
}

void Scene_EffectObj::tick() {
    if (counted >= buff.periods || wearer.Fun_IsDie()) {
        if (recolours) wearer.setLook(Look::Normal);
        return DeleteEffectObj();
    }
    elapsed += fight::G_Fight_BUff_Tick_Time;
    if (elapsed >= buff.seconds) {
        elapsed = 0;
        ++counted;
        if (buff.period && !buff.period()) DeleteEffectObj();
    } else if (buff.m_State != E_DamageState_None && !wearer.Fun_CheckDamageState(buff.m_State)) {
        // The fighter's look is not reset here: it may belong to a newer state. His next attack resets it.
        DeleteEffectObj();
    }
}

void Scene_EffectObj::DeleteEffectObj() {
    for (fight::Aura& display : displays) display.end();
    remove();
    callBack(buff.ended);
}

} // namespace cardfight
