// The tree of nodes: parents and children, entering and leaving the running scene, and removal.
#include "engine/node.h"

#include <algorithm>

#include "engine/canvas.h"
#include "engine/stage.h"

namespace engine {

Node::Node(const Node& other)
    : position(other.position),
      scale(other.scale),
      rotation(other.rotation),
      anchor(other.anchor),
      size(other.size),
      opacity(other.opacity),
      tint(other.tint),
      visible(other.visible),
      clips(other.clips),
      paused(other.paused),
      z(other.z),
      tag(other.tag),
      name(other.name),
      speed(other.speed),
      onScene(other.onScene),
      touchable(other.touchable),
      shrinks(other.shrinks),
      priority(other.priority),
      touchArea(other.touchArea),
      quick(other.quick),
      onTouch(other.onTouch),
      treePaused(other.treePaused) {
    for (auto& child : other.children()) hang(child->clone());
}

Node::~Node() {
    endRuns();
    if (life) *life = nullptr;
}

/// Ends everything that runs on this node. If this is called from an action's callback, that action then
/// finds that its `node` is null, and stops too.
void Node::endRuns() {
    for (auto& run : runs) run->node = nullptr;
    runs.clear();
}

const std::vector<std::unique_ptr<Node>>& Node::children() const {
    auto behind = [](const auto& a, const auto& b) {
        return a->z != b->z ? a->z < b->z : a->order < b->order;
    };
    if (!std::is_sorted(below.begin(), below.end(), behind)) std::sort(below.begin(), below.end(), behind);
    return below;
}

void Node::hang(std::unique_ptr<Node> child) {
    Node& one = *child;
    one.above = this;
    one.order = added++;
    below.push_back(std::move(child));
    if (live) {
        one.setLive(true);
        one.sendEvents({SceneEvent::Enter, SceneEvent::EnterTransitionFinish});
    }
}

std::unique_ptr<Node> Node::leaveParent() {
    if (!above) return nullptr;
    auto& siblings = above->below;
    auto place = std::find_if(siblings.begin(), siblings.end(), [&](auto& one) { return one.get() == this; });
    auto self = std::move(*place);
    siblings.erase(place);
    above = nullptr;
    return self;
}

std::unique_ptr<Node> Node::detach() {
    auto self = leaveParent();
    if (live) {
        setLive(false);
        sendEvents({SceneEvent::ExitTransitionStart, SceneEvent::Exit});
    }
    return self;
}

void Node::remove() {
    if (!above) return;
    // Hands the node over to the stage first, which keeps it alive until the end of the frame: the event
    // handlers below may remove or change anything.
    auto self = leaveParent();
    Node& node = *self;
    Stage::current().drop(std::move(self));
    if (node.live) {
        node.setLive(false);
        node.sendEvents({SceneEvent::ExitTransitionStart, SceneEvent::Exit});
    }
    node.end();
}

/// Ends all actions of a removed node and its children. Their memory is freed at the end of the frame.
void Node::end() {
    sendEvents({SceneEvent::Cleanup});
    removed = true;
    auto stop = [](auto& stop, Node& node) -> void {
        node.endRuns();
        for (auto& child : node.below) stop(stop, *child);
    };
    stop(stop, *this);
}

void Node::removeChild(int tag) {
    if (Node* one = childOf(tag)) one->remove();
}

void Node::removeChildren() {
    while (!below.empty()) below.back()->remove();
}

Node* Node::childOf(int tag) const {
    for (auto& child : children())
        if (child->tag == tag) return child.get();
    return nullptr;
}

Node* Node::search(std::string_view name, bool (*fits)(Node&)) const {
    for (auto& child : children()) {
        if (child->name == name && (!fits || fits(*child))) return child.get();
        if (Node* found = child->search(name, fits)) return found;
    }
    return nullptr;
}

void Node::setLive(bool lives) {
    live = lives;
    ancestorPaused = above && (above->treePaused || above->ancestorPaused);
    for (auto& run : runs) {
        if (lives && !run->node) run = Stage::current().actions.start(*this, {}, -1);
        run->state = state();
    }
    for (auto& child : below) child->setLive(lives);
}

void Node::setTreePaused(bool pauses) {
    if (std::exchange(treePaused, pauses) != pauses && live) setLive(true);
}

Actions::State Node::state() const {
    using enum Actions::State;
    return !live ? OffStage : treePaused || ancestorPaused ? Halted : Going;
}

/// Sends the events to the whole tree, one event after the other. Nodes that are removed meanwhile get no
/// more events.
void Node::sendEvents(std::initializer_list<SceneEvent> events) {
    std::vector<Handle<Node>> tree;
    auto gather = [&](auto& gather, Node& node) -> void {
        tree.push_back(node);
        for (auto& child : node.children()) gather(gather, *child);
    };
    gather(gather, *this);
    for (SceneEvent event : events)
        for (auto& node : tree)
            if (node) node->onSceneEvent(event);
}

Rect Node::area() const {
    Vec from = childOrigin();
    return {-from.x * size.width, -from.y * size.height, size.width, size.height};
}

bool Node::hit(Vec point) const {
    Rect own = area();
    Vec middle = own.middle();
    Rect wide{
        middle.x - touchArea.width / 2, middle.y - touchArea.height / 2, touchArea.width, touchArea.height};
    return own.joined(wide).contains(point);
}

Transform Node::transform() const {
    Vec from = childOrigin(), pivot{(anchor.x - from.x) * size.width, (anchor.y - from.y) * size.height};
    Transform result = Transform::stretch(shrunk ? scale * .9f : scale);
    if (rotation != 0) result = Transform::turn(rotation) * result;
    Vec start = position - result(pivot);
    result.x = start.x;
    result.y = start.y;
    return result;
}

Transform Node::toStage() const { return above ? above->toStage() * transform() : transform(); }

void Node::run(Action action, int tag) {
    runs.push_back(Stage::current().actions.start(*this, std::move(action), tag));
}

bool Node::running(int tag) const {
    return std::any_of(runs.begin(), runs.end(), [&](auto& run) { return run->action && run->tag == tag; });
}

bool Node::hasActions() const {
    return std::any_of(runs.begin(), runs.end(), [](auto& run) { return run->action.has_value(); });
}

void Node::stop(int tag) {
    std::erase_if(runs, [&](auto& run) {
        if (!run->action || run->tag != tag) return false;
        run->node = nullptr;
        return true;
    });
}

void Node::stopActions() {
    std::erase_if(runs, [](auto& run) {
        if (!run->action) return false;
        run->node = nullptr;
        return true;
    });
}

void Node::wantFrames(bool wanted) {
    auto own = std::find_if(runs.begin(), runs.end(), [](auto& run) { return !run->action; });
    if (wanted == (own != runs.end())) return;
    if (wanted) {
        runs.push_back(Stage::current().actions.start(*this, {}, -1));
    } else {
        (*own)->node = nullptr;
        runs.erase(own);
    }
}

void Node::drawAll(Canvas& canvas) {
    if (!visible || opacity <= 0 || scale.x == 0 || scale.y == 0) return;
    auto place = canvas.place(transform(), tint, opacity);
    std::optional<Canvas::Scope> clip;
    if (clips) {
        if (canvas.hidden(area())) return;
        clip.emplace(canvas.clip(area()));
    }
    canvas.trail.pass(below);
    for (auto& child : below) canvas.trail.pass(child->position, child->below);
    auto& sorted = children();
    auto child = sorted.begin();
    for (; child != sorted.end() && (*child)->z < 0; ++child) (*child)->drawAll(canvas);
    draw(canvas);
    for (; child != sorted.end(); ++child) (*child)->drawAll(canvas);
    drawOver(canvas);
}

} // namespace engine
