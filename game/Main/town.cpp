// Whoever drags the town does not mean the building under his finger: five moves over buildings end a press.
#include "game/Main/town.h"

#include "game/Audio/AudioUtil.h"

using namespace engine;

static Node* tagged(Node& node, int tag) {
    if (Node* child = node.child(tag)) return child;
    for (auto& child : node.children())
        if (Node* found = tagged(*child, tag)) return found;
    return nullptr;
}

Town::Town(ScrollView& view, Node& scenery, std::vector<Building> given)
    : view(view), scenery(scenery), buildings(std::move(given)) {
    view.onTouch = [this](const Touch& touch) { touched(touch); };
    view.onScroll = [this](Scroll what) {
        if (what == Scroll::Scrolling) scroll();
    };
    scroll();
}

Figure* Town::building(int tag) const { return dynamic_cast<Figure*>(tagged(scenery, tag)); }

void Town::scroll() {
    static constexpr std::pair<int, float> planes[] = {{13000, .5f}, {12000, 1}, {11000, 1.5f}};
    for (auto [tag, speed] : planes)
        if (Node* plane = scenery.child(tag))
            plane->position.x = view.inner().position.x * speed / scenery.scale.x;
}

const Town::Building* Town::at(Vec point) const {
    for (auto& one : buildings) {
        Figure* figure = building(one.tag);
        if (figure && figure->visible && figure->area().contains(figure->fromStage(point))) return &one;
    }
    return nullptr;
}

void Town::rest() {
    if (lit) lit->play("Animation1");
    lit = nullptr;
}

void Town::touched(const Touch& touch) {
    const Building* hit = at(touch.point);
    switch (touch.phase) {
        case TouchPhase::Began:
            moves = 0;
            pressed = hit;
            if (!hit) return;
            lit = building(hit->tag);
            lit->play("Animation2");
            return callBack(hit->pressed);
        case TouchPhase::Moved:
            if (!hit || ++moves != 5) return;
            pressed = false;
            return rest();
        case TouchPhase::Ended:
        case TouchPhase::Cancelled:
            rest();
            if (!std::exchange(pressed, false) || !hit || touch.phase == TouchPhase::Cancelled) return;
            AudioUtil::PlayBtnClick();
            callBack(hit->open);
    }
}
