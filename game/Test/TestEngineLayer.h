// The developer's menu: `./play TestEngine=1` shows a menu of test scenes instead of the game. Within game/,
// only this folder includes the card battle and the retired screens, so nothing that a player reaches depends
// on them.
#pragma once

struct Settings;

namespace developer {

/// Called at startup. Returns true if the menu has opened instead of the game.
bool TestEngine(const Settings& settings);

/// Called after the menu's LoginTest. Opens the menu again, in front of the city, and enables the entries
/// that need a lord.
void showMenuToLord();

} // namespace developer
