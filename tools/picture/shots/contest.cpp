// The contest, before and after a challenge, and all that opens over it.
#include "game/Main/Arena/doors.h"
#include "tests/battles.h"
#include "tools/picture/shots.h"

static void visit(PlayedGame& game) {
    game.enter();
    contest::ShowCompetition();
    game.pass(.4);
}

static void fought(PlayedGame& game) {
    visit(game);
    game.tap("Panel_1/btn_role_compete");
    fightToTheEnd(game);
}

static void share(PlayedGame& game) {
    playTo("contest-records", game);
    game.tap("btn_shared");
}

static const Shots shots{
    {"contest", visit},
    {"contest-risen", fought},
    {"contest-card", [](PlayedGame& game) { visit(game), game.tap("Panel_2/Panel_figure"); }},
    {"contest-own-card", [](PlayedGame& game) { visit(game), game.tap("img_general"); }},
    {"contest-rules", [](PlayedGame& game) { visit(game), game.tap("btn_mid_info"); }},
    {"contest-records", [](PlayedGame& game) { fought(game), game.pass(2), game.tap("btn_mid_record"); }},
    {"contest-share", share},
    {"contest-share-world", [](PlayedGame& game) { share(game), game.tap("btn_2"); }},
};
