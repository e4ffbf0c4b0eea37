// Sends touches to nodes. Touches wait in a queue for the next frame, so that a callback may do anything:
// remove its node, change the scene, cancel all touches.
#include "engine/touch.h"

#include <algorithm>
#include <map>
#include <optional>
#include <vector>

#include "engine/node.h"
#include "engine/stage.h"

namespace engine {

namespace {

constexpr float step = 4; ///< units; shorter moves of a finger are not reported

constexpr float samePlace = 80; ///< units; touches this close together count as the same place
/// Seconds. Taps on a window that has just appeared are ignored until the player pauses for `pause`, but for
/// no longer than `longestWait`.
constexpr double pause = .3, longestWait = 1;
constexpr double memory = 5; ///< seconds during which the place of a touch is watched

struct Event {
    TouchPhase phase;
    Vec point;
    int finger;
};

struct Finger {
    Touch touch;
    Vec now;
    Handle<Node> node; ///< null if no node was touched, or if that node is gone
    bool followed = false;
    bool hasty = false; ///< the node gets no events, but a list around it can still take the touch over
};

/// The last touch that was not ignored, and what has happened at its place since.
struct LastTouch {
    Vec point;             ///< place of the latest touch, even if that one was ignored
    Handle<Window> window; ///< the window that was touched
    bool quick = false;    ///< whether the touched node was `quick`
    Handle<Window> front;  ///< the window that is at this place now
    /// Times in seconds. `changed`: when another window appeared here or requirePause() was called; until
    /// then, a time long past. `calmSince`: the latest touch, or `changed` if that is later.
    double changed = -longestWait, calmSince = 0;
};

struct Candidate {
    Node* node = nullptr;
    int priority = 0;
};

/// Searches the tree in drawing order, from back to front. Of the nodes with the lowest priority, the last
/// one wins.
void search(Node& node, Vec outside, int priority, Candidate& best) {
    if (!node.visible) return;
    Vec point = node.transform().inverse()(outside);
    if (node.priority) priority = node.priority;
    bool reachable = !node.clips || node.area().contains(point);
    auto& children = node.children();
    auto child = children.begin();
    if (reachable)
        for (; child != children.end() && (*child)->z < 0; ++child) search(**child, point, priority, best);
    if (node.touchable && node.hit(point) && (!best.node || priority <= best.priority))
        best = {&node, priority};
    if (reachable)
        for (; child != children.end(); ++child) search(**child, point, priority, best);
}

/// The innermost window that contains a node. Null for the waiting overlay, for example.
Window* windowOf(Node* node) {
    while (node && !dynamic_cast<Window*>(node)) node = node->parent();
    return static_cast<Window*>(node);
}

bool shown(const Node& node) {
    for (auto up = &node; up; up = up->parent())
        if (!up->visible) return false;
    return node.onStage();
}

} // namespace

struct Touches::Inside {
    Stage& stage;
    std::vector<Event> events;
    std::map<int, Finger> fingers;
    std::optional<LastTouch> last;
    double time = 0;

    bool busy(const Node& node) const {
        return std::any_of(
            fingers.begin(), fingers.end(), [&](auto& one) { return one.second.node.get() == &node; });
    }

    void notify(int number, TouchPhase phase) {
        Finger& finger = fingers[number];
        Node* node = finger.node.get();
        if (phase == TouchPhase::Ended || phase == TouchPhase::Cancelled) finger.node = {};
        if (!node || finger.hasty) return;
        finger.touch.phase = phase;
        finger.touch.node = node;
        Touch touch = finger.touch; // a copy: the callback may cancel this touch
        finger.touch.previous = touch.point;
        node->touched(touch);
    }

    /// Notices when another window appears at the place of the last touch.
    void watch() {
        if (last && time - last->calmSince > memory) last.reset();
        if (!last) return;
        Window* front = windowOf(stage.touches.at(last->point));
        if (!front || front == last->front.get()) return; // the waiting overlay, for example, is no window
        last->front = front;
        last->changed = last->calmSince = time;
    }

    /// Whether a touch is too quick to be meant for the window that it reaches.
    bool isHasty(Node* node, Vec point) const {
        Window* window = windowOf(node);
        return last && window && window != last->window.get() && !(last->quick && node->quick) &&
               (point - last->point).length() < samePlace && time - last->calmSince < pause &&
               time - last->changed < longestWait;
    }

