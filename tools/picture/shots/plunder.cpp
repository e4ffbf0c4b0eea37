// Plunder: the fragments, the rivals, the reward cards, and the results of ten raids at once.
#include "game/Main/Dobk/doors.h"
#include "game/Network/packet/dobk.h"
#include "game/serverDB/dobk.h"
#include "server/answers.h"
#include "tools/picture/shots.h"

namespace plunder {

static void visit(PlayedGame& game) {
    game.server.lord("liubei1").main.naili = 120;
    game.enter();
    plunder::ShowDobk(DOBK_TYPE_BW, ItemId(24231));
    game.pass(.4);
}

static void raid(PlayedGame& game, std::string_view button) {
    playTo("plunder-rivals", game);
    game.tap(button);
}

static void lose(PlayedGame& game, std::size_t raids, std::string_view button) {
    playTo("plunder-rivals", game);
    DobkTryRecord lost{.fightResult = false, .items = {{ItemId(208), 1}}};
    game.server.refuseWith(Packet_GetDobkResult, reply(std::vector(raids, lost)).body);
    game.tap(button);
    game.pass(10);
}

static void turnCard(PlayedGame& game) {
    playTo("plunder-cards", game);
    game.tap("img_2");
    game.pass(3);
}

static void box(PlayedGame& game) {
    playTo("plunder-ten-end", game);
    game.tap("btn_ok");
    if (game.find("DobkListLayer")) game.tap("DobkListLayer/btn_back");
    game.pass(1);
}

static const Shots shots{
    {"plunder", visit},
    {"plunder-rivals", [](PlayedGame& game) { visit(game), game.tap("btn_ld"); }},
    {"plunder-versus", [](PlayedGame& game) { raid(game, "ListView_dobk/0/img_dobk_bg"); }},
    {"plunder-cards", [](PlayedGame& game) { playTo("plunder-versus", game), game.pass(3); }},
    {"plunder-cards-turned", turnCard},
    {"plunder-ten", [](PlayedGame& game) { raid(game, "ListView_dobk/1/img_dobk_ten_bg"), game.pass(3.5); }},
    {"plunder-ten-end", [](PlayedGame& game) { playTo("plunder-ten", game), game.pass(10); }},
    {"plunder-lost", [](PlayedGame& game) { lose(game, 1, "ListView_dobk/3/img_dobk_bg"); }},
    {"plunder-ten-lost", [](PlayedGame& game) { lose(game, 10, "ListView_dobk/3/img_dobk_ten_bg"); }},
    {"plunder-box", box},
};

} // namespace plunder
