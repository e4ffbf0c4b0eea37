// A tap on the icon of an item or a currency opens the guide to its sources.
//
//     RegisteGuide(widget("Image_Cost"), ItemId(219));
#pragma once

#include <variant>

#include "engine/signal.h"
#include "game/Common/widgets.h"

using Source = std::variant<ItemId, CoinId>;

/// Published when the player taps an icon that was passed to RegisteGuide(); client.cpp then shows where to
/// get the item or currency.
inline engine::Signal<const Source&> sourcesWanted;

inline void RegisteGuide(engine::Node& icon, Source thing) {
    icon.touchArea = {icon.size.width + 10, icon.size.height + 10};
    onTap(icon, [thing] { sourcesWanted.publish(thing); });
}
