// A text on the screen. The font's name decides whether the text is in a normal font or in painted digits
// ("number/power"). The label's size follows from its text.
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
    /// Wraps lines at `width` units. If it is 0, lines end only at line breaks.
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
