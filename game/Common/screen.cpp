// A screen is called as its layout is, so that the log can say where something is missing.
#include "game/Common/screen.h"

Screen::Screen(std::string_view name) : View(static_cast<Node&>(*this)) {
    this->name = name;
    if (auto loaded = engine::Layout::load(name)) layout = &add(std::move(loaded));
}

void Screen::happened(engine::SceneEvent event) {
    Node::happened(event);
    if (event == engine::SceneEvent::Cleanup) life.restart(); // its memory lasts until the end of the frame
}
