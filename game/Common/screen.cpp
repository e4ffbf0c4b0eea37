// Screens look up their widgets once, when they are made.
#include "game/Common/screen.h"

#include "engine/log.h"
#include "game/Common/widgets.h"

Screen::Screen(std::string_view name) {
    this->name = name;
    if (auto loaded = engine::Layout::load(name))
        layout = &add(std::move(loaded));
    else
        complete = false;
}

void Screen::miss(std::string_view missing) {
    engine::log("the screen {} has no {}", name, missing);
    complete = false;
}

engine::Node& Screen::onTap(std::string_view name, std::function<void()> callback, bool shrinks) {
    auto& node = widget(name);
    ::onTap(node, std::move(callback), shrinks);
    return node;
}
