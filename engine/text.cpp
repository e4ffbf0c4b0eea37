// Texts broken into lines, and the signs that they are drawn with.
#include "engine/text.h"

#include "engine/utf8.h"

namespace engine {

struct Fonts::Inside {};

std::vector<std::string_view> lines(std::string_view text, const TextStyle&, float, float) { return {text}; }

Text::Text(std::string_view text, const TextStyle& style, float, Align)
    : style(style), extent{style.size * float(characters(text).size()), style.size}, rows(1) {}
Vec Text::caret(std::size_t character) const { return {float(character) * style.size, 0}; }
std::size_t Text::at(Vec point) const { return std::size_t(std::max(0.f, point.x / style.size)); }
void Text::draw(Canvas&, Vec) const {}

Fonts::Fonts(const Content&, Pictures&, Renderer&) {}
Fonts::~Fonts() = default;

} // namespace engine
