// Everything on the screen is a node: sprites, labels, figures, widgets. A node has a position, children that
// move, fade and disappear with it, and actions that change it over time. It can also take touches.
#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/action.h"
#include "engine/callback.h"
#include "engine/geometry.h"
#include "engine/touch.h"

namespace engine {

class Canvas;
class Stage;

/// Sent to a node when it enters or leaves the running scene. A node that is added to this scene gets Enter
/// and EnterTransitionFinish. When its scene is covered, or when the node is detached or removed, it gets
/// ExitTransitionStart and Exit. If it is removed for good, Cleanup follows.
enum class SceneEvent { Enter, EnterTransitionFinish, ExitTransitionStart, Exit, Cleanup };

class Node {
public:
    Node() = default;
    virtual ~Node();
    Node& operator=(const Node&) = delete;

    // Position and look. Change these at any time.
    Vec position;       ///< in the parent's coordinates
    Vec scale{1, 1};    ///< a negative x mirrors
    float rotation = 0; ///< degrees clockwise
    Vec anchor;         ///< the point of this node that is at `position`: (0, 0) lower left, (.5, .5) middle
    Size size;
    float opacity = 255; ///< 0 to 255; children inherit the opacity and the tint
    Colour tint;
    bool visible = true; ///< a hidden node and its children take no touches
    bool clips = false;  ///< children are drawn and touched only inside this node's area
    bool paused = false; ///< stops its own actions and animation, but not those of its children
    bool shrunk = false; ///< drawn and touched at 90 % of `scale`; set while a node that `shrinks` is touched
    /// A node is in front of siblings with a lower z. If z is equal, the one added last is in front. Nodes
    /// with z below 0 are behind their parent.
    int z = 0;

private:
    // Declared here because every frame reads these together with the members above.
    int order = 0; ///< position in the order in which the parent's children were added
    mutable std::vector<std::unique_ptr<Node>> below; ///< the children; children() sorts them by z

public:
    int tag = -1;
    std::string name;

    // Children. A parent owns them.

    /// Adds a child with its z and tag, and returns it.
    template <std::derived_from<Node> T>
    T& add(std::unique_ptr<T> child, int z, int tag) {
        child->z = z;
        child->tag = tag;
        return add(std::move(child));
    }
    template <std::derived_from<Node> T>
    T& add(std::unique_ptr<T> child) {
        T& one = *child;
        hang(std::move(child));
        return one;
    }
    /// Creates a child and adds it: auto& icon = row.add<Sprite>("icon/银币")
    template <std::derived_from<Node> T, class... Args>
        requires std::constructible_from<T, Args...>
    T& add(Args&&... args) {
        return add(std::make_unique<T>(std::forward<Args>(args)...));
    }
    /// Adds a child with a tag, which is also its z. Replaces the child that has this tag, if there is one.
    template <std::derived_from<Node> T>
    T& replaceChild(std::unique_ptr<T> child, int tag) {
        removeChild(tag);
        return add(std::move(child), tag, tag);
    }

    /// Removes this node and its children for good: their actions end, and handles to them become null. The
    /// memory is freed at the end of the frame, so a callback may remove the node that called it.
    void remove();
    void removeChild(int tag);
    void removeChildren();
    /// Detaches this node from its parent, so that it can be added elsewhere. Its actions wait until it is on
    /// the running scene again. Returns null if it has no parent.
    std::unique_ptr<Node> detach();

    Node* parent() const { return above; }
    /// The children from back to front.
    const std::vector<std::unique_ptr<Node>>& children() const;
    /// The first child with this tag; null if there is none or if it is not a T.
    template <class T = Node>
    T* child(int tag) const {
        return as<T>(childOf(tag));
    }
    /// Searches this node's children and everything below them, in the order of a layout's lines, but lower
    /// `z` first. Returns the first T with this name; null if there is none.
    template <class T = Node>
    T* find(std::string_view name) const {
        if constexpr (std::same_as<T, Node>)
            return search(name, nullptr);
        else
            return static_cast<T*>(
                search(name, [](Node& node) { return dynamic_cast<T*>(&node) != nullptr; }));
    }
    /// Copies this node and its children, but not their running actions. Callbacks are copied too, so first
    /// clone a row from its template, and then set the callbacks of the new row. Every subclass that may be
    /// cloned must override this.
    virtual std::unique_ptr<Node> clone() const { return std::unique_ptr<Node>(new Node(*this)); }

    // Coordinates. A node's own coordinates are those in which its children are placed.

    /// The origin of this node's own coordinates, as a fraction of its size: the middle (.5, .5) for sprites
    /// and classes derived from them, such as buttons; the lower left corner (0, 0) for other nodes.
    virtual Vec childOrigin() const { return {}; }
    /// The area of this node in its own coordinates, without its children.
    virtual Rect area() const;
    /// The bounding box of this node in its parent's coordinates.
    Rect boundingBox() const { return transform().boundingBoxOf(area()); }
    /// Converts from this node's own coordinates to its parent's. toStage() converts to the stage's
    /// coordinates.
    Transform transform() const;
    Transform toStage() const;
    Vec toStage(Vec point) const { return toStage()(point); }
    Vec fromStage(Vec point) const { return toStage().inverse()(point); }

