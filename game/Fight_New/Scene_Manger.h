// The way into the card battle. It keeps one scene at a time:
//
//     manager.CreateScene(Scene_Type::Type_Base, std::make_unique<Scene_FightUIObj>());
//     manager.InitScenceData();
//     manager.EnterBaseScene();
#pragma once

#include "game/Fight_New/Scene_BaseScene.h"

namespace cardfight {

class Scene_Manger {
public:
    /// In place of the one there is, which ends first. Only `Type_Base` makes one.
    void CreateScene(Scene_Type type, std::unique_ptr<Scene_FightUIObj> bar);
    /// Always the test battle.
    void InitScenceData(const Team& team = testTeam);
    void EnterBaseScene();
    void LeaveBaseScene();
    Scene_BaseScene* GetCurpScence() const { return made ? made.get() : entered.get(); }

private:
    std::unique_ptr<Scene_BaseScene> made; ///< until the stage takes it
    engine::Handle<Scene_BaseScene> entered;
};

} // namespace cardfight
