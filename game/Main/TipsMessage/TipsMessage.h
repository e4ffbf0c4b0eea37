// Help bubbles beside a tapped widget. The next tap anywhere closes them. The upper left corner of a bubble
// is at `point`, unless it would leave the screen there.
//
// CreateTipsMessage(1, 0, 2, point) shows the text about gold: the row of `tips` whose `TipsType`,
// `TipsTypePara` and `TipsPos` are 1, 0 and 2.
#pragma once

#include <string_view>

#include "engine/geometry.h"

void CreateTipsMessage(int kind, int part, int position, engine::Vec point);
/// Shows a help bubble with the caller's own markup, wrapped at `width`.
void CreateByStr(std::string_view markup, float width, engine::Vec point);
