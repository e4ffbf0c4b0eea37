// Colours of captions and states. The namespace `kit` has the colours that layouts use by name, from
// content/layouts/kit.txt. Of these, use light (captions), gold, red, green, blue, purple, orange and
// greyText for texts on wood, strips and pictures, and dark, umber, wine and pine for texts on parchment.
#pragma once

#include "engine/geometry.h"
#include "kit_colours.h"

// Colours of captions and their outlines.
inline constexpr engine::Colour COLOR_White{255, 255, 255}, COLOR_Black{0, 0, 0};
// Colours with a meaning: a gain is green, and a red line crosses out an old price.
inline constexpr engine::Colour COLOR_Green{0, 230, 36}, COLOR_Gray{110, 110, 110}, COLOR_Red{255, 0, 0},
    COLOR_Blue{0, 174, 255};
