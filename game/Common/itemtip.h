// A bubble that describes a thing while the player holds a finger on its icon.
//
//     explain(widget<Sprite>("img_item"), ItemId(208));
#pragma once

#include <variant>

#include "engine/node.h"
#include "game/Base/ids.h"
#include "game/Base/modes.h"

using Subject = std::variant<ItemId, CoinId, MonsterId>;

/// Shows the bubble at this corner of the icon while the icon is touched.
void explain(engine::Node& icon, Subject subject, TipPosType corner = TipPosType::RightTop);

/// Shows the bubble at once. It stays until DeleteItemTipLayer(), or until the icon disappears.
void CreateItemTipLayer(engine::Node& icon, Subject subject, TipPosType corner = TipPosType::RightTop);
void DeleteItemTipLayer();
