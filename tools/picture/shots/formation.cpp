// The formation of the veteran and of a low-level lord, and the list to choose generals from.
#include "game/Main/Matrix/doors.h"
#include "tools/picture/shots.h"

namespace formation {

static void visit(PlayedGame& game) {
    game.enter();
    formation::ShowMatrix();
    game.pass(.4);
}

static void equipped(PlayedGame& game) {
    visit(game);
    game.tap("Image_Head_02");
    game.tap("Image_143_0/Button_139");
    game.pass(2);
}

static void young(PlayedGame& game) {
    Player& lord = game.server.lord("liubei1");
    lord.main.level = 8;
    lord.matrix[2].generalgrid = {};
    lord.matrix[3].generalgrid = lord.matrix[4].generalgrid = locked;
    visit(game);
    game.tap("Image_Head_03");
    game.tap("Button_return");
}

static const Shots shots{
    {"formation", equipped},
    {"formation-guardian", [](PlayedGame& game) { visit(game), game.tap("Image_Head_06"); }},
    {"formation-young", young},
    {"formation-pick", [](PlayedGame& game) { equipped(game), game.tap("Button_140"); }},
    {"formation-pick-none",
     [](PlayedGame& game) { playTo("formation-guardian", game), game.tap("Button_140"); }},
};

} // namespace formation
