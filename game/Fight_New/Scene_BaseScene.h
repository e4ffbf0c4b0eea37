// The scene of a card battle: it loads what the fighters need, and ties the battle to its ground and its bar.
// There is neither a countdown nor a result: the field stays as it is until the player leaves.
#pragma once

#include <memory>
#include <optional>

#include "game/Fight_New/Scene_FightUIObj.h"

class LoadingNewLayer;

namespace cardfight {

class Scene_BaseLogic;

class Scene_BaseScene : public engine::Scene {
public:
    /// Without a bar no card comes.
    explicit Scene_BaseScene(std::unique_ptr<Scene_FightUIObj> bar) : m_UIInterface(std::move(bar)) {}

    std::optional<BattleData> m_baseDB; ///< given before it is entered, until the battle takes it

    /// Nothing while it loads.
    Scene_BaseLogic* battle() const { return fought; }
    void Fun_LeaveScene();

private:
    void happened(engine::SceneEvent event) override;
    void build(LoadingNewLayer& loading);
    void Fun_SetUIInterface(Scene_FightUIObj& bar);

    std::unique_ptr<Scene_FightUIObj> m_UIInterface; ///< until it is shown
    Scene_BaseLogic* fought = nullptr;
    Life life;
};

} // namespace cardfight
