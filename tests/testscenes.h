// The way to the developer's menu; from there, tapText("FightTest").
#pragma once

#include "tests/game.h"

/// As the game starts with the setting.
inline void openTestMenu(PlayedGame& game) {
    game.session.data.TestEngine = 1;
    game.start();
    game.pass(.2);
}

/// Over the city, where every entry opens.
inline void openTestMenuAsLord(PlayedGame& game) {
    game.session.data.TestEngine = 1;
    game.enter();
    game.pass(.2);
}

/// Before the game begins: the day on which a legion may choose its kingdom.
inline void awaitMonday(PlayedGame& game) {
    engine::Clock& clock = game.stage.clock;
    while (clock.date().weekday != 1) clock.set(clock.now() + 24 * 3600);
}
