// setSubject() does not rename the node, since code finds it by the name in its layout. Instead it adds an
// empty child node, whose name contains the subject's number.
#include "game/Common/finger.h"

#include <algorithm>

#include "engine/figure.h"
#include "engine/scroll.h"
#include "engine/stage.h"
#include "game/Common/layers.h"

using namespace engine;

namespace {

constexpr int subjectTag = -2;
constexpr char subjectSign = '#';
constexpr const char* fingerName = "finger";

bool fits(const Node& node, std::string_view step) {
    const Node* named = step.starts_with(subjectSign) ? node.child(subjectTag) : &node;
    return named && named->name == step;
}

/// Whether a node is visible at this point of the stage: neither hidden nor clipped there.
bool seenAt(const Node& node, Vec point) {
    for (const Node* up = &node; up; up = up->parent())
        if (!up->visible || (up->clips && !up->area().contains(up->fromStage(point)))) return false;
    return true;
}

/// How far the range `from`..`to` has to move to be inside `least`..`most`.
float shift(float from, float to, float least, float most) {
    return from < least ? least - from : to > most ? std::max(most - to, least - from) : 0;
}

} // namespace

std::string pathOf(std::int64_t number) { return subjectSign + std::to_string(number); }

void setSubject(Node& node, std::int64_t number) {
    Node* subject = node.child(subjectTag);
    if (!subject) subject = &node.add(std::make_unique<Node>(), 0, subjectTag);
    subject->name = pathOf(number);
}

Node* findShown(Node& under, std::string_view path) {
    if (!under.visible) return nullptr;
    auto slash = path.find('/');
    if (fits(under, path.substr(0, slash))) {
        if (slash == path.npos) return &under;
        if (Node* found = findShown(under, path.substr(slash + 1))) return found;
    }
    // If several screens match, the one in front is used. If several widgets of a screen or rows of a list
    // match, the first one is used.
    const auto& children = under.children();
    for (std::size_t i = 0; i < children.size(); ++i)
        if (Node* found = findShown(*children[under.parent() ? i : children.size() - 1 - i], path))
            return found;
    return nullptr;
}

void bringIntoView(Node& node) {
    for (Node* up = node.parent(); up; up = up->parent()) {
        auto* view = dynamic_cast<ScrollView*>(up);
        if (!view) continue;
        if (auto* list = dynamic_cast<ListView*>(view)) list->arrange();
        Rect wanted = (view->toStage().inverse() * node.toStage()).boundingBoxOf(node.area()),
             window = view->area();
        Vec by{shift(wanted.x, wanted.right(), window.x, window.right()),
               shift(wanted.y, wanted.top(), window.y, window.top())};
        if (by == Vec{}) continue;
        Vec place = view->inner().position + by;
        auto part = [](float offset, float room) {
            return room > 0 ? std::clamp(-offset / room, 0.f, 1.f) : 0;
        };
        Vec percent{100 * part(place.x, view->inner().size.width - window.width),
                    100 - 100 * part(place.y, view->inner().size.height - window.height)};
        if (auto* pages = dynamic_cast<PageView*>(view))
            pages->turnTo(int(std::lround(percent.x / 100 * float(pages->count() - 1))), 0);
        else
            view->scrollTo(percent);
    }
}

void pointAt(Node& widget, Vec offset) {
    DeleteGuide();
    bringIntoView(widget);
    // The finger is a child of the screen and follows the widget. As a child of a list row it would be
    // clipped by the list and covered by the next row.
    Node* screen = &widget;
    while (screen->parent() && !dynamic_cast<Scene*>(screen->parent())) screen = screen->parent();
    auto& finger = screen->replaceChild(std::make_unique<Figure>("zhiyin01"), TAG_GUIDE_FINGER);
    finger.name = fingerName;
    finger.play("Animation1");
    auto follow = [&finger, screen, widget = Handle<Node>(widget), offset] {
        if (!widget) return finger.remove();
        Vec middle = widget->toStage(widget->area().middle());
        finger.position = screen->fromStage(middle) + offset;
        finger.scale = fingerScale(middle + offset);
        finger.visible = seenAt(*widget, middle);
    };
    follow();
    finger.run(every(0, follow));
}

void pointAt(Node& screen, std::string path, Vec offset) {
    constexpr double patience = 3; ///< seconds to wait for the widget
    Node& seeker = screen.add<Node>();
    seeker.run(every(0, [&screen, &seeker, path = std::move(path), offset] {
        Node* widget = findShown(screen, path);
        if (!widget) return;
        pointAt(*widget, offset);
        seeker.remove();
    }));
    seeker.run(sequence(wait(patience), removeSelf()));
}

Vec fingerScale(Vec tip) {
    constexpr float handSize = 90; ///< the hand extends below and to the right of the fingertip
    Rect screen = Stage::current().visibleArea();
    return {tip.x + handSize > screen.right() ? -1.f : 1.f, tip.y - handSize < screen.y ? -1.f : 1.f};
}

Node* GetGuildeAni() {
    Scene* scene = Stage::current().scene();
    return scene ? scene->find<Figure>(fingerName) : nullptr;
}

void DeleteGuide() {
    if (Node* finger = GetGuildeAni()) finger->remove();
}
