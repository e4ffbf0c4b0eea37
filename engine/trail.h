// Between two frames the processor's caches forget the scene, and a walk over it would wait for one node
// after the other: that takes five times as long as the work itself. But each frame goes nearly the way of
// the one before. A trail remembers the places in memory on that way, and has them fetched before the walk is
// there. It changes nothing but the speed.
#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace engine {

class Trail {
public:
    /// The walk starts anew.
    void begin();

    // The walk reads this now. It may be gone before the next one, for fetching reads nothing.

    void pass(const auto& thing) { note(&thing, &thing + 1); }
    /// Two members of one object, and all members that are declared between these two.
    void pass(const auto& first, const auto& last) { note(&first, &last + 1); }
    template <class T>
    void pass(const std::vector<T>& things) {
        note(things.data(), things.data() + things.size());
    }

private:
    void note(const void* first, const void* end);

    std::vector<std::uintptr_t> lines; ///< up to `next` of this walk, from there up to `known` of the last
    std::size_t next = 0, known = 0;
};

} // namespace engine
