// Opens the card battle. Creating a scene leaves the previous one. Usage:
//
//     manager.CreateScene(Scene_Type::Type_Base, std::make_unique<Scene_FightUIObj>());
//     manager.InitScenceData();
//     manager.EnterBaseScene();
#pragma once

#include "game/Fight_New/Scene_BaseScene.h"

namespace cardfight {

class Scene_Manger {
public:
    /// Creates a scene, after leaving the previous one. Does nothing unless `type` is `Type_Base`.
    void CreateScene(Scene_Type type, std::unique_ptr<Scene_FightUIObj> bar);
    /// Sets up the test battle. There is no other card battle.
    void InitScenceData(const Team& team = testTeam);
    void EnterBaseScene();
    void LeaveBaseScene();
    Scene_BaseScene* GetCurpScence() const { return created ? created.get() : entered.get(); }

private:
    std::unique_ptr<Scene_BaseScene> created; ///< created but not yet entered
    engine::Handle<Scene_BaseScene> entered;
};

} // namespace cardfight
