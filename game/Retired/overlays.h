// Small things that lay over other screens once: bars, tips, a ribbon, an item's card.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/Common/screen.h"

namespace retired {

/// Black bars over an animation, with a button to skip it. Whoever shows it removes it.
class AniSkipLayer : public Screen {
public:
    explicit AniSkipLayer(std::function<void()> skipped = {});
};

/// The bar of currencies that has to be told what to show, and when.
class CoinInfoBar : public Screen {
public:
    static CoinInfoBar& AddCoinBar(engine::Node& parent);
    CoinInfoBar();

    /// Up to four, on the last slots.
    void UpdateCoinBar(const std::vector<CoinId>& coins, bool showPower);
    void UpdateFightNum(Count power);
    void ShowHideBar(bool shown);
};
/// "" for no coin.
std::string_view GetCoinPathByID(CoinId coin);

/// Only "确定" calls back. Another one takes its place.
void createOk_Cancel_TipLayer(Life& opener, const std::string& text, std::function<void()> agreed);
/// Two rows that stay for so long, and fade.
void showErrorTip(std::string_view text, double seconds);
/// A text with the movement of a centre notice, on the running scene and outside the queue of those.
void ShowNoticeTipLayer(const std::string& text, float size, engine::Colour colour, engine::Vec place);

void createItemInfo(Life& opener, ItemId item, Count held);

/// Hangs a ribbon with the VIP level from which a function is open; nullptr for one without a row.
engine::Node* TipVIPLayer(int function, engine::Node& parent);

} // namespace retired
