// A screen has the name of its layout, so that the log can say where a widget is missing.
#include "game/Common/screen.h"

#include "game/Common/edges.h"

Screen::Screen(std::string_view name) : View(static_cast<Node&>(*this)) {
    this->name = name;
    if (auto loaded = engine::Layout::load(name)) {
        layout = &add(std::move(loaded));
        holdAtEdges(*layout);
    }
}

void Screen::onSceneEvent(engine::SceneEvent event) {
    Node::onSceneEvent(event);
    // The screen is only freed at the end of the frame, but its callbacks must stop now.
    if (event == engine::SceneEvent::Cleanup) life.restart();
}