    // Actions run only while this node is on the running scene. Each frame advances them in the order in
    // which they were started. action.h lists all kinds of actions.

    /// Starts an action. It begins in the next frame.
    void run(Action action, int tag = -1);
    bool running(int tag) const;
    bool hasActions() const; ///< whether any action is running
    void stop(int tag);
    void stopActions();
    /// Like `paused`, but also stops the children at any depth.
    void setTreePaused(bool paused);
    float speed = 1; ///< speed factor of this node's actions

    /// Whether this node is on the running scene.
    bool onStage() const { return live; }
    std::function<void(SceneEvent)> onScene;

    // Touches. A touchable node takes every touch on its area; nodes behind it do not get them.

    bool touchable = false;
    bool shrinks = false; ///< whether the node gets a little smaller while it is touched
    /// Nodes with a lower priority get touches first, even if other nodes are in front. Children whose
    /// own priority is 0 inherit it.
    int priority = 0;
    Size touchArea; ///< minimum size of the area that takes touches, around the node's middle
    /// Set this for what players tap in quick succession, such as dialogues and back buttons: see Touches.
    bool quick = false;
    std::function<void(const Touch&)> onTouch;

    // For subclasses to override.

    virtual void draw(Canvas&) {}      ///< draws behind the children, but in front of those with z below 0
    virtual void drawOver(Canvas&) {}  ///< draws in front of the children
    virtual bool hit(Vec point) const; ///< whether `point`, in this node's own coordinates, is on the node
    virtual void touched(const Touch& touch) {
        if (touch.phase != TouchPhase::Moved) shrunk = shrinks && touch.phase == TouchPhase::Began;
        callBack(onTouch, touch);
    }
    /// Called when a touch on this node, or on a child at any depth, moves. Return true to take it over: the
    /// child then gets Cancelled. Lists do this when they start to scroll.
    virtual bool takesOver(const Touch&) { return false; }
    /// Called when the mouse wheel is turned over this node, with the number of notches: x to the right, y
    /// upwards. Return false to pass the event on to the parent.
    virtual bool wheelTurned(Vec) { return false; }
    virtual void onSceneEvent(SceneEvent event) { callBack(onScene, event); }

    /// Draws this node and its children.
    void drawAll(Canvas& canvas);

protected:
    Node(const Node& other);
    /// Requests calls of frame(), one for each frame in which this node is on the running scene and not
    /// paused.
    void wantFrames(bool wanted = true);
    virtual void frame(double /*seconds*/) {}

private:
    friend class Stage;
    friend class Actions;
    template <class T>
    friend class Handle;

    template <class T>
    static T* as(Node* node) {
        return dynamic_cast<T*>(node);
    }
    void hang(std::unique_ptr<Node> child);
    Node* childOf(int tag) const;
    Node* search(std::string_view name, bool (*fits)(Node&)) const;
    std::unique_ptr<Node> leaveParent();
    void setLive(bool lives);
    Actions::State state() const;
    void sendEvents(std::initializer_list<SceneEvent> events);
    void endRuns();
    void end();

    Node* above = nullptr;
    std::vector<std::shared_ptr<Actions::Run>> runs;
    std::shared_ptr<Node*> life; ///< shared by all handles to this node; created with the first handle
    int added = 0;               ///< number of children added so far
    bool live = false;
    bool treePaused = false;
    bool ancestorPaused = false; ///< whether an ancestor has `treePaused`; valid only while `live`
    bool removed = false;        ///< removed for good, and freed at the end of the frame
};

/// A part of the scene that appears and disappears as a whole: a screen, a popup, a page. If a player taps
/// one window too often, the last taps do not reach the next one: see Touches.
class Window : public Node {};

/// A weak pointer to a node, null once the node is removed: Handle<Sprite> icon = sprite; if (icon) …
template <class T>
class Handle {
public:
    Handle() = default;
    Handle(T* node) : node(node) {
        if (!node) return;
        Node& base = *node;
        if (!base.life) base.life = std::make_shared<Node*>(&base);
        life = base.life;
    }
    Handle(T& node) : Handle(&node) {}

    T* get() const {
        if (!life || !*life) return nullptr;
        for (const Node* up = *life; up; up = up->above)
            if (up->removed) return nullptr;
        return node;
    }
    explicit operator bool() const { return get() != nullptr; }
    T* operator->() const { return get(); }
    T& operator*() const { return *get(); }

private:
    T* node = nullptr;
    std::shared_ptr<Node*> life;
};

} // namespace engine
