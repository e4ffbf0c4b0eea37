// The screen for all shops. It shows the shop in `server_shopDB`, which has to be requested first.
#pragma once

#include "engine/figure.h"
#include "game/Common/cells.h"
#include "game/Common/countdown.h"
#include "game/Common/screen.h"
#include "game/serverDB/shop.h"

namespace shop {

class ShopLayer : public Screen {
public:
    /// The guide finger points at `wanted`, if the shop has it.
    explicit ShopLayer(ItemId wanted = {});

private:
    void setUpForType();
    void updateFromCache();
    void showGoods();
    void showTime();
    void showPurse();
    void drawGoods(View cell, const Goods& goods);

    void choose(const Goods& goods);
    void buy(ShopId from, const Goods& goods, Count count);
    void offerRefresh();
    void refresh();

    void greet();
    void talk(std::int64_t line);

    /// A copy: while this screen is covered, the cache may be filled with another shop.
    ShopRecord shop = *server_shopDB;
    CellList cells{widget<engine::ListView>("ListView_Items"),
                   "ItemShopListLayer",
                   {"Image_ShopItem_1", "Image_ShopItem_2"}};
    Countdown closing; ///< runs only in the secret shop, until it closes
    engine::Figure* keeper = nullptr;
};

} // namespace shop
