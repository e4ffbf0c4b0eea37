// The bones of a figure and how each movement turns them. Only this layer's own sources include it.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/action.h"
#include "engine/json.h"

namespace engine {

/// How a bone lies on its parent: place, degrees clockwise, stretch, alpha.
struct Joint {
    float x = 0, y = 0, turn = 0, wide = 1, high = 1, alpha = 1;
};
using Pose = std::vector<Joint>; ///< one for each bone

struct Rig {
    struct Bone {
        std::string name;
        int parent; ///< stands before this one; -1: none
        Joint rest;
    };
    struct Key {
        float time, value;
        Ease ease; ///< how the value goes on to the next key
    };
    struct Track {
        std::size_t bone;
        float Joint::*what;
        std::size_t first, count; ///< of the movement's keys
    };
    struct Event {
        double time;
        std::string name;
        int bone;
    };
    struct Movement {
        std::string name;
        double length; ///< seconds, never less than a frame
        bool loop;
        std::vector<Event> events; ///< in order
        std::vector<Track> tracks;
        std::vector<Key> keys; ///< of all tracks in a row, as a frame reads them
    };
    std::vector<Bone> bones;
    std::vector<Movement> movements;

    /// Takes from a file what makes sense and leaves out the rest.
    explicit Rig(const Json& file);

    int bone(std::string_view name) const;     ///< -1: there is none
    int movement(std::string_view name) const; ///< -1: there is none
    /// Bends the bones as they are at a moment of a movement; without one they rest.
    void pose(const Movement* movement, double time, Pose& pose) const;
};

/// Goes a part of the way from one pose to another, turning the short way round.
void blend(const Pose& from, float part, Pose& to);

} // namespace engine
