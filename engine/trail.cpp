// Records which cache lines a frame reads, and prefetches them in the next frame. After the scene has
// changed, a few unneeded cache lines are fetched for one frame.
#include "engine/trail.h"

#include <algorithm>
#include <utility>

namespace engine {

static constexpr std::size_t lineSize = 64; ///< bytes in a cache line
static constexpr std::size_t ahead = 48;    ///< how many cache lines are fetched in advance

static void fetch(std::uintptr_t place) { __builtin_prefetch(reinterpret_cast<const void*>(place)); }

void Trail::begin() {
    known = std::exchange(next, 0);
    for (std::size_t i = 0; i < std::min(ahead, known); ++i) fetch(lines[i]);
}

void Trail::record(const void* first, const void* end) {
    for (auto at = std::uintptr_t(first) / lineSize * lineSize; at < std::uintptr_t(end); at += lineSize) {
        if (next + ahead < known) fetch(lines[next + ahead]);
        if (next == lines.size()) lines.resize(2 * next + 1);
        lines[next++] = at;
    }
}

} // namespace engine
