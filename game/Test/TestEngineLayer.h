// The developer's way in: `./play TestEngine=1` shows a menu of test scenes in place of the game. Only this
// folder includes the card battle and the retired screens, so nothing that a player reaches depends on them.
#pragma once

struct Settings;

namespace developer {

/// Asked at the start. True: the menu has taken over, and the game does not begin.
bool TestEngine(const Settings& settings);

/// The menu once more, over the city that its login has led to: now with what needs a lord.
void showMenuToLord();

} // namespace developer
