// The node: whatever stands on the screen. It has a place, children that move, fade and vanish with it,
// actions that change it over time, and may be touched. Sprites, labels, figures and widgets are nodes.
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

/// What happens to a node with the scene that it stands in. A node that is added to the running scene gets
/// Enter and EnterTransitionFinish at once; one that is covered, detached or removed gets the two Exit
/// events, and Cleanup when it goes for good.
enum class SceneEvent { Enter, EnterTransitionFinish, ExitTransitionStart, Exit, Cleanup };

class Node {
public:
    Node() = default;
    virtual ~Node();
    Node& operator=(const Node&) = delete;

    // Place and look: change them at any time.
    Vec position;       ///< in the parent's coordinates
    Vec scale{1, 1};    ///< a negative x mirrors
    float rotation = 0; ///< degrees clockwise
    Vec anchor;         ///< the point of this node on `position`: (0, 0) lower left, (.5, .5) middle
    Size size;
    float opacity = 255; ///< 0 to 255; children inherit it, and the tint
    Colour tint;
    bool visible = true; ///< a hidden tree takes no touches
    bool clips = false;  ///< children are drawn and touched only inside this node's area
    bool paused = false; ///< its own actions and its animation stand still; those of its children go on
    int z = 0;           ///< higher ones in front, below 0 behind the parent; equal ones as they were added

private:
    // Here, because every frame reads them together with the above.
    int order = 0; ///< of adding
    mutable std::vector<std::unique_ptr<Node>> below;

public:
    int tag = -1;
    std::string name;

    // Children. A parent owns them.

    /// Hangs a child here, with its z and tag, and gives it back.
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
    /// Makes a child here: auto& icon = row.add<Sprite>("icon/银币")
    template <std::derived_from<Node> T, class... Args>
    requires std::constructible_from<T, Args...> T& add(Args&&... args) {
        return add(std::make_unique<T>(std::forward<Args>(args)...));
    }
    /// Puts a child under a tag, which is its z too, in place of the one that is there.
    template <std::derived_from<Node> T>
    T& put(std::unique_ptr<T> child, int tag) {
        removeChild(tag);
        return add(std::move(child), tag, tag);
    }

    /// Takes this node out for good, with all that hangs on it: its actions end, and handles know that it is
    /// gone. The memory is freed at the end of the frame, so a callback may remove the node that called it.
    void remove();
    void removeChild(int tag);
    void removeChildren();
    /// Takes this node out alive, to be hung elsewhere. Its actions wait until it stands on the running scene
    /// again. Nothing when it has no parent.
    std::unique_ptr<Node> detach();

    Node* parent() const { return above; }
    /// Children from back to front.
    const std::vector<std::unique_ptr<Node>>& children() const;
    /// The first child under a tag; nothing when there is none or it is something else.
    template <class T = Node>
    T* child(int tag) const {
        return as<T>(childOf(tag));
    }
    /// The first node of a name at any depth below this one, in the order of a layout's lines.
    template <class T = Node>
    T* find(std::string_view name) const {
        if constexpr (std::same_as<T, Node>)
            return search(name, nullptr);
        else
            return static_cast<T*>(
                search(name, [](Node& node) { return dynamic_cast<T*>(&node) != nullptr; }));
    }
    /// A copy with all that hangs on it, but without running actions. Callbacks are copied too, so a row
    /// template gets its callbacks after it was cloned. Classes of nodes override this with one line.
    virtual std::unique_ptr<Node> clone() const { return std::unique_ptr<Node>(new Node(*this)); }

    // Coordinates. A node's own coordinates are those in which its children are placed.

    /// Where (0, 0) lies on this node: its lower left corner; the middle of sprites, buttons, check boxes.
    virtual Vec childOrigin() const { return {}; }
    /// What this node covers, in its own coordinates; without its children.
    virtual Rect area() const;
    /// The upright area around it in the parent's coordinates.
    Rect box() const { return transform().around(area()); }
    /// From its own coordinates to the parent's, and to the stage's.
    Transform transform() const;
    Transform toStage() const;
    Vec toStage(Vec point) const { return toStage()(point); }
    Vec fromStage(Vec point) const { return toStage().inverse()(point); }

    // Actions run only while this node stands on the running scene, in the order in which they were started.
    // See action.h for what there is.

    /// Starts an action; its first step comes with the next frame.
    void run(Action action, int tag = -1);
    bool running(int tag) const;
    bool acting() const; ///< any action runs
    void stop(int tag);
    void stopActions();
    /// Like `paused`, but for all that hangs on it too.
    void setHalted(bool halted);
    float speed = 1; ///< factor on the time of its actions

    /// This node stands on the running scene.
    bool onStage() const { return live; }
    std::function<void(SceneEvent)> onScene;

    // Touches. A touchable node takes each touch on its area, and nothing behind it gets it.

    bool touchable = false;
    int priority = 0; ///< lower ones are asked first, with all that hangs on them, whatever lies in front
    Size touchArea;   ///< at least so much around its middle takes touches, however small it looks
    std::function<void(const Touch&)> onTouch;

    /// What a class of nodes does of its own.
    virtual void draw(Canvas&) {}      ///< behind its children
    virtual void drawOver(Canvas&) {}  ///< in front of them
    virtual bool hit(Vec point) const; ///< in own coordinates
    virtual void touched(const Touch& touch) { callBack(onTouch, touch); }
    /// Asked while the finger moves on something within this node: true takes the touch over, and the one
    /// that had it is cancelled. Lists do this when they begin to follow the finger.
    virtual bool follows(const Touch&) { return false; }
    /// The mouse's wheel turned over this node, by so many notches: right and up. False leaves it to the
    /// parent.
    virtual bool rolled(Vec) { return false; }
    virtual void happened(SceneEvent event) { callBack(onScene, event); }

    /// Draws this node and all that hangs on it.
    void drawAll(Canvas& canvas);

protected:
    Node(const Node& other);
    /// Has frame() called with each frame in which this node stands on the running scene and is not paused.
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
    std::unique_ptr<Node> cut();
    void setLive(bool lives);
    Actions::State state() const;
    void tell(std::initializer_list<SceneEvent> events);
    void forget();
    void end();

    Node* above = nullptr;
    std::vector<std::shared_ptr<Actions::Run>> runs;
    std::shared_ptr<Node*> life; ///< what handles hold; made for the first one
    int added = 0;               ///< children so far
    bool live = false;
    bool halted = false;
    bool haltedFromAbove = false; ///< by one that it hangs on; known while it is live
    bool removed = false;         ///< waits for the end of the frame
};

/// Refers to a node without keeping it, and knows when it is gone: Handle<Sprite> icon = sprite; if (icon) …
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
