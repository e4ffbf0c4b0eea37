// Speeds up passes over the scene by prefetching memory. Between two frames, the nodes drop out of the
// processor's caches, and loading them again one by one takes five times as long as the work itself. But each
// frame reads nearly the same addresses as the one before: a trail records them and fetches them shortly
// before they are needed. It changes nothing but the speed.
#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace engine {

class Trail {
public:
    /// Call this at the start of each frame.
    void begin();

    // Call pass() with everything that the frame is about to read. The object may be deleted before the next
    // frame: prefetching an old address does no harm.

    void pass(const auto& thing) { record(&thing, &thing + 1); }
    /// Passes two members of an object, and all members that are declared between them.
    void pass(const auto& first, const auto& last) { record(&first, &last + 1); }
    template <class T>
    void pass(const std::vector<T>& things) {
        record(things.data(), things.data() + things.size());
    }

private:
    void record(const void* first, const void* end);

    /// Addresses of cache lines. The first `next` of them were read in this frame. The others, up to index
    /// `known`, are left over from the last frame.
    std::vector<std::uintptr_t> lines;
    std::size_t next = 0, known = 0;
};

} // namespace engine
