// The screen is redrawn whenever its shop changes in the cache. The server pushes the changed goods before it
// replies to a purchase, so the callbacks of requests do not redraw them.
#include "game/Main/Mall/ShopLayer.h"

#include <algorithm>
#include <optional>

#include <fmt/format.h>

#include "engine/shape.h"
#include "game/Base/services.h"
#include "game/Base/times.h"
#include "game/Common/colors.h"
#include "game/Common/cornermark.h"
#include "game/Common/dialogs.h"
#include "game/Common/figures.h"
#include "game/Common/finger.h"
#include "game/Common/icons.h"
#include "game/Main/CoinBar/CoinInfoBar.h"
#include "game/Main/MainBtnLayer.h"
#include "game/Main/Mall/ShopLogic.h"
#include "game/Network/packet/shop.h"
#include "game/Rules/bags.h"
#include "game/Rules/costs.h"
#include "game/Rules/things.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace shop {

namespace {

constexpr TipId refreshQuestion{403}, noRefreshLeft{1223};
constexpr ItemId anyItem{201};      ///< the item whose icon is shown for goods without an icon
constexpr std::int64_t welcome = 9; ///< the shopkeeper's words of welcome: a row of `txt`
constexpr int keeperTag = 10, hideTag = 1;
constexpr double talkSeconds = 1;
constexpr Count longestStay = 1000 * anHour;
constexpr float leastBubble = 308, bubbleMargins = 40, nameRoom = 150, nameBesideRibbon = 106,
                conditionRoom = 150, titleRoom = 160, purseRoom = 136;

/// The currency bar of each type of shop, and whether the screen has the button ring.
struct Kind {
    ShopType type;
    std::optional<EnumLayerType> coinBar;
    bool ring;
};
constexpr Kind kinds[] = {
    {ShopType::Mall, EnumLayerType_Shop, true},
    {ShopType::Contest, EnumLayerType_ShopBiWu, false},
    {ShopType::Legion, std::nullopt, false},
    {ShopType::Secret, EnumLayerType_Shop, true}};

TableRow rowOf(const ShopRecord& shop) { return table("shop").getDataById(shop.head.ShopID); }

std::int64_t randomLine(const std::vector<std::int64_t>& lines) {
    return nthOrEmpty(lines, clientDice().roll(1, std::ssize(lines)));
}

void drawPrice(View cell, const Offer& offer, Count bought) {
    cell.setPicture("Image_MoneyIcon", smallIcon(offer.ConsumptionType));
    cell.setNumber("Label_CostNum", GetItemCurPrice(offer, bought));
    if (offer.Discount == Offer::noDiscount) return;

    cell.setShown("Label_count", true);
    cell.setNumber("Label_count", discountedPrice(offer, bought));
    Node& old = cell.widget("Label_CostNum");
    old.position.x = cell.widget("place_old_price").position.x;
    float middle = old.size.height / 2;
    old.add(line({-3, middle}, {old.size.width + 3, middle}, COLOR_Red, 2));
}

} // namespace

ShopLayer::ShopLayer(ItemId wanted) : Screen("ShopLayer") {
    onTap("Button_Return", [this] { remove(); });
    onTap("Button_Refresh", [this] { offerRefresh(); });
    onTap("Image_8", [this] { greet(); }, false);
    life.keep(server_shopDB.changed.listen([this](Change) { updateFromCache(); }));
    life.keep(server_mainDB.changed.listen([this](Change) { showPurse(); }));

    setUpForType();
    showGoods();
    showTime();
    showPurse();
    talk(welcome);
    if (wanted) pointAt(*this, pathOf(wanted));
}

// Drawing.

void ShopLayer::setUpForType() {
    setShown("Image_Refresh", shop.head.RefreshNumber > 0);
    setShown("Image_NoRefresh", shop.head.RefreshNumber < 1);
    for (const Kind& kind : kinds) {
        if (kind.type != shop.head.nShopType) continue;
        keeper = &widget("place_keeper")
                      .replaceChild(std::make_unique<Figure>(GetAnimationAction(kind.type)), keeperTag);
        keeper->play("Animation1");
        if (kind.coinBar) AddCoinBar(*this, *kind.coinBar);
        setShown("Image_Purse", !kind.coinBar);
        if (kind.ring) createMainBtnLayer(*this);
    }
}

void ShopLayer::updateFromCache() {
    if (server_shopDB->head.nShopType != shop.head.nShopType) return;
    // When the server pushes changed goods, `nTime` still has its old value. Restarting the countdown from it
    // would give the lord more time.
    bool countdownGoesOn = closing.running() && server_shopDB->head.nTime == shop.head.nTime;
    shop = *server_shopDB;
    showGoods();
    if (!countdownGoesOn) showTime();
}

void ShopLayer::showGoods() {
    setText("Image_ShopName", rowOf(shop).text("ShopName"), titleRoom);
    cells.fill(shop.goods, [this](View cell, const Goods& goods) { drawGoods(cell, goods); });
}