    /// Remembers a touch. Returns whether it counts.
    bool accept(Node* node, Vec point) {
        Window* window = windowOf(node);
        if (!window) return true;
        watch();
        bool hasty = isHasty(node, point);
        if (!hasty) last = {point, window, node->quick};
        last->point = point;
        last->front = window;
        last->calmSince = time;
        return !hasty;
    }

    void began(const Event& event) {
        if (fingers.contains(event.finger)) notify(event.finger, TouchPhase::Cancelled);
        Node* node = stage.touches.at(event.point);
        // A touch outside the text field ends typing, unless the player has to pause first.
        if (auto typist = stage.typist();
            typist && dynamic_cast<Typist*>(node) != typist && !stage.touches.ignores(event.point)) {
            Handle<Node> touched = node;
            stage.setTypist(nullptr);
            node = touched.get();
        }
        if (node && busy(*node)) node = nullptr;
        Touch touch{TouchPhase::Began, event.point, event.point, event.point, node, event.finger};
        fingers[event.finger] = {touch, event.point, node, false, !accept(node, event.point)};
        notify(event.finger, TouchPhase::Began);
    }

    void moved(const Event& event) {
        Finger& finger = fingers[event.finger];
        finger.now = event.point;
        Node* node = finger.node.get();
        if (!node || (event.point - finger.touch.point).length() < step) return;
        if (!shown(*node)) return notify(event.finger, TouchPhase::Cancelled);
        finger.touch.point = event.point;
        finger.touch.phase = TouchPhase::Moved;
        for (Node* view = node; view && !finger.followed; view = view->parent()) {
            if ((view != node && busy(*view)) || !view->takesOver(finger.touch)) continue;
            finger.followed = true;
            if (view != node) {
                Handle<Node> taker = view;
                notify(event.finger, TouchPhase::Cancelled);
                if (!fingers.contains(event.finger)) return;
                finger.node = taker;
            }
            finger.hasty = false;
            break;
        }
        notify(event.finger, TouchPhase::Moved);
    }

    /// Whether the finger was lifted on the node. A pressed button is drawn smaller, so a release within its
    /// original size counts too.
    static bool releasedOn(const Node& node, Vec point) {
        Vec own = node.fromStage(point), middle = node.area().middle();
        return node.hit(own) || node.hit(middle + (own - middle) * .9f);
    }

    void ended(const Event& event) {
        Finger& finger = fingers[event.finger];
        finger.touch.point = finger.now = event.point;
        Node* node = finger.node.get();
        bool on = event.phase == TouchPhase::Ended && node && node->touchable && shown(*node) &&
                  releasedOn(*node, event.point);
        notify(event.finger, on ? TouchPhase::Ended : TouchPhase::Cancelled);
        fingers.erase(event.finger);
    }
};

Touches::Touches(Stage& stage) : inside(new Inside{stage}) {}
Touches::~Touches() = default;

void Touches::finger(TouchPhase phase, Vec point, int finger) {
    auto& events = inside->events;
    if (phase == TouchPhase::Moved)
        for (auto last = events.rbegin(); last != events.rend(); ++last)
            if (last->finger == finger) {
                if (last->phase != TouchPhase::Moved) break;
                last->point = point;
                return;
            }
    events.push_back({phase, point, finger});
}

void Touches::frame(double seconds) {
    inside->time += seconds;
    inside->watch();
    for (auto& event : std::exchange(inside->events, {})) {
        if (event.phase == TouchPhase::Began)
            inside->began(event);
        else if (!inside->fingers.contains(event.finger))
            continue; // the touch was cancelled
        else if (event.phase == TouchPhase::Moved)
            inside->moved(event);
        else
            inside->ended(event);
    }
}

void Touches::cancel() {
    auto& fingers = inside->fingers;
    while (!fingers.empty()) {
        int number = fingers.begin()->first;
        inside->notify(number, TouchPhase::Cancelled);
        fingers.erase(number);
    }
}

void Touches::requirePause(const Node& node) {
    auto& last = inside->last;
    if (!last || !node.touchable || !node.onStage() || !node.hit(node.fromStage(last->point))) return;
    last->window = {};
    last->changed = last->calmSince = inside->time;
}

Node* Touches::at(Vec point) const {
    Candidate best;
    if (Node* scene = inside->stage.scene()) search(*scene, point, 0, best);
    return best.node;
}

bool Touches::ignores(Vec point) const {
    inside->watch(); // a window may have closed since the last frame
    return inside->isHasty(at(point), point);
}

std::optional<Vec> Touches::point(int finger) const {
    auto found = inside->fingers.find(finger);
    return found == inside->fingers.end() ? std::nullopt : std::optional(found->second.now);
}

} // namespace engine
