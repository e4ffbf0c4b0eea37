// Reads rigs and computes their poses.
#include "engine/rig.h"

#include <algorithm>
#include <cmath>
#include <span>

namespace engine {

namespace {

float number(const Json& from, float otherwise = 0) {
    return std::clamp(float(from.number().value_or(otherwise)), -1e5f, 1e5f);
}

template <class List>
int indexOf(const List& list, std::string_view name) {
    auto found = std::find_if(list.begin(), list.end(), [&](auto& one) { return one.name == name; });
    return found == list.end() ? -1 : int(found - list.begin());
}

float Joint::* memberOf(std::string_view name) {
    if (name == "x") return &Joint::x;
    if (name == "y") return &Joint::y;
    if (name == "r") return &Joint::turn;
    if (name == "sx") return &Joint::wide;
    if (name == "sy") return &Joint::high;
    if (name == "a") return &Joint::alpha;
    return nullptr;
}

Ease easing(std::string_view name) {
    if (name == "smooth") return easeInOut;
    if (name == "in") return easeIn;
    if (name == "out") return easeOut;
    if (name == "hold") return [](float) { return 0.f; };
    return linear;
}

float valueAt(std::span<const Rig::Key> keys, float time) {
    auto next = std::find_if(keys.begin(), keys.end(), [time](auto& key) { return key.time > time; });
    if (next == keys.begin()) return next->value;
    auto last = next - 1;
    if (next == keys.end()) return last->value;
    return last->value +
           (next->value - last->value) * last->ease((time - last->time) / (next->time - last->time));
}

} // namespace

Rig::Rig(const Json& file) {
    for (auto& bone : file["bones"].list()) {
        // A bone whose parent is itself or a later bone gets no parent.
        int parent = int(number(bone["parent"], -1));
        bones.push_back({bone["name"].string(),
                         parent < int(bones.size()) ? std::max(parent, -1) : -1,
                         {number(bone["x"]), number(bone["y"]), number(bone["r"]), number(bone["sx"], 1),
                          number(bone["sy"], 1), number(bone["a"], 1)}});
    }
    auto known = [&](const Json& bone) {
        auto place = bone.integer().value_or(-1);
        return place >= 0 && place < std::int64_t(bones.size()) ? int(place) : -1;
    };
    for (auto& from : file["movements"].list()) {
        Movement movement{
            from["name"].string(), std::max(number(from["length"]), 1 / 60.f), from["loop"].flag()};
        for (auto& event : from["events"].list())
            movement.events.push_back({std::min<double>(number(event["time"]), movement.length),
                                       event["name"].string(), known(event["bone"])});
        std::stable_sort(
            movement.events.begin(), movement.events.end(), [](auto& a, auto& b) { return a.time < b.time; });
        for (auto& track : from["tracks"].list()) {
            int bone = known(track["bone"]);
            auto what = memberOf(track["what"].string());
            std::vector<Key> keys;
            for (auto& key : track["keys"].list())
                keys.push_back({number(key[0]), number(key[1]), easing(key[2].string())});
            if (bone < 0 || !what || keys.empty()) continue;
            std::stable_sort(keys.begin(), keys.end(), [](auto& a, auto& b) { return a.time < b.time; });
            movement.tracks.push_back({std::size_t(bone), what, movement.keys.size(), keys.size()});
            movement.keys.insert(movement.keys.end(), keys.begin(), keys.end());
        }
        movements.push_back(std::move(movement));
    }
}

int Rig::bone(std::string_view name) const { return indexOf(bones, name); }
int Rig::movement(std::string_view name) const { return indexOf(movements, name); }

void Rig::pose(const Movement* movement, double time, Pose& pose) const {
    pose.resize(bones.size());
    for (std::size_t i = 0; i < bones.size(); ++i) pose[i] = bones[i].rest;
    if (!movement) return;
    for (auto& track : movement->tracks) {
        float value = valueAt(std::span(movement->keys).subspan(track.first, track.count), float(time));
        float& now = pose[track.bone].*track.what;
        bool stretches = track.what == &Joint::wide || track.what == &Joint::high;
        now = stretches ? now * value : now + value;
    }
}

void blend(const Pose& from, float part, Pose& to) {
    float rest = 1 - part;
    for (std::size_t i = 0; i < std::min(from.size(), to.size()); ++i) {
        const Joint& last = from[i];
        Joint& now = to[i];
        for (auto what : {&Joint::x, &Joint::y, &Joint::wide, &Joint::high, &Joint::alpha})
            now.*what -= (now.*what - last.*what) * rest;
        now.turn -= std::remainder(now.turn - last.turn, 360.f) * rest;
    }
}

} // namespace engine
