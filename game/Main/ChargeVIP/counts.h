// Checks whether a function is unlocked, and sells further uses of functions with a daily limit. If the
// lord's VIP level is too low, he is offered the top-up.
//
//     if (!vip::checkUnlocked(life, eVipFunction_7)) return;
//     vip::offerCount(life, {.function = eVipFunction_14, .purchasesLeft = lord.VipPata}, bought);
#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "game/Base/ids.h"
#include "game/Base/kinds.h"
#include "game/Base/life.h"
#include "game/Main/ChargeVIP/doors.h"

namespace vip {

/// A function that opens the top-up screen. A screen that has to close first passes a function that closes it
/// and then opens the top-up.
using TopUp = std::function<void()>;
inline TopUp topUp(From from) {
    return [from] { GoToVIPLayer(from); };
}

/// Whether a function is unlocked; if not, tells the lord which level or VIP level unlocks it, and offers the
/// top-up.
bool checkUnlocked(Life& life, enumVIPFunction function, TopUp openTopUp = topUp(From::Main));

/// An offer to buy more uses of a function, for example attempts at a dungeon.
struct CountOffer {
    enumVIPFunction function;
    Count purchasesLeft = 0; ///< today
    std::optional<SceneId> scene = {};
    std::optional<PointIndex> point = {};

    bool gated = false;   ///< whether to call checkUnlocked() first
    TipId question{1629}; ///< the question to the lord; its arguments: price, currency, purchases left
    /// The message if the lord has too little gold. If empty, the top-up opens instead. Must be a string
    /// literal.
    std::string_view tooPoor = "元宝不足";
    TopUp openTopUp = topUp(From::Tip);
};
/// Asks the lord and then buys, or tells him why he cannot. `bought` is called on success.
void offerCount(Life& life, CountOffer offer, std::function<void()> bought);

/// Buys without asking, for screens that ask the lord themselves.
void BuyCountFunction(Life& life, enumVIPFunction function, std::optional<SceneId> scene,
                      std::optional<PointIndex> point, std::function<void()> bought);

} // namespace vip
