// A text on the screen: plain, outlined, in a number font ("number/power") or from a strip of digits; the
// font's name decides. Its size follows the text.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/node.h"
#include "engine/text.h"

namespace engine {

class Label : public Node {
public:
    explicit Label(std::string_view text = {}, TextStyle style = {});

    const std::string& text() const { return words; }
    void setText(std::string_view text);
    const TextStyle& style() const { return look; }
    void setStyle(TextStyle style);
    void setColour(Colour colour);
    /// Wraps at a width; 0: one line for each line of the text.
    void setWrap(float width, Align align = Align::Left);
    int lines() const { return laid.lines(); }

    void draw(Canvas& canvas) override;
    std::unique_ptr<Node> clone() const override { return std::make_unique<Label>(*this); }

private:
    void lay();

    std::string words;
    TextStyle look;
    float wrap = 0;
    Align align = Align::Left;
    Text laid;
};

} // namespace engine
