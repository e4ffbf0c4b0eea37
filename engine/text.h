// Fonts, and texts laid out in lines. Fonts have logical names: "title" for captions, "text" for prose,
// "number" for digits, a path of the game, or a number font that was painted as a picture ("number/power").
// All are used alike.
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
struct Written;

enum class Align { Left, Middle, Right };

struct TextStyle {
    std::string font = "text";
    float size = 20; ///< of a Chinese character, in units; number fonts keep the size they were painted in
    Colour colour = white;
    Colour outline = black;
    float outlineWidth = 0; ///< 0: none
    float line = 1.2f;      ///< from one line to the next, times the size
    bool operator==(const TextStyle&) const = default;
};

/// The lines of a text, wrapped at a width (0: only at line breaks): Chinese between any two characters,
/// unless a closing sign follows or an opening one stands before; Latin words as a whole if they fit. `taken`
/// is what the first line has no more room for.
std::vector<std::string_view> lines(std::string_view text, const TextStyle& style, float wrap,
                                    float taken = 0);

/// A text laid out: how large it is, where each character stands, and how to draw it. Coordinates start at
/// the lower left corner of the whole.
class Text {
public:
    Text() = default;
    Text(std::string_view text, const TextStyle& style, float wrap = 0, Align align = Align::Left);

    Size size() const { return extent; }
    int lines() const { return int(rows.size()); }
    /// Left end of a character at the bottom of its line; one past the last is the text's end.
    Vec caret(std::size_t character) const;
    /// The character before which a caret lands that is put at a point.
    std::size_t at(Vec point) const;

    void draw(Canvas& canvas, Vec corner = {}) const;

private:
    struct Row {
        std::size_t first, count; ///< signs
        Vec pen;                  ///< of the first, so that drawing need not read `pens`
        mutable std::shared_ptr<const Written> written = {};
    };
    // Every frame reads from here to `numbers`: they stay together and in this order.
    std::vector<Row> rows;
    Size extent;
    float depth = 0;           ///< from the bottom of a line to what signs stand on
    mutable float density = 0; ///< for which the rows were written
    Picture numbers;           ///< of a number font
    TextStyle style;
    std::u32string signs;
    std::vector<Vec> pens; ///< of each sign, on the line that signs stand on; and after the last
};

class Fonts {
public:
    Fonts(const Content& content, Pictures& pictures, Renderer& renderer);
    ~Fonts();

    /// How far a sign moves the pen on.
    float advance(char32_t sign, const TextStyle& style);
    /// From one line to the next, and how much of it lies below what signs stand on.
    float line(const TextStyle& style);
    float depth(const TextStyle& style);

    /// Forgets how signs are drawn, until they are needed again.
    void purge();

private:
    friend class Text;
    /// A row of signs as one small picture, shared by all who show the same.
    std::shared_ptr<const Written> write(std::u32string_view signs, const TextStyle& style, float density);
    /// The picture of a number font; nothing when it is another font.
    const Picture& numbers(const std::string& font);

    struct Inside;
    std::unique_ptr<Inside> inside;
};

} // namespace engine
