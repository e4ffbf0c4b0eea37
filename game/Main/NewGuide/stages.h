// A stage of the tutorial is a list of steps. A step says where the finger points and when the step is over,
// but usually not what a tap causes. So after a refusal or a lost connection the finger simply returns.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/Base/ids.h"
#include "game/Common/tutorial.h"

namespace tutorial {

using Done = std::function<void()>;

struct Step {
    /// Called when the step begins. `life` lasts until the step is over; calling `done` ends the step.
    std::function<void(Life& life, Done done)> play = {};
    /// Paths of widgets, closest to the goal first. The finger points at the first one that is visible.
    std::vector<std::string> paths = {};
    /// The step is over when this returns true. Null: it is over when `play` calls `done`.
    std::function<bool()> until = {};
    /// Whether the request that a tap causes also reports the stage to the server. If so, the step is also
    /// over when the server counts the stage as finished.
    bool reports = false;
    /// Called for a tap, instead of passing the tap to the widget.
    std::function<void()> instead = {};
    /// Whether a tap on the first widget in `paths` ends the step.
    bool once = false;
    /// Whether the screen around the finger stays bright, so that the player can watch what happens there.
    bool bright = false;
};
using Steps = std::vector<Step>;

/// The steps of a stage. They start from the screen that is open now: the one where the last stage ended, or
/// the city.
Steps stepsOf(Enum_NewGuide_Type stage);

/// Shared by the files that define the stages.
Steps CreateServerOne();
Step talk(TalkId talk);
bool shown(std::string_view path);

} // namespace tutorial
