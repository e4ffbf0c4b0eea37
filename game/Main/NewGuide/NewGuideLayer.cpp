// The tutorial's finger appears at a widget when the widget has stopped moving. It disappears while a popup
// or a dialogue covers the widget, because a touch would not reach it.
#include "game/Main/NewGuide/NewGuideLayer.h"

#include <cmath>
#include <utility>

#include "engine/scroll.h"
#include "game/Audio/AudioUtil.h"
#include "game/Common/finger.h"

using namespace engine;

namespace tutorial {

namespace {

constexpr float reach = 60;     ///< a tap this near to the fingertip counts even outside the widget
constexpr float stillLimit = 1; ///< widget movement per frame that is ignored, because buildings sway
constexpr double fadeSeconds = .15, hesitation = .8, duskSeconds = .6;
/// The finger appears when the widget has not moved for this many frames. One frame is not enough: a widget
/// that overshoots and swings back also stands still for a frame, at the turning point.
constexpr int restingFrames = 5;

bool within(const Node* node, const Node& outer) {
    while (node && node != &outer) node = node->parent();
    return node != nullptr;
}

bool receivesFor(const Node* receiver, const Node& widget) {
    if (!receiver || widget.touchable) return receiver == &widget;
    // Buildings do not receive touches themselves. The scroll view in front of them does, and finds the
    // building that was tapped.
    bool pane = dynamic_cast<const ScrollView*>(receiver) && receiver->onTouch;
    return pane || within(receiver, widget) || within(&widget, *receiver);
}

} // namespace

NewGuideLayer::NewGuideLayer()
    : Screen("NewGuideLayer"), pointer(widget("pointer")), dusk(widget("Image_dusk_around")) {
    priority = ENUM_TOUCH_LEVEL_GUIDE;
    touchable = true;
    life.keep(Stage::current().resized.listen([this] { DeleteGuideIcon(); }));
}

bool NewGuideLayer::waiting() const {
    return parent()->child(layerLoading_Tag) || parent()->child(layerQuestion_Tag);
}

// Lets touches through to a tip with buttons, such as a refusal that has to be confirmed.
bool NewGuideLayer::hit(Vec) const { return !parent()->child(layerQuestion_Tag); }

Node* NewGuideLayer::receiverAt(Vec point) {
    touchable = false;
    Node* found = Stage::current().touches.at(point);
    touchable = true;
    return found;
}

bool NewGuideLayer::AddGuideIcon(Node& widget, bool passesTap) {
    bool known = target.get() == &widget;
    if (!known) {
        DeleteGuideIcon();
        bringIntoView(widget);
        target = widget;
    }
    Rect box = widget.toStage().boundingBoxOf(widget.area()), before = lastSeen;
    // A pressed widget is drawn smaller, but the player may release it anywhere in its usual area. While the
    // pointer is hidden, the current box shows whether the widget has stopped moving.
    if (!down || !pointer.visible) lastSeen = box;
    stillFor = known && (box.lowerLeft() - before.lowerLeft()).length() < stillLimit ? stillFor + 1 : 0;
    if (!pointer.visible && stillFor < restingFrames) return false;

    // Once shown, the finger keeps its place, or it would sway with the widget.
    Vec tip = pointer.visible ? pointer.position : box.middle();
    Rect screen = Stage::current().visibleArea();
    receiver = receiverAt(tip);
    if (!screen.contains(tip) || (passesTap && !receivesFor(receiver.get(), widget)))
        return pointer.visible = false;
    passes = passesTap;
    if (!passes && receiver.get() != &widget) receiver = {};
    if (pointer.visible) return true;

    pointer.position = tip;
    pointer.scale = fingerScale(tip);
    pointer.opacity = 0;
    pointer.run(fadeIn(fadeSeconds));
    dusk.stopActions();
    dusk.opacity = 0;
    dusk.run(sequence(wait(hesitation), fadeIn(duskSeconds)));
    return pointer.visible = true;
}

void NewGuideLayer::DeleteGuideIcon() {
    pointer.visible = false;
    target = {};
}

bool NewGuideLayer::atFinger(Vec point) const {
    Vec way = point - pointer.position;
    bool near = std::abs(way.x) <= reach && std::abs(way.y) <= reach;
    return pointer.visible && target && (near || lastSeen.contains(point));
}

void NewGuideLayer::touched(const Touch& touch) {
    auto forward = [&, tip = pointer.position](Handle<Node> to, TouchPhase phase) {
        if (to) to->touched({phase, tip, tip, tip, to.get(), touch.finger});
    };
    if (touch.phase == TouchPhase::Moved) return;
    if (touch.phase == TouchPhase::Began) {
        down = atFinger(touch.point);
        pressed = down ? receiver : Handle<Node>();
        return forward(pressed, TouchPhase::Began);
    }
    Handle<Node> widget = std::exchange(pressed, {});
    bool counts = std::exchange(down, false) && touch.phase == TouchPhase::Ended && atFinger(touch.point) &&
                  widget.get() == receiver.get();
    if (counts) {
        if (!passes) AudioUtil::PlayBtnClick();
        DeleteGuideIcon();
        tapped();
    }
    forward(widget, counts && passes ? TouchPhase::Ended : TouchPhase::Cancelled);
}

} // namespace tutorial
