// The scene of a card battle: it loads the figures, and connects the battle with its ground and its bar of
// cards. There is no countdown and no result screen: the field stays as it is until the player leaves.
#pragma once

#include <memory>
#include <optional>

#include "game/Fight_New/Scene_FightUIObj.h"

class LoadingNewLayer;

namespace cardfight {

class Scene_BaseLogic;

class Scene_BaseScene : public engine::Scene {
public:
    /// Without a bar (nullptr) the player gets no cards.
    explicit Scene_BaseScene(std::unique_ptr<Scene_FightUIObj> bar) : m_UIInterface(std::move(bar)) {}

    std::optional<BattleData> m_baseDB; ///< set before the scene is entered, then moved into the battle

    /// nullptr until everything is loaded.
    Scene_BaseLogic* battle() const { return logic; }
    void Fun_LeaveScene();

private:
    void onSceneEvent(engine::SceneEvent event) override;
    void build(LoadingNewLayer& loading);
    void Fun_SetUIInterface(Scene_FightUIObj& bar);

    std::unique_ptr<Scene_FightUIObj> m_UIInterface; ///< the bar, until it is added to the scene
    Scene_BaseLogic* logic = nullptr;
    Life life;
};

} // namespace cardfight
