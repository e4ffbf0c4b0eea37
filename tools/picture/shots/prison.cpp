// The prison with its records, and the screen of the kingdom's level. Both belong to the legion's town.
#include "game/Main/PrisonCell/doors.h"
#include "server/world/legion.h"
#include "tools/picture/shots.h"

static void toPrison(PlayedGame& game) {
    foundLegion(game.server.lord("liubei1"), "桃园义军", ImageId(203));
    game.enter();
    prison::ShowPrison();
    game.pass(.4);
}

static const Shots shots{
    {"prison", toPrison},
    {"prison-delivered",
     [](PlayedGame& game) {
         toPrison(game);
         for (auto widget : {"ListView_prison/0/Image_item1/Button_btn", "Image_eye"})
             game.tap(widget), game.pass(3);
     }},
    {"prison-records", [](PlayedGame& game) { toPrison(game), game.tap("Button_catch"); }},
    {"country-level",
     [](PlayedGame& game) { game.enter(), game.tap("14013"), game.tap("14019"), game.pass(.4); }},
};
