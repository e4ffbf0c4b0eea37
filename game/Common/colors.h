// The colours of captions and states.
#pragma once

#include "engine/geometry.h"

inline constexpr engine::Colour COLOR_White{255, 255, 255},
    COLOR_Black{0, 0, 0}; ///< a caption and its outline
inline constexpr engine::Colour COLOR_Green{0, 230, 36}, COLOR_Gray{110, 110, 110}, COLOR_Red{255, 0, 0},
    COLOR_Blue{0, 174, 255}; ///< states
