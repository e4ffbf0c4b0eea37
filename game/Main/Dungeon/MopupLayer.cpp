// Each battle takes several rows of the list: a title, its currencies, its items and a divider.
#include "game/Main/Dungeon/MopupLayer.h"

#include <algorithm>

#include <fmt/format.h>

#include "game/Common/icons.h"
#include "game/serverDB/cache.h"

using namespace engine;

namespace campaign {

namespace {

constexpr int coinsInARow = 4, itemsInARow = 6;
constexpr std::size_t mostOfAKind = 60; ///< currencies or items shown per battle; more would stall the game
constexpr double firstPop = .3, popSeconds = .1, afterLastPop = .3, scrollSeconds = .2;
constexpr float itemScale = .68f;

} // namespace

MopupLayer::MopupLayer(Life& opener, std::vector<Gains> battles)
    : Popup(opener, "MopupLayer", "Image_Bg"), battles(std::move(battles)) {
    widget<Button>("Button_Close").onTap = [this] { remove(); };
    showNext();
}

View MopupLayer::append(std::unique_ptr<Node> row) { return View(list.append(std::move(row))); }

void MopupLayer::showNext() {
    if (shown == std::ssize(battles)) {
        append(Layout::load("MopupDone"));
    } else {
        Gains gains = nthOrEmpty(battles, ++shown);
        gains.coins.resize(std::min(gains.coins.size(), mostOfAKind));
        gains.items.resize(std::min(gains.items.size(), mostOfAKind));
        append(Layout::load("MopupTitle")).setText("Image_Title", fmt::format("第{}战", shown));
        showCoins(gains.coins);
        showItems(gains.items);
        append(Layout::load("MopupLine"));
        if (!gains.items.empty()) pause = firstPop + popSeconds * double(gains.items.size()) + afterLastPop;
        run(sequence(wait(pause), call([this] { showNext(); })));
    }
    list.arrange();
    list.scrollTo({0, 100}, scrollSeconds);
}

void MopupLayer::showCoins(const std::vector<CoinAmount>& coins) {
    for (int first = 0; first < std::ssize(coins); first += coinsInARow) {
        View row = append(Layout::load("MopupCoins"));
        for (int place = 1; place <= coinsInARow && first + place <= std::ssize(coins); ++place) {
            auto [coin, amount] = nthOrEmpty(coins, first + place);
            View cell = row.subview(fmt::format("Image_Coin_{}", place)); // {} = 1..4
            cell.node().visible = true;
            if (!smallIcon(coin).empty()) cell.setPicture("Image_Glyph", smallIcon(coin));
            cell.setNumber("Label_Amount", amount);
        }
    }
}

void MopupLayer::showItems(const std::vector<ItemAmount>& items) {
    // A battle that brought no items has an empty row.
    for (int first = 0; first == 0 || first < std::ssize(items); first += itemsInARow) {
        View row = append(Layout::load("MopupItems"));
        for (int place = 1; place <= itemsInARow && first + place <= std::ssize(items); ++place) {
            const ItemAmount& item = nthOrEmpty(items, first + place);
            auto& slot = row.widget<Sprite>(fmt::format("Image_Item_{}", place)); // {} = 1..6
            MakeHeadIcon(slot, item.id);
            View(slot).setText("Label_Count", fmt::format("x{}", item.count));
            slot.run(sequence(wait(firstPop + popSeconds * (first + place)), scaleTo(popSeconds, 1),
                              scaleTo(popSeconds, itemScale)));
        }
    }
}

} // namespace campaign