void ShopLayer::drawGoods(View cell, const Goods& goods) {
    Offer offer = GetItemData(shop.head.ShopID, goods.Grid);
    ThingInfo item = infoOf(goods.ItemID);
    Count left = unitsLeft(offer, goods.nReserves);
    bool barred = !goods.is_buy && offer.Conditions > 0;

    cell.setIcon("Image_Item", item.picture.empty() ? anyItem : goods.ItemID);
    cell.setText("Label_ItemName", item.name, offer.TagImg > 0 ? nameBesideRibbon : nameRoom);
    cell.setNumber("LabelNum", left);
    drawPrice(cell, offer, goods.nReserves);
    showCornerMark(cell, offer.TagImg);

    cell.setGrey(left == 0 || barred);
    cell.setGrey("Image_Soldout", false);
    cell.setShown("Image_Soldout", left == 0);
    cell.setShown("Image_Condition", barred);
    if (barred) cell.setMarkup("Label_Condition", offer.ConditionsText, conditionRoom);

    setSubject(cell.node(), goods.ItemID);
    cell.onTap([this, goods] { choose(goods); });
}

void ShopLayer::showTime() {
    auto write = [this](Count seconds) { setText("Label_RefreshTime", GetTimeString(seconds)); };
    if (shop.head.nShopType != ShopType::Secret)
        return write(GetShopRefreshTime(shop.head.ShopID, secondsOfDay(Stage::current().clock.date())));

    setText("Label_10", "距该商店关闭还有:");
    // Counts one second more than it shows, so that 00:00:00 is shown for a second too.
    closing.start(
        std::min(shop.head.nTime, longestStay) + 1, [write](Count left) { write(left - 1); },
        [this] { remove(); });
}

void ShopLayer::showPurse() {
    setPicture("Image_PurseIcon", smallIcon(coins::contribution));
    setText("Label_Purse", withCommas(GetCoinNum(coins::contribution)), purseRoom);
}

// Buying. The server checks whether the lord can pay.

void ShopLayer::choose(const Goods& goods) {
    DeleteGuide();
    if (!goods.is_buy) return;
    Offer offer = GetItemData(shop.head.ShopID, goods.Grid);
    Count left = unitsLeft(offer, goods.nReserves);
    if (left == 0) return talk(randomLine(rowOf(shop).numbers("SoldOut_IDGroup")));
    if (!checkRoom({Bag::Items})) return;

    auto price = [offer, goods](Count count) {
        TradeData quote = GetTradeData(offer, goods.nReserves, count, *server_mainDB);
        return Batch::Price{quote.TotalPrice, quote.CoinType};
    };
    Batch batch{.kind = Batch::Buy,
                .item = goods.ItemID,
                .owned = server_itemDB->GetItemNumberByTempId(goods.ItemID),
                .most = left,
                .price = price};
    // While the dialog is open, the legion's shop may rise to its next level and sell other goods. The
    // request then names the old shop, and is refused.
    createPiLiangLayer(
        life, batch, [this, from = shop.head.ShopID, goods](Count count) { buy(from, goods, count); });
}

void ShopLayer::buy(ShopId from, const Goods& goods, Count count) {
    Packet_BuyItem.ask(life, {shop.head.nShopType, from, goods.Grid, count}, [goods, count] {
        createTimeLayer(fmt::format("恭喜您获得{}个{}", count, infoOf(goods.ItemID).name));
    });
}

void ShopLayer::offerRefresh() {
    Count left = shop.head.RefreshNumber;
    if (left < 1) return ShowCommonTips(noRefreshLeft);
    ShopId id = shop.head.ShopID;
    auto costs =
        GetConsumeTab(GetRefreshShopConsumeId(id), std::max<Count>(0, GetShopRefreshTimes(id) - left));
    ConsumeSlot cost = costs.empty() ? ConsumeSlot{} : costs.back();
    std::string_view currency = infoOf(cost.coin()).name;
    confirm(life, refreshQuestion, {cost.ItemNeedNum, currency, left}, [this, asked = shop.goods] {
        // If new goods have arrived meanwhile, the lord would pay for nothing. `is_buy` is not compared: a
        // new VIP level changes it, but brings no new goods.
        auto stock = [](const Goods& one) { return std::pair(one.ItemID, one.nReserves); };
        if (std::ranges::equal(shop.goods, asked, {}, stock, stock)) refresh();
    });
}

void ShopLayer::refresh() {
    Packet_RefreshShop.ask(life, {shop.head.nShopType}, [this](Count left) {
        shop.head.RefreshNumber = left;
        cells.scrollTo(0);
    });
}

// The shopkeeper.

void ShopLayer::greet() {
    talk(randomLine(rowOf(shop).numbers("Talk_IDGroup")));
    if (keeper) playThenLoop(*keeper, "Animation2", "Animation1");
}

void ShopLayer::talk(std::int64_t line) {
    setText("Label_Talk", table("txt").getDataById(line).text("Txt"));
    Node& bubble = widget("Image_Talk");
    bubble.size.width = std::max(leastBubble, widget("Label_Talk").size.width + bubbleMargins);
    bubble.visible = true;
    bubble.stop(hideTag);
    bubble.run(sequence(wait(talkSeconds), show(false)), hideTag);
}

} // namespace shop
