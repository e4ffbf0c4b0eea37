// Turns what nodes draw into few large calls to the renderer.
#include "engine/canvas.h"

namespace engine {

Canvas::Canvas(Renderer& renderer) : renderer(renderer) {}
void Canvas::picture(const Picture&, const Rect&, Colour) {}
void Canvas::picture(const Picture&, const Rect&, const Insets&, Colour) {}
void Canvas::part(const Picture&, const Rect&, const Transform&, Colour) {}
void Canvas::fill(const Rect&, Colour) {}
void Canvas::polygon(std::span<const Vec>, Colour) {}
void Canvas::line(std::span<const Vec>, float, Colour, bool) {}
Canvas::Scope Canvas::place(const Transform&, Colour, float) { return {this, Scope::Place}; }
Canvas::Scope Canvas::clip(const Rect&) { return {this, Scope::Clip}; }
Canvas::Scope Canvas::together(const Rect&) { return {this, Scope::Together}; }
bool Canvas::hidden(const Rect&) const { return false; }
const Transform& Canvas::transform() const {
    static const Transform none;
    return none;
}
float Canvas::density() const { return 1; }
void Canvas::end(Scope::Kind) {}

} // namespace engine
