// The generals: their list, each of their pages, and the popups that celebrate.
#include "game/Main/HeroUpgrade/doors.h"
#include "tools/picture/shots.h"

static void rise(PlayedGame& game, int level) {
    game.enter();
    heroupgrade::showUpLayer(level);
    game.waitFor("HeroUpGrade/Button_return");
    game.pass(.3);
}

static const Shots shots{
    {"lord-level", [](PlayedGame& game) { rise(game, 10); }},
    {"lord-level-small", [](PlayedGame& game) { rise(game, 99); }},
};
