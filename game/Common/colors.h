// The colours of captions and states, and those that layouts know by name, as content/layouts/kit.txt has
// them. On wood, strips and pictures: kit::light (a caption's), gold, red, green, blue, purple, orange,
// greyText. On parchment: kit::dark, umber, wine, pine.
#pragma once

#include "engine/geometry.h"
#include "kit_colours.h"

// A caption and its outline.
inline constexpr engine::Colour COLOR_White{255, 255, 255}, COLOR_Black{0, 0, 0};
// States.
inline constexpr engine::Colour COLOR_Green{0, 230, 36}, COLOR_Gray{110, 110, 110}, COLOR_Red{255, 0, 0},
    COLOR_Blue{0, 174, 255};
