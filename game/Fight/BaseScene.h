// The scene of a battle: loads the fighters' figures, builds the ground, the battle and the HUD, and ends
// with the result screen, if this kind of battle has one. To start a battle, call a function of doors.h.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/stage.h"
#include "game/Fight/doors.h"
#include "game/Scene/scenemanage.h"

class LoadingNewLayer;

namespace fight {

class Battle;
class FightUILayer;
class Ground;

class BaseScene : public engine::Scene, private story::Theatre {
public:
    /// `left` is called when the player leaves, before the scene is removed.
    BaseScene(BattleData record, std::unique_ptr<LoadingNewLayer> loading, DuelResult duelResult, Back left);
    ~BaseScene() override;

    /// nullptr while the scene loads.
    Battle* battle() const { return fought; }

private:
    void onSceneEvent(engine::SceneEvent event) override;
    void build();
    void OnPause();
    void showResult();
    void restoreMusic();
    void LeaveBaseScene(FightResult result);

    engine::Node& root() override;
    void showHud(bool shown) override;
    void UISetPauseEnabled(bool enabled) override;
    void LeaveScene() override { LeaveBaseScene(FightResult::None); }

    std::optional<BattleData> record; ///< moved into the battle after loading
    engine::Handle<LoadingNewLayer> loading;
    DuelResult duelResult;
    Back left;
    std::string music; ///< the music of the previous scene, to resume it after the battle

    Ground* ground = nullptr;
    Battle* fought = nullptr;
    FightUILayer* hud = nullptr;
    Life life;
};

} // namespace fight
