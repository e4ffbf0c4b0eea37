// The tower: a floor, its popups, the automatic climb, a failed run, and the top.
#include "game/Main/Pata/doors.h"
#include "server/world/progress.h"
#include "tools/picture/shots.h"

namespace tower {

static void visit(PlayedGame& game, Count floor, Count highest) {
    TowerRecord& record = Progress::of(game.server.lord("liubei1")).tower;
    record.CurrentLayer = floor;
    record.MaxLayer = highest;
    game.enter();
    tower::ShowPata();
    game.pass(3);
}

static const Shots shots{
    {"tower", [](PlayedGame& game) { visit(game, 5, 8); }},
    {"tower-enemies", [](PlayedGame& game) { playTo("tower", game), game.tap("Image_FenXiClick"); }},
    {"tower-rewards", [](PlayedGame& game) { playTo("tower", game), game.tap("Button_Box"); }},
    {"tower-climb",
     [](PlayedGame& game) { playTo("tower", game), game.tap("Button_SaoDang"), game.pass(4.5); }},
    {"tower-stopped", [](PlayedGame& game) { visit(game, 9, 8); }},
    {"tower-top", [](PlayedGame& game) { visit(game, 101, 101); }},
};

} // namespace tower
