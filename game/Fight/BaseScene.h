// The scene of a battle: it loads what the fighters need, builds the ground with the battle on it and the HUD
// over it, and ends in the result that the battle's kind asks for. Others enter it through doors.h.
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
    /// `left` is told as the player leaves, before the scene is gone.
    BaseScene(BattleData record, std::unique_ptr<LoadingNewLayer> loading, DuelResult duelResult, Back left);
    ~BaseScene() override;

    /// Nothing while it loads.
    Battle* battle() const { return fought; }

private:
    void happened(engine::SceneEvent event) override;
    void build();
    void OnPause();
    void showResult();
    void giveBackMusic();
    void LeaveBaseScene(FightResult result);

    engine::Node& root() override;
    void showHud(bool shown) override;
    void UISetPauseEnabled(bool enabled) override;
    void LeaveScene() override { LeaveBaseScene(FightResult::None); }

    std::optional<BattleData> record; ///< until the battle takes it
    engine::Handle<LoadingNewLayer> loading;
    DuelResult duelResult;
    Back left;
    std::string music; ///< of the scene below

    Ground* ground = nullptr;
    Battle* fought = nullptr;
    FightUILayer* hud = nullptr;
    Life life;
};

} // namespace fight
