// What VIP levels open, and the further attempts of a day that they let the lord buy. Every refusal here
// offers the way to the top-up.
//
//     if (!vip::openOrOffered(life, eVipFunction_7)) return;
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

/// The way to the top-up. A screen that has to close before it gives a function of its own.
using TopUp = std::function<void()>;
inline TopUp topUp(From from) {
    return [from] { GoToVIPLayer(from); };
}

/// Whether a function is open to the lord; if not, he is told which level or VIP level opens it.
bool openOrOffered(Life& life, enumVIPFunction function, TopUp leave = topUp(From::Main));

/// Attempts that are for sale, and what differs from screen to screen.
struct CountOffer {
    enumVIPFunction function;
    Count purchasesLeft = 0; ///< today
    std::optional<SceneId> scene = {};
    std::optional<PointIndex> point = {};

    bool gated = false;                    ///< openOrOffered comes first
    TipId question{1629};                  ///< takes the price, its currency and the purchases left
    std::string_view tooPoor = "元宝不足"; ///< a literal; with "" the top-up opens instead
    TopUp leave = topUp(From::Tip);
};
/// Asks the lord and buys, or tells him why he cannot. Calls back when it is bought.
void offerCount(Life& life, CountOffer offer, std::function<void()> bought);

/// The purchase alone, for a screen that has asked in a way of its own.
void BuyCountFunction(Life& life, enumVIPFunction function, std::optional<SceneId> scene,
                      std::optional<PointIndex> point, std::function<void()> bought);

} // namespace vip
