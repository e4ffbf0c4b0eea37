// Fonts and text layout. A font is chosen by name: "title" for captions, "text" for prose, "number" for
// digits. There are also number fonts, such as "number/power", whose characters come from a picture. The path
// of a font works too.
#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry.h"
#include "engine/picture.h"

namespace engine {

class Canvas;
class Content;
class Pictures;
class Renderer;
struct RenderedLine;

enum class Align { Left, Middle, Right };

struct TextStyle {
    std::string font = "text";
    float size = 20; ///< size of a Chinese character in units; number fonts have a fixed size
    Colour colour = white;
    Colour outline = black;
    float outlineWidth = 0; ///< 0: no outline
    float line = 1.2f;      ///< line spacing, as a multiple of the size
    bool operator==(const TextStyle&) const = default;
};

/// Splits a text into lines of at most `wrap` units (0: only at line breaks). Chinese text wraps between any
/// two characters, but never before closing or after opening punctuation; Latin words stay whole if they fit.
/// `taken` is the width that is already used in the first line.
std::vector<std::string_view> lines(std::string_view text, const TextStyle& style, float wrap,
                                    float taken = 0);

/// A text that has been laid out: its size and the position of each character. Coordinates start at its lower
/// left corner.
class Text {
public:
    Text() = default;
    Text(std::string_view text, const TextStyle& style, float wrap = 0, Align align = Align::Left);

    Size size() const { return extent; }
    int lines() const { return int(rows.size()); }
    /// The lower left corner of a character; for the index after the last character, the end of the text.
    Vec caret(std::size_t character) const;
    /// The character index at which a tap on this point puts the caret.
    std::size_t at(Vec point) const;

    void draw(Canvas& canvas, Vec corner = {}) const;

private:
    struct Row {
        std::size_t first, count; ///< range in `signs`
        Vec pen; ///< position of the first character, kept here so that drawing need not read `pens`
        mutable std::shared_ptr<const RenderedLine> written = {};
    };
    // Every frame reads the members from here to `numbers`: keep them together and in this order.
    std::vector<Row> rows;
    Size extent;
    float depth = 0;           ///< height of the baseline above the bottom of a line
    mutable float density = 0; ///< pixels per unit for which the rows were rendered
    Picture numbers;           ///< the font's picture, if it is a number font
    TextStyle style;
    std::u32string signs;
    std::vector<Vec> pens; ///< position of each character on the baseline, and of the text's end
};

class Fonts {
public:
    Fonts(const Content& content, Pictures& pictures, Renderer& renderer);
    ~Fonts();

    /// The distance from the start of a character to that of the next.
    float advance(char32_t sign, const TextStyle& style);
    /// line() is the line height, depth() the part of it that is below the baseline.
    float line(const TextStyle& style);
    float depth(const TextStyle& style);

    /// Frees the cache entries of texts that are not in use, and the character cache if it is large.
    void purge();

private:
    friend class Text;
    /// Renders a line of text as one small picture, shared by all texts that show the same line.
    std::shared_ptr<const RenderedLine> write(std::u32string_view signs, const TextStyle& style,
                                              float density);
    /// The picture of a number font; empty for other fonts.
    const Picture& numbers(const std::string& font);

    struct Inside;
    std::unique_ptr<Inside> inside;
};

} // namespace engine
