// Allocates space on a shared texture for small pictures and texts. The texture is divided into shelves: rows
// of areas with similar heights.
#pragma once

#include <optional>
#include <utility>
#include <vector>

namespace engine {

class Atlas {
public:
    Atlas(int width, int height) : width(width), height(height) {}

    /// Reserves an area and returns its upper left corner; nullopt if there is no room.
    std::optional<std::pair<int, int>> take(int width, int height);
    /// Frees an area, given the corner that take() returned and the area's width.
    void release(int x, int y, int width);

private:
    struct Span {
        int x, width;
    };
    struct Shelf {
        int y, height;
        std::vector<Span> free;
    };
    std::vector<Shelf> shelves; ///< from top to bottom, without gaps
    int width, height;
};

} // namespace engine
