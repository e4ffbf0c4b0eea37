// Fonts, and texts laid out in lines. Fonts have logical names: "title" for captions, "text" for prose,
// "number" for digits, a path of the game, or a number font that was painted as a picture. All are used
// alike.
#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/canvas.h"
#include "engine/geometry.h"

namespace engine {

class Content;
class Pictures;
class Renderer;

enum class Align { Left, Middle, Right };

struct TextStyle {
    std::string font = "text";
    float size = 20; ///< height of a line of prose, in units; number fonts have a size of their own: 0
    Colour colour = white;
    Colour outline = black;
    float outlineWidth = 0; ///< 0: none
    bool operator==(const TextStyle&) const = default;
};

/// The lines of a text, wrapped at a width (0: only at line breaks): Chinese between any characters but
/// before closing signs, Latin words as a whole if they fit. `taken` is what the first line has no more room
/// for.
std::vector<std::string_view> lines(std::string_view text, const TextStyle& style, float wrap,
                                    float taken = 0);

/// A text laid out: how large it is, where each character stands, and how to draw it. Coordinates start at
/// the lower left corner of the whole.
class Text {
public:
    Text() = default;
    Text(std::string_view text, const TextStyle& style, float wrap = 0, Align align = Align::Left);

    Size size() const { return extent; }
    int lines() const { return rows; }
    /// Left end of a character at the bottom of its line; one past the last is the text's end.
    Vec caret(std::size_t character) const;
    /// The character before which a caret lands that is put at a point.
    std::size_t at(Vec point) const;

    void draw(Canvas& canvas, Vec corner = {}) const;

private:
    struct Sign {
        char32_t code;
        float x, y;
    };
    TextStyle style;
    std::vector<Sign> signs;
    Size extent;
    int rows = 0;
};

class Fonts {
public:
    Fonts(const Content& content, Pictures& pictures, Renderer& renderer);
    ~Fonts();

    /// One sign as it is drawn. Text uses this; nobody else needs it.
    struct Glyph {
        Picture picture; ///< from a number font or drawn for this size
        Rect part;       ///< in it
        Vec offset;      ///< of its lower left corner from the pen
    };
    struct Metrics {
        float ascent, descent, line; ///< above and below the line that signs stand on; from line to line
    };
    Metrics metrics(const TextStyle& style);
    /// How far the pen moves on, in units.
    float advance(char32_t sign, const TextStyle& style);
    const Glyph& glyph(char32_t sign, const TextStyle& style, float density, bool outline);

    /// Forgets all drawn signs; they are drawn again as they are needed.
    void purge();

private:
    struct Inside;
    std::unique_ptr<Inside> inside;
};

} // namespace engine
