// The older fighter: a figure with a life bar, which tells when its blow falls. It knows neither cards nor
// states, so no battle can use it as it is; Scene_PlayObj adds those.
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
    Attack m_FightDataParm; ///< the cast that he is at
    fight::LifeBar& lifeBar;

    /// The attack frame, with the place of the bone that fired it.
    std::function<void(std::optional<engine::Vec> muzzle)> onBlow;
    std::function<void()> onShake;

    bool Fun_IsNpc() const { return fight::IsNpc(pos); }
    bool Fun_IsDie() const { return !m_baseDB.alive(); }

    /// Generals have names of their own for their movements, enemies the usual ones.
    std::string_view GetAniName_Player(fight::Ani_Def_Key key) const;
    void Fun_play_Key(fight::Ani_Def_Key key) { play(GetAniName_Player(key)); }
    bool playing(fight::Ani_Def_Key key) const { return movement() == GetAniName_Player(key); }

    virtual void Fun_ClearDamageLogic();

protected:
    /// A movement is over, and he stands again.
    virtual void completed(const std::string& /*name*/) {}

private:
    void onFrameEvent(std::string_view event, std::string_view from);
    void onMovementEvent(engine::Movement what, std::string played);
};

} // namespace cardfight
