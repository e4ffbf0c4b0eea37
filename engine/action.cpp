// The actions, and the list that advances them in each frame. Timing is exact: if an action of a sequence
// ends within a frame, the next action gets the rest of that frame's time.
#include "engine/action.h"

#include "engine/node.h"
#include "engine/scheduler.h"

namespace engine {

namespace {

/// Calls `change` in each frame with the eased progress.
template <class Change>
struct Tween : Action::Step {
    Tween(double seconds, Ease ease, Change change)
        : seconds(seconds), ease(ease), change(std::move(change)) {}
    std::optional<double> go(const Running& on, double more) override {
        passed += more;
        bool done = passed >= seconds - tolerance;
        change(*on.node, done ? ease(1) : ease(float(passed / seconds)));
        if (done) return std::max(0.0, passed - seconds);
        return {};
    }
    double seconds, passed = 0;
    Ease ease;
    Change change;
};

/// An action that changes its node gradually. `prepare` gets the node when the action begins, and returns the
/// function that changes the node.
template <class Prepare>
Action tweening(double seconds, Ease ease, Prepare prepare) {
    return Action([=](Node& node) -> std::unique_ptr<Action::Step> {
        auto change = prepare(node);
        return std::make_unique<Tween<decltype(change)>>(seconds, ease, std::move(change));
    });
}

/// Moves the node along a path that starts at (0, 0). Other changes of its position are kept: two moves at
/// the same time add up.
template <class Path>
auto along(Node& node, Path path) {
    return [path, start = node.position, last = node.position](Node& node, float t) mutable {
        start += node.position - last;
        last = node.position = start + path(t);
    };
}

/// Changes a member of the node from `from` to `from + way`.
template <class T>
auto changeMember(T Node::* what, T from, T way) {
    return [=](Node& node, float t) { node.*what = from + way * t; };
}

auto curve(Vec control1, Vec control2, Vec end) {
    return [=](float t) {
        float s = 1 - t;
        return control1 * (3 * s * s * t) + control2 * (3 * s * t * t) + end * (t * t * t);
    };
}

auto jumping(Vec way, float height, int jumps) {
    return [=](float t) {
        float part = std::fmod(t * float(jumps), 1.f);
        return t >= 1 ? way : Vec{way.x * t, way.y * t + height * 4 * part * (1 - part)};
    };
}

struct Calling : Action::Step {
    explicit Calling(std::function<void(Node&)> callback) : callback(std::move(callback)) {}
    std::optional<double> go(const Running& on, double seconds) override {
        callback(*on.node);
        return seconds;
    }
    std::function<void(Node&)> callback;
};

struct Sequence : Action::Step {
    explicit Sequence(std::shared_ptr<const std::vector<Action>> actions) : actions(std::move(actions)) {}
    std::optional<double> go(const Running& on, double seconds) override {
        for (; next < actions->size(); ++next, step = nullptr) {
            if (!step) step = (*actions)[next].begin(*on.node);
            auto left = step->go(on, seconds);
            if (!left || !on.node) return {};
            seconds = *left;
        }
        return seconds;
    }
    std::shared_ptr<const std::vector<Action>> actions;
    std::size_t next = 0;
    std::unique_ptr<Action::Step> step;
};

struct Together : Action::Step {
    Together(const std::vector<Action>& actions, Node& node) {
        for (auto& action : actions) steps.push_back(action.begin(node));
    }
    std::optional<double> go(const Running& on, double seconds) override {
        double least = seconds;
        bool done = true;
        for (auto& step : steps) {
            if (!step) continue;
            auto left = step->go(on, seconds);
            if (!on.node) return {};
            if (left) {
                least = std::min(least, *left);
                step = nullptr;
            } else {
                done = false;
            }
        }
        if (done) return least;
        return {};
    }
    std::vector<std::unique_ptr<Action::Step>> steps;
};

struct Repeat : Action::Step {
    Repeat(Action action, int times) : action(std::move(action)), times(times) {}
    std::optional<double> go(const Running& on, double seconds) override {
        while (times != 0) {
            if (!step) step = action.begin(*on.node);
            auto left = step->go(on, seconds);
            if (!on.node) return {};
            if (!left) {
                roundSeconds += seconds;
                return {};
            }
            roundSeconds += seconds - *left;
            step = nullptr;
            if (times > 0) --times;
            // If the repetition that just ended took longer than the time left in this frame, the next one
            // begins at once and uses that time. Otherwise the next one waits for the next frame.
            bool brief = std::exchange(roundSeconds, 0) <= *left;
            seconds = *left;
            if (brief && times != 0) return {};
        }
        return seconds;
    }
    Action action;
    int times; ///< below 0: for ever
    double roundSeconds = 0;
    std::unique_ptr<Action::Step> step;
};

} // namespace

Action moveTo(double seconds, Vec place, Ease ease) {
    return tweening(seconds, ease, [=](Node& node) {
        return along(node, [way = place - node.position](float t) { return way * t; });
    });
}
Action moveBy(double seconds, Vec way, Ease ease) {
    return tweening(
        seconds, ease, [=](Node& node) { return along(node, [way](float t) { return way * t; }); });
}
Action curveTo(double seconds, Vec control1, Vec control2, Vec end, Ease ease) {
    return tweening(seconds, ease, [=](Node& node) {
        Vec from = node.position;
        return along(node, curve(control1 - from, control2 - from, end - from));
    });
}
Action jumpBy(double seconds, Vec way, float height, int jumps) {
    return tweening(seconds, linear, [=](Node& node) { return along(node, jumping(way, height, jumps)); });
}
Action scaleTo(double seconds, Vec scale, Ease ease) {
    return tweening(seconds, ease,
                    [=](Node& node) { return changeMember(&Node::scale, node.scale, scale - node.scale); });
}
Action rotateTo(double seconds, float degrees, Ease ease) {
    return tweening(seconds, ease, [=](Node& node) {
        // Turns in the shorter direction.
        float way = std::remainder(degrees - node.rotation, 360.f);
        return changeMember(&Node::rotation, degrees - way, way);
    });
}
Action rotateBy(double seconds, float degrees, Ease ease) {
    return tweening(
        seconds, ease, [=](Node& node) { return changeMember(&Node::rotation, node.rotation, degrees); });
}
Action fadeTo(double seconds, float opacity, Ease ease) {
    return tweening(seconds, ease, [=](Node& node) {
        return changeMember(&Node::opacity, node.opacity, opacity - node.opacity);
    });
}
Action tintTo(double seconds, Colour tint, Ease ease) {
    return tweening(seconds, ease, [=](Node& node) {
        return [from = node.tint, tint](Node& node, float t) {
            auto mix = [t](int a, int b) {
                return std::uint8_t(std::clamp(std::lround(a + (b - a) * t), 0l, 255l));
            };
            node.tint = {mix(from.red, tint.red), mix(from.green, tint.green), mix(from.blue, tint.blue),
                         mix(from.alpha, tint.alpha)};
        };
    });
}
Action tween(double seconds, std::function<void(Node&, float)> change, Ease ease) {
    return tweening(seconds, ease, [=](Node&) { return change; });
}

Action call(std::function<void()> callback) {
    return callWith([callback = std::move(callback)](Node&) { callback(); });
}
Action callWith(std::function<void(Node&)> callback) {
    return Action([callback = std::move(callback)](Node&) { return std::make_unique<Calling>(callback); });
}
Action show(bool visible) {
    return callWith([visible](Node& node) { node.visible = visible; });
}
Action removeSelf() {
    return callWith([](Node& node) { node.remove(); });
}

Action wait(double seconds) {
    return tweening(seconds, linear, [](Node&) { return [](Node&, float) {}; });
}
Action sequence(std::vector<Action> actions) {
    return Action([shared = std::make_shared<const std::vector<Action>>(std::move(actions))](Node&) {
        return std::make_unique<Sequence>(shared);
    });
}
Action together(std::vector<Action> actions) {
    return Action([actions = std::move(actions)](Node& node) {
        return std::make_unique<Together>(actions, node);
    });
}
Action repeat(int times, Action action) {
    return Action([=](Node&) { return std::make_unique<Repeat>(action, std::max(0, times)); });
}
Action forever(Action action) {
    return Action([=](Node&) { return std::make_unique<Repeat>(action, -1); });
}
Action every(double seconds, std::function<void()> callback) {
    return forever(sequence(wait(seconds), call(std::move(callback))));
}

std::shared_ptr<Actions::Run> Actions::start(Node& node, std::optional<Action> action, int tag) {
    return runs.emplace_back(
        std::make_shared<Run>(Run{{&node, tag}, node.state(), std::move(action), nullptr}));
}

void Actions::frame(double seconds, std::size_t count) {
    trail.begin();
    std::size_t kept = 0;
    for (std::size_t i = 0; i < count; ++i) {
        Run* run = runs[i].get(); // stays valid, though callbacks may extend the list or remove the node
        Node* node = run->state == State::Going ? run->node : nullptr;
        trail.pass(*run);
        if (node) trail.pass(node->position, node->paused);
        if (node && !node->paused) {
            if (!run->action) {
                node->frame(seconds);
            } else {
                if (!run->step) run->step = run->action->begin(*node);
                if (run->step->go(*run, seconds * node->speed) && run->node) {
                    std::erase_if(run->node->runs, [&](auto& one) { return one.get() == run; });
                    run->node = nullptr;
                }
            }
        } else if (run->state == State::OffStage && !run->action) {
            // The node is off stage, so its frame() is no longer called. This saves time when there are
            // hundreds of such nodes. Node::setLive() starts the calls again.
            run->node = nullptr;
        }
        if (!run->node) continue;
        if (kept != i) runs[kept] = std::move(runs[i]);
        ++kept;
    }
    runs.erase(runs.begin() + std::ptrdiff_t(kept), runs.begin() + std::ptrdiff_t(count));
}

} // namespace engine
