// Finds free areas on a texture that is divided into shelves. Each shelf keeps a list of its free spans, from
// left to right.
#include "engine/atlas.h"

#include <algorithm>

namespace engine {

std::optional<std::pair<int, int>> Atlas::take(int w, int h) {
    if (w > width || h > height) return {};
    auto fit = [&](Shelf& shelf) {
        return std::find_if(
            shelf.free.begin(), shelf.free.end(), [&](Span& span) { return span.width >= w; });
    };
    auto cut = [&](Shelf& shelf, std::vector<Span>::iterator span) {
        std::pair place{span->x, shelf.y};
        span->x += w;
        span->width -= w;
        if (span->width == 0) shelf.free.erase(span);
        return place;
    };
    auto search = [&](int highest) -> std::optional<std::pair<int, int>> {
        Shelf* best = nullptr;
        for (auto& shelf : shelves)
            if (shelf.height >= h && shelf.height <= highest && (!best || shelf.height < best->height) &&
                fit(shelf) != shelf.free.end())
                best = &shelf;
        if (!best) return {};
        return cut(*best, fit(*best));
    };
    // Prefers a shelf that is only slightly taller than the area, then a new shelf, then any shelf that is
    // tall enough.
    if (auto place = search(h + h / 4 + 4)) return place;
    int bottom = shelves.empty() ? 0 : shelves.back().y + shelves.back().height;
    int tall = std::min((h + 7) / 8 * 8, height - bottom);
    if (tall >= h) {
        shelves.push_back({bottom, tall, {{0, width}}});
        return cut(shelves.back(), shelves.back().free.begin());
    }
    return search(height);
}

void Atlas::release(int x, int y, int w) {
    auto shelf = std::find_if(shelves.begin(), shelves.end(), [&](Shelf& one) { return one.y == y; });
    auto& free = shelf->free;
    auto next = std::find_if(free.begin(), free.end(), [&](Span& span) { return span.x > x; });
    auto span = free.insert(next, {x, w});
    if (span + 1 != free.end() && (span + 1)->x == x + w) {
        span->width += (span + 1)->width;
        free.erase(span + 1);
    }
    if (span != free.begin() && (span - 1)->x + (span - 1)->width == x) {
        (span - 1)->width += span->width;
        free.erase(span);
    }
    // Merges empty neighbouring shelves, so that taller areas fit, and removes an empty last shelf.
    auto empty = [&](const Shelf& one) { return one.free.size() == 1 && one.free[0].width == width; };
    for (std::size_t i = 0; i + 1 < shelves.size();)
        if (empty(shelves[i]) && empty(shelves[i + 1])) {
            shelves[i].height += shelves[i + 1].height;
            shelves.erase(shelves.begin() + std::ptrdiff_t(i) + 1);
        } else {
            ++i;
        }
    if (!shelves.empty() && empty(shelves.back())) shelves.pop_back();
}

} // namespace engine
