// Selects the story of a battle. Stories are scripts of the battle that also control what is around it: the
// scenery, the HUD, and leaving the scene.
#pragma once

#include <memory>

#include "engine/node.h"
#include "game/Fight/record.h"
#include "game/Fight/script.h"

namespace story {

/// What a story may do with the scene in which its battle is shown.
class Theatre {
public:
    virtual ~Theatre() = default;

    /// The ground's layout. Nodes added to it are drawn above the field and below the HUD.
    virtual engine::Node& root() = 0;
    virtual void showHud(bool shown) = 0;
    virtual void UISetPauseEnabled(bool enabled) = 0;
    virtual void LeaveScene() = 0;
};

/// Creates the script that `SceneData` and `ScriptData` name for a battle; nullptr if it has no story.
/// Battles between lords never have one, because it could change their outcome.
std::unique_ptr<fight::SceneScript> CreateSceneScript(const fight::BattleData& record, Theatre& theatre);

} // namespace story
