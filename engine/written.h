// A row of signs, drawn for the pixels of the device. Only this layer's own sources include it.
#pragma once

#include <memory>

#include "engine/renderer.h"

namespace engine {

struct Written {
    std::shared_ptr<const Spot> spot; ///< nothing: blanks only
    Size pixels;
    Vec offset; ///< of the lower left corner from where the pen began, in pixels
};

} // namespace engine
