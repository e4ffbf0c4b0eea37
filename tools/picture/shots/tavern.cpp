// The tavern, and the steps of a draw: the door that opens, each new general, all cards.
#include "game/Main/LuckyDraw/doors.h"
#include "game/Network/packet/luckydraw.h"
#include "game/serverDB/luckydraw.h"
#include "server/answers.h"
#include "tools/picture/shots.h"

namespace tavern {

static void visit(PlayedGame& game) {
    game.server.lord("liubei1").main.nLuckydrawNum_Sliver = 0;
    game.enter();
    tavern::ShowLuckyDraw();
    game.pass(.4);
}

static void door(PlayedGame& game) {
    visit(game);
    game.tap("Button_Gold_Ten");
}

static void reveal(PlayedGame& game) {
    door(game);
    game.waitFor("Panel_Show");
    game.pass(1.2);
}

/// Draws a guardian whom the lord already has. The new one is therefore converted into souls.
static void twice(PlayedGame& game) {
    game.server.lord("liubei1").addGeneral(GeneralId(7004));
    visit(game);
    game.server.refuseWith(Packet_LuckyDraw, replyFields(LuckyDraw{{}, {{ItemId(7004), 1}}}).body);
    game.tap("Button_Gold_One");
    game.pass(3);
}

static void cards(PlayedGame& game) {
    door(game);
    while (!game.find("Panel_Btns")) {
        game.waitUntil([&] { return game.find("Panel_Btns") || game.find("Panel_Show"); });
        if (game.find("Panel_Show")) game.tap(game.find("BtnOk") ? "BtnOk" : "Panel_Ground");
    }
}

static const Shots shots{
    {"tavern", visit},
    {"tavern-door", door},
    {"tavern-reveal", reveal},
    {"tavern-souls", twice},
    {"tavern-cards", cards}};

} // namespace tavern
