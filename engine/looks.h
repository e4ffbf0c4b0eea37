// Recolours pixels, for looks such as grey or frozen.
#pragma once

#include "engine/picture.h"
#include "engine/renderer.h"

namespace engine {

void recolour(Pixels& pixels, Look look);

/// Multiplies all channels of a pixel, alpha included, by `part` (0 to 1).
inline void fade(Colour& colour, float part) {
    auto less = [part](int value) { return std::uint8_t(float(value) * part + .5f); };
    colour = {less(colour.red), less(colour.green), less(colour.blue), less(colour.alpha)};
}

} // namespace engine
