// Which story a battle's scene tells. Stories are scripts of the battle that also reach for what is around
// it: the scenery, the HUD, the way out.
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

    /// The ground's layout; what is added to it lies over the field and below the HUD.
    virtual engine::Node& root() = 0;
    virtual void showHud(bool shown) = 0;
    virtual void UISetPauseEnabled(bool enabled) = 0;
    virtual void LeaveScene() = 0;
};

/// A fresh script for a battle, as `SceneData` and `ScriptData` name it. Nothing where the battle's own plain
/// one does; that includes all between lords, whose outcome no story may change.
std::unique_ptr<fight::SceneScript> CreateSceneScript(const fight::BattleData& record, Theatre& theatre);

} // namespace story
