// A rig: the bones of figures, and their movements. Only files in engine/ include this header.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/action.h"
#include "engine/json.h"

namespace engine {

/// A bone's transform relative to its parent: position, rotation in degrees clockwise, scale and alpha.
struct Joint {
    float x = 0, y = 0, turn = 0, wide = 1, high = 1, alpha = 1;
};
using Pose = std::vector<Joint>; ///< a joint for each bone

struct Rig {
    struct Bone {
        std::string name;
        int parent; ///< index of an earlier bone; -1: none
        Joint rest;
    };
    struct Key {
        float time, value;
        Ease ease; ///< easing from this key to the next
    };
    struct Track {
        std::size_t bone;
        float Joint::* what;
        std::size_t first, count; ///< range in the movement's `keys`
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
        std::vector<Event> events; ///< sorted by time
        std::vector<Track> tracks;
        std::vector<Key> keys; ///< the keys of all tracks, one track after the other
    };
    std::vector<Bone> bones;
    std::vector<Movement> movements;

    /// Reads a rig file. Invalid tracks are skipped, other invalid values replaced.
    explicit Rig(const Json& file);

    int bone(std::string_view name) const;     ///< index; -1 if there is none
    int movement(std::string_view name) const; ///< index; -1 if there is none
    /// Computes the pose at `time` seconds into a movement; without a movement, the rest pose.
    void pose(const Movement* movement, double time, Pose& pose) const;
};

/// Blends `from` into the pose `to`: if `part` is 0, `to` becomes equal to `from`; if it is 1, `to` does not
/// change. Bones rotate in the shorter direction.
void blend(const Pose& from, float part, Pose& to);

} // namespace engine
