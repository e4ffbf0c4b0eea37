// The bubble that tells about a thing while the player holds a finger on its icon.
//
//     explain(widget<Sprite>("img_item"), ItemId(208));
#pragma once

#include <variant>

#include "engine/node.h"
#include "game/Base/ids.h"
#include "game/Base/modes.h"

using Subject = std::variant<ItemId, CoinId, MonsterId>;

/// Tells about a thing at a corner of a node for as long as it is touched.
void explain(engine::Node& icon, Subject subject, TipPosType corner = TipPosType::RightTop);

/// The same at once, until DeleteItemTipLayer.
void CreateItemTipLayer(engine::Node& icon, Subject subject, TipPosType corner = TipPosType::RightTop);
void DeleteItemTipLayer();
