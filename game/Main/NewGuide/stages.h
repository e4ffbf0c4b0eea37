// A stage of the tutorial is a list of steps. A step tells where the finger stands and what is true when it
// is done, never what a tap brings about: so after a refusal or a cut line the finger is simply there again.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/Base/ids.h"
#include "game/Common/tutorial.h"

namespace tutorial {

using Done = std::function<void()>;

struct Step {
    /// What happens by itself as the step begins. The life ends with the step.
    std::function<void(Life& life, Done done)> play = {};
    /// Paths of widgets, the one nearest to the goal first. The finger is on the first that is shown.
    std::vector<std::string> ways = {};
    /// The step is over as soon as this holds; without it, when `play` says that it is done.
    std::function<bool()> until = {};
    /// The request to which the taps lead travels as the stage's report. The step is over too when the
    /// server says that the stage is.
    bool reports = false;
    /// What a tap does, where that is not what the widget would do.
    std::function<void()> instead = {};
    /// The tap itself ends the step.
    bool once = false;
    /// There is something to watch meanwhile, so no dusk falls around the finger.
    bool bright = false;
};
using Steps = std::vector<Step>;

/// A stage's steps from where the lord stands now: on the screen that the last one left, or in the city.
Steps stepsOf(Enum_NewGuide_Type stage);

/// For the stages themselves.
Steps CreateServerOne();
Step talk(TalkId talk);
bool shown(std::string_view path);

} // namespace tutorial
