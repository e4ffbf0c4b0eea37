// What nodes draw on. A node draws in its own coordinates (those in which its children stand); place, turn,
// opacity and tint of all that it hangs on are already in force. Nothing here costs a call to the graphics
// driver of its own: neighbours on one texture go out together.
#pragma once

#include <memory>
#include <span>
#include <utility>

#include "engine/geometry.h"
#include "engine/picture.h"
#include "engine/trail.h"

namespace engine {

class Renderer;
struct Spot;

class Canvas {
public:
    explicit Canvas(Renderer& renderer);
    ~Canvas();

    /// A whole picture in an area; a nine-slice keeps its edges, unless they do not fit: then they shrink.
    void picture(const Picture& picture, const Rect& area, Colour colour = white);
    void picture(const Picture& picture, const Rect& area, const Insets& slice, Colour colour = white);
    /// A part of a picture under a transform of its own, such as an arm of a figure or one sign of a number
    /// font. `part` is in units from the picture's upper left corner, y downwards, as it was painted; it
    /// lands with its lower left corner on (0, 0).
    void part(const Picture& picture, const Rect& part, const Transform& place, Colour colour = white);

    /// Pixels that were made for a density, such as a row of a text: unless they are turned or stretched
    /// they lie on whole device pixels and stay sharp. `corner` is the lower left one.
    void pixels(const Spot& spot, Size pixels, float density, Vec corner, Colour colour = white);

    void fill(const Rect& area, Colour colour);
    /// Corners in order; hollow corners are fine, crossing edges are not.
    void polygon(std::span<const Vec> corners, Colour colour);
    void line(std::span<const Vec> points, float width, Colour colour, bool closed = false);

    /// While one of these lives, what it says holds for all that is drawn. They end in reverse order.
    class [[nodiscard]] Scope {
    public:
        Scope(Scope&& other) : canvas(std::exchange(other.canvas, nullptr)), kind(other.kind) {}
        ~Scope() {
            if (canvas) canvas->end(kind);
        }

    private:
        friend class Canvas;
        enum Kind { Place, Clip, Together };
        Scope(Canvas* canvas, Kind kind) : canvas(canvas), kind(kind) {}
        Canvas* canvas;
        Kind kind;
    };
    /// Moves into other coordinates, with their tint and opacity (0 to 255).
    Scope place(const Transform& transform, Colour tint = white, float opacity = 255);
    /// Draws only inside an area. A turned area clips to the upright one around it.
    Scope clip(const Rect& area);
    /// Draws what overlaps as one, so that a half-faded figure does not show its limbs one through another.
    /// Costs a texture as large as `area`: only while something fades.
    Scope together(const Rect& area);

    /// Nothing of an area would be seen.
    bool hidden(const Rect& area) const;
    /// From the present coordinates to device pixels, y downwards.
    const Transform& transform() const;
    /// Something will show through all that is drawn here.
    bool fading() const;
    /// Device pixels that a unit covers here.
    float density() const;

    /// What a class of nodes reads in order to draw may be told here.
    Trail trail;

    /// Begins and ends a picture. The stage does this.
    void begin(const Transform& toPixels);
    void finish();

private:
    void end(Scope::Kind kind);

    struct Inside;
    std::unique_ptr<Inside> inside;
};

} // namespace engine
