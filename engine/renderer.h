// The window and the graphics driver behind it. Only this layer's own sources include it.
#pragma once

#include <string>

#include "engine/geometry.h"

namespace engine {

class Renderer {
public:
    Renderer(const std::string& title, Size pixels, bool hidden);
    ~Renderer();
    Renderer(const Renderer&) = delete;

    Size pixels() const { return extent; }

private:
    Size extent;
};

} // namespace engine
