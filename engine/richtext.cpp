// Lines of runs: each piece of text becomes a label, placed beside nodes that stand in the line.
#include "engine/richtext.h"

#include "engine/label.h"

namespace engine {

RichText::RichText(float width, float lineSpace) : width(width), lineSpace(lineSpace) { anchor = {0, 1}; }

void RichText::append(std::string_view, const TextStyle&, int) {}
void RichText::append(std::unique_ptr<Node>, int) {}
void RichText::breakLine(int) {}
void RichText::clear() {}

} // namespace engine
