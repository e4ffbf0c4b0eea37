// The bag: its tabs, an empty bag, and the dialogs for using and selling items.
#include "game/Main/Item/doors.h"
#include "tools/picture/shots.h"

namespace bag {

static void open(PlayedGame& game, ENUM_TYPE_BOX tab, ItemId wanted = {}) {
    game.enter();
    bag::ShowItemList(tab, server_itemDB->GetGird(wanted));
    game.pass(.4);
}

static void nothing(PlayedGame& game) {
    game.server.lord("liubei1").items.clear();
    open(game, ENUM_TYPE_BOX_XH);
}

static const Shots shots{
    {"bag", [](PlayedGame& game) { open(game, ENUM_TYPE_BOX_XH, ItemId(214)); }},
    {"bag-use", [](PlayedGame& game) { playTo("bag", game), game.tap("btn_use"); }},
    {"bag-key", [](PlayedGame& game) { open(game, ENUM_TYPE_BOX_XH, ItemId(215)); }},
    {"bag-sell", [](PlayedGame& game) { playTo("bag-key", game), game.tap("btn_sell"); }},
    {"bag-fragments", [](PlayedGame& game) { open(game, ENUM_TYPE_BOX_SP); }},
    {"bag-souls", [](PlayedGame& game) { open(game, ENUM_TYPE_BOX_JH); }},
    {"bag-equipment", [](PlayedGame& game) { open(game, ENUM_TYPE_BOX_EQUIP); }},
    {"bag-empty", nothing},
};

} // namespace bag
