// The window and the graphics driver behind it.
#include "engine/renderer.h"

namespace engine {

Renderer::Renderer(const std::string&, Size pixels, bool) : extent(pixels) {}
Renderer::~Renderer() = default;

} // namespace engine
