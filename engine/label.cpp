// Labels lay out their text again after every change.
#include "engine/label.h"

namespace engine {

Label::Label(std::string_view text, TextStyle style) : words(text), look(std::move(style)) {
    anchor = {.5f, .5f};
    lay();
}

void Label::setText(std::string_view text) {
    if (words == text) return;
    words = text;
    lay();
}

void Label::setStyle(TextStyle style) {
    look = std::move(style);
    lay();
}

void Label::setColour(Colour colour) {
    look.colour = colour;
    lay();
}

void Label::setWrap(float width, Align side) {
    wrap = width;
    align = side;
    lay();
}

void Label::lay() {
    laid = Text(words, look, wrap, align);
    size = laid.size();
}

void Label::draw(Canvas& canvas) { laid.draw(canvas); }

} // namespace engine
