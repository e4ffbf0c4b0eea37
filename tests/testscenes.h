// Opens the developer's menu of test scenes; then tapText("FightTest") opens one of them.
#pragma once

#include "tests/game.h"

/// Starts the game with the setting that shows the menu.
inline void openTestMenu(PlayedGame& game) {
    game.session.data.TestEngine = 1;
    game.start();
    game.pass(.2);
}

/// Opens the menu over the city, where all entries are enabled.
inline void openTestMenuAsLord(PlayedGame& game) {
    game.session.data.TestEngine = 1;
    game.enter();
    game.pass(.2);
}
