// Actions change a node over time. They are values: combine them, store them, run one on several nodes.
//
//     node.run(sequence(wait(0.3), moveTo(0.2, {10, 20}, easeOut), call([this] { arrived(); })), 66666);
//
// The last number is a tag, for stopping the action later. An action may stop others, remove its own node or
// replace the scene.
#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "engine/geometry.h"
#include "engine/trail.h"

namespace engine {

class Node;

/// Easing curve: maps elapsed time to progress, both from 0 to 1.
using Ease = float (*)(float);
inline float linear(float t) { return t; }
inline float easeIn(float t) { return t * t; }
inline float easeOut(float t) { return t * (2 - t); }
inline float easeInOut(float t) { return t * t * (3 - 2 * t); }
/// Overshoots the target a little and comes back.
inline float easeBack(float t) { return 1 + (t - 1) * (t - 1) * (2.7f * (t - 1) + 1.7f); }

/// A running action. `node` becomes null when the action ends or is stopped, even by its own callback.
struct Running {
    Node* node = nullptr;
    int tag = -1;
};

class Action {
public:
    struct Step {
        virtual ~Step() = default;
        /// Advances by `seconds`. Returns nullopt while the step is running. When it is done, returns how
        /// many of the `seconds` are left over.
        virtual std::optional<double> go(const Running& on, double seconds) = 0;
    };
    /// Creates the step when the action's turn comes, so that it starts from the node's state at that moment.
    using Start = std::function<std::unique_ptr<Step>(Node&)>;

    explicit Action(Start start) : start(std::make_shared<const Start>(std::move(start))) {}
    std::unique_ptr<Step> begin(Node& node) const { return (*start)(node); }

private:
    std::shared_ptr<const Start> start;
};

// Position, size and look. moveBy, jumpBy and rotateBy are relative to the state when the action begins.
Action moveTo(double seconds, Vec place, Ease ease = linear);
Action moveBy(double seconds, Vec way, Ease ease = linear);
/// A cubic Bézier curve. All points are in the parent's coordinates.
Action curveTo(double seconds, Vec control1, Vec control2, Vec end, Ease ease = linear);
Action jumpBy(double seconds, Vec way, float height, int jumps = 1);
Action scaleTo(double seconds, Vec scale, Ease ease = linear);
inline Action scaleTo(double seconds, float scale, Ease ease = linear) {
    return scaleTo(seconds, Vec{scale, scale}, ease);
}
Action rotateTo(double seconds, float degrees, Ease ease = linear);
Action rotateBy(double seconds, float degrees, Ease ease = linear);
Action fadeTo(double seconds, float opacity, Ease ease = linear);
inline Action fadeIn(double seconds) { return fadeTo(seconds, 255); }
inline Action fadeOut(double seconds) { return fadeTo(seconds, 0); }
Action tintTo(double seconds, Colour tint, Ease ease = linear);
/// For changes that no other action makes. In each frame, `change` gets the node and the eased progress, from
/// 0 to 1 (above 1 while easeBack overshoots).
Action tween(double seconds, std::function<void(Node&, float)> change, Ease ease = linear);

// Actions that take no time.
Action call(std::function<void()> callback);
Action callWith(std::function<void(Node&)> callback); ///< passes the node that runs the action
Action show(bool visible = true);
Action removeSelf();

// Waiting and combining.
Action wait(double seconds);
Action sequence(std::vector<Action> actions);
Action together(std::vector<Action> actions);
template <std::same_as<Action>... Rest>
Action sequence(Action first, Rest... rest) {
    return sequence(std::vector<Action>{std::move(first), std::move(rest)...});
}
template <std::same_as<Action>... Rest>
Action together(Action first, Rest... rest) {
    return together(std::vector<Action>{std::move(first), std::move(rest)...});
}
/// At most one repetition ends per frame, even if it is shorter than a frame.
Action repeat(int times, Action action);
Action forever(Action action);
/// Calls back every `seconds`, but at most once per frame; 0: every frame.
Action every(double seconds, std::function<void()> callback);

/// All actions that run on a stage, in the order in which they were started. Only Node and Stage use this.
class Actions {
public:
    enum class State { Going, Halted, OffStage };
    struct Run : Running {
        /// Copy of the node's state, so that a frame can skip halted runs without reading their nodes.
        State state;
        std::optional<Action> action; ///< nullopt: this run calls the node's own frame()
        std::unique_ptr<Action::Step> step;
    };
    std::shared_ptr<Run> start(Node& node, std::optional<Action> action, int tag);
    std::size_t count() const { return runs.size(); }
    /// Advances the first `count` runs. Actions that are started during this frame begin in the next frame.
    void frame(double seconds, std::size_t count);

private:
    std::vector<std::shared_ptr<Run>> runs;
    Trail trail;
};

} // namespace engine
