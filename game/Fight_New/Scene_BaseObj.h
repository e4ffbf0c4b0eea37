// The base class of fighters: a figure with a life bar, and callbacks from its animations. It has neither
// cards nor states such as stun. Scene_PlayObj adds both, and is the class that the battle uses.
#pragma once

#include <functional>
#include <optional>

#include "game/Fight/marks.h"
#include "game/Fight_New/Fight_NewDef.h"

namespace cardfight {

class Scene_BaseObj : public engine::Figure {
public:
    Scene_BaseObj(FightPos pos, FighterData& data);

    const FightPos pos;
    FighterData& m_baseDB;
    Attack m_FightDataParm; ///< his current attack
    fight::LifeBar& lifeBar;

    /// Called at the attack frame of an animation. `muzzle`: position of the bone that fires, in the figure's
    /// own coordinates; nullopt if the figure lacks this bone.
    std::function<void(std::optional<engine::Vec> muzzle)> onBlow;
    std::function<void()> onShake;

    bool Fun_IsNpc() const { return fight::IsNpc(pos); }
    bool Fun_IsDie() const { return !m_baseDB.alive(); }

    /// The name of an animation. Generals have their own names for animations, enemies use the default names.
    std::string_view GetAniName_Player(fight::Ani_Def_Key key) const;
    void Fun_play_Key(fight::Ani_Def_Key key) { play(GetAniName_Player(key)); }
    bool playing(fight::Ani_Def_Key key) const { return movement() == GetAniName_Player(key); }

    virtual void Fun_ClearDamageLogic();

protected:
    /// Called when an animation has ended and the standing animation plays again.
    virtual void completed(const std::string& /*name*/) {}

private:
    void onFrameEvent(std::string_view event, std::string_view from);
    void onMovementEvent(engine::MovementEvent what, std::string played);
};

} // namespace cardfight
