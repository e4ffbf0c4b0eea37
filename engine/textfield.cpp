// A line of text that the player types.
#include "engine/textfield.h"

#include "engine/stage.h"

namespace engine {

TextField::TextField(Size area, std::string_view background) {
    if (!background.empty()) setPicture(background);
    size = area;
    fixed = touchable = true;
}
TextField::~TextField() { close(); }
void TextField::setText(std::string_view text) { words = text; }
void TextField::open() { Stage::current().type(this, toStage().around(area())); }
void TextField::close() {
    if (typing()) Stage::current().type(nullptr);
}
bool TextField::typing() const { return Stage::current().typist() == this; }
void TextField::touched(const Touch& touch) { Sprite::touched(touch); }
void TextField::draw(Canvas& canvas) { Sprite::draw(canvas); }
std::unique_ptr<Node> TextField::clone() const { return std::make_unique<TextField>(size); }
void TextField::typed(std::string_view text) { words += text; }
void TextField::composes(std::string_view text, int place) {
    composing = text;
    composingCaret = place;
}
void TextField::pressed(Key) {}
void TextField::left() {}

} // namespace engine
