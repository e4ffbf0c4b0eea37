// What nodes draw on. A node draws in its own coordinates, the ones in which its children are placed; the
// position, rotation, opacity and tint of the node and all its ancestors are already applied. Pictures on the
// same texture that are drawn in succession take a single call to the graphics driver.
#pragma once

#include <memory>
#include <span>
#include <utility>

#include "engine/geometry.h"
#include "engine/picture.h"
#include "engine/trail.h"

namespace engine {

class Renderer;
struct TextureRegion;

class Canvas {
public:
    explicit Canvas(Renderer& renderer);
    ~Canvas();

    /// Draws a whole picture into an area. The edges of a nine-slice keep their size, or shrink if they do
    /// not fit.
    void picture(const Picture& picture, const Rect& area, Colour colour = white);
    void picture(const Picture& picture, const Rect& area, const Insets& slice, Colour colour = white);
    /// Draws a part of a picture with a transform of its own, such as a figure's arm or a digit of a number
    /// font. `part` is in units from the picture's upper left corner, y downwards. The part's lower left
    /// corner is at (0, 0) before `place` is applied.
    void part(const Picture& picture, const Rect& part, const Transform& place, Colour colour = white);

    /// Draws an image that was rendered for a certain density (pixels per unit), such as a line of text. It
    /// is aligned to device pixels and stays sharp, unless it is rotated or scaled. `corner` is its lower
    /// left corner.
    void pixels(const TextureRegion& region, Size pixels, float density, Vec corner, Colour colour = white);

    void fill(const Rect& area, Colour colour);
    /// Draws a filled polygon. The corners must be in order around it. Concave polygons are fine, crossing
    /// edges are not.
    void polygon(std::span<const Vec> corners, Colour colour);
    void line(std::span<const Vec> points, float width, Colour colour, bool closed = false);

    /// Applies a setting to everything that is drawn while the scope exists. Scopes must end in the reverse
    /// order of their creation.
    class [[nodiscard]] Scope {
    public:
        Scope(Scope&& other) : canvas(std::exchange(other.canvas, nullptr)), kind(other.kind) {}
        ~Scope() {
            if (canvas) canvas->end(kind);
        }

    private:
        friend class Canvas;
        enum Kind { Place, Clip, Group };
        Scope(Canvas* canvas, Kind kind) : canvas(canvas), kind(kind) {}
        Canvas* canvas;
        Kind kind;
    };
    /// Applies a transform, a tint and an opacity (0 to 255).
    Scope place(const Transform& transform, Colour tint = white, float opacity = 255);
    /// Draws only inside an area; if it is rotated, inside its bounding box.
    Scope clip(const Rect& area);
    /// Fades overlapping parts as one picture, so that a half-faded figure's limbs do not show through each
    /// other. While the opacity is below 255, this needs a texture as large as the visible part of `area`.
    Scope group(const Rect& area);

    /// Whether an area is completely off screen or clipped away.
    bool hidden(const Rect& area) const;
    /// Converts the current coordinates to device pixels, y downwards.
    const Transform& transform() const;
    /// Whether the current opacity is below 255.
    bool fading() const;
    /// Device pixels per unit at the current scale.
    float density() const;

    /// Prefetches the memory that drawing reads, which makes drawing faster (see trail.h). Nodes call
    /// trail.pass() with the data that they are about to read.
    Trail trail;

    /// The stage calls these at the beginning and end of a frame.
    void begin(const Transform& toPixels);
    void finish();

private:
    void end(Scope::Kind kind);

    struct Inside;
    std::unique_ptr<Inside> inside;
};

} // namespace engine
