// Simple shapes: rectangles, lines, polygons.
#include "engine/shape.h"

#include "engine/canvas.h"

namespace engine {

void Shape::draw(Canvas& canvas) {
    Rect own = area();
    std::vector<Vec> edge = corners;
    if (edge.empty())
        edge = {own.lowerLeft(), {own.right(), own.y}, {own.right(), own.top()}, {own.x, own.top()}};
    if (fill.alpha) canvas.polygon(edge, fill);
    if (outline.alpha) canvas.line(edge, outlineWidth, outline, closed);
}

std::unique_ptr<Shape> colourLayer(Size size, Colour colour) {
    auto layer = std::make_unique<Shape>();
    layer->size = size;
    layer->fill = colour;
    return layer;
}

std::unique_ptr<Shape> line(Vec from, Vec to, Colour colour, float width) {
    auto line = std::make_unique<Shape>();
    line->corners = {from, to};
    line->outline = colour;
    line->outlineWidth = width;
    line->closed = false;
    return line;
}

std::unique_ptr<Shape> polygon(std::vector<Vec> corners, Colour fill, Colour outline, float width) {
    auto shape = std::make_unique<Shape>();
    shape->corners = std::move(corners);
    shape->fill = fill;
    shape->outline = outline;
    shape->outlineWidth = width;
    return shape;
}

} // namespace engine
