// A line of text, rendered for the device's pixels. Only files in engine/ include this header.
#pragma once

#include <memory>

#include "engine/renderer.h"

namespace engine {

struct RenderedLine {
    std::shared_ptr<const TextureRegion> region; ///< null if the line contains only spaces
    Size pixels;
    Vec offset; ///< from the start of the baseline to the lower left corner, in pixels
};

} // namespace engine
