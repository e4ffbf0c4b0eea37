// The prison with its records, also that of a new lord, and the screen of the kingdom's level. Both belong to
// the legion's town.
#include "game/Main/PrisonCell/doors.h"
#include "server/world/legion.h"
#include "server/world/lords.h"
#include "tools/picture/shots.h"

namespace prison {

static void toPrison(PlayedGame& game) {
    foundLegion(game.server.lord("liubei1"), "桃园义军", ImageId(203));
    game.enter();
    prison::ShowPrison();
    game.pass(.4);
}

static void toEmptyPrison(PlayedGame& game) {
    Player& lord = game.server.lord("liubei1");
    Player fresh(lord.id, lord.clock, lord.dice);
    makeNewLord(fresh, "关云长", 1, ImageId(141), 2);
    fresh.main.Guide = lord.main.Guide; // the tutorial is done
    if (lord.load(fresh.save())) toPrison(game);
}

static const Shots shots{
    {"prison", toPrison},
    {"prison-empty", toEmptyPrison},
    {"prison-empty-records", [](PlayedGame& game) { toEmptyPrison(game), game.tap("Button_catch"); }},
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

} // namespace prison
