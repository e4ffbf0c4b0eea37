// The colours of captions and states.
#pragma once

#include "engine/geometry.h"

inline constexpr engine::Colour COLOR_White{255, 255, 255},
    COLOR_Black{0, 0, 0}; ///< a caption and its outline
inline constexpr engine::Colour COLOR_Green{0, 230, 36}, COLOR_Gray{110, 110, 110}, COLOR_Red{255, 0, 0},
    COLOR_Blue{0, 174, 255}; ///< states

/// The colours for texts that layouts know by these names (content/layouts/kit.txt).
namespace kit {
// On wood, strips and pictures; `light` is that of a caption.
inline constexpr engine::Colour light{0xff, 0xf4, 0xda}, gold{0xff, 0xdf, 0x8e}, red{0xff, 0x9a, 0x78},
    green{0xa9, 0xd9, 0x7a}, blue{0x8f, 0xc8, 0xec}, purple{0xd3, 0xa6, 0xf2}, orange{0xff, 0xb4, 0x5e},
    greyText{0xb9, 0xb0, 0xa0};
// On parchment.
inline constexpr engine::Colour dark{0x31, 0x1f, 0x15}, umber{0x6f, 0x4a, 0x20}, wine{0x8a, 0x25, 0x16},
    pine{0x2f, 0x6b, 0x3a};
} // namespace kit
