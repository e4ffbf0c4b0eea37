// Simple shapes: rectangles, lines, polygons.
#pragma once

#include <memory>
#include <vector>

#include "engine/node.h"

namespace engine {

class Shape : public Node {
public:
    Colour fill{0, 0, 0, 0};
    Colour outline{0, 0, 0, 0};
    float outlineWidth = 1;
    std::vector<Vec> corners; ///< if empty, the shape has the corners of the node's area
    bool closed = true;       ///< whether the outline returns to the first corner

    void draw(Canvas& canvas) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<Shape>(*this); }
};

/// A rectangle of one colour, positioned by its lower left corner.
std::unique_ptr<Shape> colourLayer(Size size, Colour colour);
std::unique_ptr<Shape> line(Vec from, Vec to, Colour colour, float width = 1);
std::unique_ptr<Shape> polygon(std::vector<Vec> corners, Colour fill, Colour outline, float width = 1);

} // namespace engine
