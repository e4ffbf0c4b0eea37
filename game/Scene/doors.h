// The story: dialogues and the opening film, shown over the running scene. Both close when the screen that
// opened them closes.
#pragma once

#include <functional>

#include "game/Base/ids.h"
#include "game/Base/life.h"

namespace story {

/// Called for each row of a dialogue when it appears, with the id of the row after it (empty for the last).
using TalkStep = std::function<void(TalkId shown, TalkId next)>;

/// Shows the dialogue that starts with this row of `herotalk`; the player taps through it. `done` is called
/// once, after the box has closed, so it may open the next dialogue. It is also called if the row is missing,
/// or if another dialogue replaces this one.
void createHeroTalkUI(Life& opener, TalkId talk, std::function<void()> done = {}, TalkStep step = {});

/// Plays the opening film and calls `done` at its end. If `skipped` is given, the film has a skip button,
/// which calls `skipped` instead of `done`.
void playCg(Life& opener, std::function<void()> done, std::function<void()> skipped = {});
/// Stops the film, if it is playing, without calling back.
void DelelteCg();

} // namespace story
