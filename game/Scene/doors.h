// The story, over whatever scene runs: people who talk, and the opening film. Both end with their opener.
//
//     story::createHeroTalkUI(life, TalkId(3000), [this] { pointAtTheCapital(); });
#pragma once

#include <functional>

#include "game/Base/ids.h"
#include "game/Base/life.h"

namespace story {

/// Hears of each row of a talk as it is shown, and of the one that follows it: none after the last.
using TalkStep = std::function<void(TalkId shown, TalkId next)>;

/// Plays the chain of `herotalk` that begins with a row; the player taps through it. `done` runs once, when
/// the box is gone, so it may open the next talk. A talk that has no row is over at once, and so is one in
/// whose place another opens.
void createHeroTalkUI(Life& opener, TalkId talk, std::function<void()> done = {}, TalkStep step = {});

/// Plays the opening film, and calls `done` at its end. With `skipped` it has a button that ends it at once,
/// and calls that instead.
void playCg(Life& opener, std::function<void()> done, std::function<void()> skipped = {});
/// Takes the film away, if it plays, and calls nobody.
void DelelteCg();

} // namespace story
