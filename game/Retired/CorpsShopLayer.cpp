// The legion's earlier shop, from before all shops shared one screen. The screen itself checks whether the
// lord has enough silver or gold, and it does not mark discounts. Prices, stock and requests are the current
// ones, because the old shop's messages no longer exist.
#include <fmt/format.h>

#include "game/Base/services.h"
#include "game/Base/times.h"
#include "game/Common/StackScene.h"
#include "game/Common/cells.h"
#include "game/Common/dialogs.h"
#include "game/Common/icons.h"
#include "game/Main/Mall/ShopLogic.h"
#include "game/Network/packet/shop.h"
#include "game/Retired/screens.h"
#include "game/Retired/unused/shop.h"
#include "game/Rules/bags.h"
#include "game/Rules/costs.h"
#include "game/serverDB/DataTable.h"

using namespace engine;
using namespace shop;

namespace retired {

namespace {

constexpr TipId refreshQuestion{403};
constexpr int firstLine = 9, soldOutLine = 13, lastLine = 14; ///< what the shopkeeper says: rows of `txt`

/// Checks only silver and gold. For other currencies the server decides.
bool canPay(const TradeData& quote) {
    auto coin = CoinType(quote.CoinType.value);
    return quote.Enough || (coin != CoinType::Sliver && coin != CoinType::Gold);
}

class CorpsShopLayer : public Screen {
public:
    CorpsShopLayer() : Screen("Image/ShopLayer.json") {
        onTap("Button_Return", [this] { remove(); });
        onTap("Button_Refresh", [this] { offerRefresh(); });
        onTap("Image_8", [this] { talk(clientDice().roll(firstLine, lastLine)); }, false);
        widget("place_keeper").add<Figure>(GetAnimationAction(ShopType::Legion)).play("Animation1");
        setText("Image_ShopName", table("shop").getDataById(head.ShopID).text("ShopName"));
        showGoods();
        talk(firstLine);
    }

private:
    void showGoods() {
        Count now = secondsOfDay(Stage::current().clock.date());
        setText("Label_RefreshTime", GetTimeString(GetShopRefreshTime(head.ShopID, now)));
        cells.fill(server_shopDB->goods, [this](View cell, const Goods& goods) {
            Offer offer = GetItemData(head.ShopID, goods.Grid);
            Count stock = unitsLeft(offer, goods.nReserves);
            cell.node().tag = int(goods.Grid.value);
            cell.setIcon("Image_Item", goods.ItemID);
            cell.setText("Label_ItemName", infoOf(goods.ItemID).name, 190);
            cell.setPicture("Image_MoneyIcon", smallIcon(offer.ConsumptionType));
            cell.setNumber("Label_CostNum", discountedPrice(offer, goods.nReserves));
            cell.setNumber("LabelNum", stock);
            cell.setShown("Image_mark", false);
            cell.setGrey(stock == 0);
            cell.setShown("Image_Soldout", stock == 0);
            cell.onTap([this, goods, offer, stock] {
                stock ? choose(goods, offer, stock) : talk(soldOutLine);
            });
        });
    }

    void choose(const Goods& goods, const Offer& offer, Count stock) {
        if (!checkRoom({Bag::Items})) return;
        auto quote = [=](Count count) { return GetTradeData(offer, goods.nReserves, count, *server_mainDB); };
        auto price = [=](Count count) {
            return Batch::Price{quote(count).TotalPrice, offer.ConsumptionType};
        };
        Count owned = server_itemDB->GetItemNumberByTempId(goods.ItemID);
        createPiLiangLayer(
            life, {Batch::Buy, goods.ItemID, owned, stock, price}, [this, goods, quote](Count count) {
                if (goods.is_buy) buy(goods, count, quote(count));
            });
    }

    void buy(const Goods& goods, Count count, const TradeData& quote) {
        if (!canPay(quote)) return createTimeLayer(GetTradeTipInfo(CoinType(quote.CoinType.value)));
        Packet_BuyItem.ask(life, {head.nShopType, head.ShopID, goods.Grid, count}, [this, goods, count] {
            createTimeLayer(fmt::format("恭喜您获得{}个{}", count, infoOf(goods.ItemID).name));
            showGoods();
        });
    }

    void offerRefresh() {
        if (head.RefreshNumber < 1) return createTimeLayer("今日刷新次数已用完！");
        Count used = std::max<Count>(0, GetShopRefreshTimes(head.ShopID) - head.RefreshNumber);
        auto costs = GetExpendData(GetRefreshShopConsumeId(head.ShopID), used);
        if (costs.empty() || !costs.back().Enough()) return;
        confirm(
            life, refreshQuestion, {costs.back().ItemNeedNum, costs.back().Name, head.RefreshNumber}, [this] {
                Packet_RefreshShop.ask(life, {head.nShopType}, [this](Count left) {
                    head.RefreshNumber = left;
                    showGoods();
                });
            });
    }

    void talk(std::int64_t line) {
        constexpr float narrowest = 308, margins = 60;
        setText("Label_Talk", table("txt").getDataById(line).text("Txt"));
        Node& bubble = widget("Image_Talk");
        float width = widget("Label_Talk").size.width;
        bubble.size.width = width > narrowest ? width + margins : narrowest;
        bubble.stopActions();
        bubble.run(sequence(show(), wait(1), show(false)));
    }

    ShopHead head = server_shopDB->head;
    CellList cells{widget<ListView>("ListView_Items"),
                   "Image/ItemShopListLayer.json",
                   {"Image_ShopItem_1", "Image_ShopItem_2"}};
};

} // namespace

void CreateShopLayer() { PushUILayer<CorpsShopLayer>(layerCorpsShop_Tag); }

} // namespace retired
