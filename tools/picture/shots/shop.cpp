// A shop of each kind. The city's shop is also shown with its dialogs and with sold-out goods.
#include "game/Main/Mall/doors.h"
#include "tools/picture/shots.h"

namespace shop {

static void visit(PlayedGame& game, ShopType type, ItemId wanted = {}) {
    game.enter();
    shop::ShowShopLayers(type, wanted);
    game.pass(.4);
}

static void buy(PlayedGame& game) {
    visit(game, ShopType::Mall);
    game.tap("ListView_Items/3/Image_ShopItem_2");
    game.tap("Button_add_ten");
}

static void nothingLeft(PlayedGame& game) {
    game.server.lord("liubei1").main.vip = 1;
    buy(game);
    game.tap("Button_OK");
    game.pass(2);
    game.scrollTo("ListView_Items/5");
}

static const Shots shots{
    {"shop", [](PlayedGame& game) { visit(game, ShopType::Mall); }},
    {"shop-buy", buy},
    {"shop-sold-out", nothingLeft},
    {"shop-refresh", [](PlayedGame& game) { playTo("shop", game), game.tap("Button_Refresh"); }},
    {"shop-contest", [](PlayedGame& game) { visit(game, ShopType::Contest, ItemId(219)); }},
    {"shop-legion", [](PlayedGame& game) { visit(game, ShopType::Legion); }},
    {"shop-secret", [](PlayedGame& game) { visit(game, ShopType::Secret); }},
};

} // namespace shop
