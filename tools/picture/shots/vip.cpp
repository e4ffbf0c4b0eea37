// The top-up: its products, the VIP bar filling after a purchase, and the privileges of a level.
#include "game/Main/ChargeVIP/ChargeVIPData.h"
#include "game/Main/ChargeVIP/doors.h"
#include "tools/picture/shots.h"

namespace vip {

static void open(PlayedGame& game) {
    game.enter();
    vip::GoToVIPLayer(vip::From::Main);
    game.pass(.4);
}

static void bought(PlayedGame& game) {
    MainDataRecord& lord = game.server.lord("liubei1").main;
    lord.vip = 0;
    lord.VIPExp = 25;
    open(game);
    game.tap("ListView_vipItem/2/Image_item1_0");
    game.pass(1.4);
}

static void highest(PlayedGame& game) {
    MainDataRecord& lord = game.server.lord("liubei1").main;
    lord.vip = vip::highestLevel;
    lord.VIPExp = vip::experienceOf(lord.vip) + 500;
    open(game);
}

static const Shots shots{
    {"vip", open},
    {"vip-bought", bought},
    {"vip-highest", highest},
    {"vip-privileges",
     [](PlayedGame& game) { open(game), game.tap("Button_charge"), game.tap("Button_right"); }},
    {"vip-gift",
     [](PlayedGame& game) { playTo("vip-privileges", game), game.tap("Image_37"), game.pass(2); }},
};

} // namespace vip
