// How pixels change for a look.
#pragma once

#include "engine/picture.h"
#include "engine/renderer.h"

namespace engine {

void recolour(Pixels& pixels, Look look);

/// Takes a pixel back to a part of itself, 0 to 1.
inline void fade(Colour& colour, float part) {
    auto less = [part](int value) { return std::uint8_t(float(value) * part + .5f); };
    colour = {less(colour.red), less(colour.green), less(colour.blue), less(colour.alpha)};
}

} // namespace engine
