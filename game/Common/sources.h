// Where a thing comes from: a tap on the icon of what is needed opens the guide to its sources.
//
//     RegisteGuide(widget("Image_Cost"), ItemId(219));
#pragma once

#include <variant>

#include "engine/signal.h"
#include "game/Common/widgets.h"

using Source = std::variant<ItemId, CoinId>;

/// The player wants to know. Whoever shows the guide listens.
inline engine::Signal<const Source&> sourcesWanted;

inline void RegisteGuide(engine::Node& icon, Source thing) {
    icon.touchArea = {icon.size.width + 10, icon.size.height + 10};
    onTap(icon, [thing] { sourcesWanted.publish(thing); });
}
