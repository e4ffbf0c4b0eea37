// Earlier overlays: bars, tips, a ribbon, the details of an item.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/Common/screen.h"

namespace retired {

/// Black bars over an animation, with a button to skip it. The caller has to remove the layer.
class AniSkipLayer : public Screen {
public:
    explicit AniSkipLayer(std::function<void()> skipped = {});
};

/// The earlier currency bar. It does not update itself: the caller has to update it.
class CoinInfoBar : public Screen {
public:
    static CoinInfoBar& AddCoinBar(engine::Node& parent);
    CoinInfoBar();

    /// Shows up to four currencies. If there are fewer, the first slots are hidden.
    void UpdateCoinBar(const std::vector<CoinId>& coins, bool showPower);
    void UpdateFightNum(Count power);
    void ShowHideBar(bool shown);
};
/// The path of a currency's icon; "" if `coin` is empty.
std::string_view GetCoinPathByID(CoinId coin);

/// Opens a dialog, which replaces an older one that is still open. It calls `agreed` only if the player taps
/// "确定".
void createOk_Cancel_TipLayer(Life& opener, const std::string& text, std::function<void()> agreed);
/// Shows a text in two rows, which fades after `seconds`.
void showErrorTip(std::string_view text, double seconds);
/// Shows a text with the animation of a centre notice, except for the fade, and without the queue of notices.
void ShowNoticeTipLayer(const std::string& text, float size, engine::Colour colour, engine::Vec place);

void createItemInfo(Life& opener, ItemId item, Count held);

/// Adds a ribbon with the VIP level that unlocks a function. Returns nullptr if the function has no row in
/// `vipfunction`.
engine::Node* TipVIPLayer(int function, engine::Node& parent);

} // namespace retired
