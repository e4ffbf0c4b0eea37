// Where small pictures and signs lie on a shared texture. Space is given in shelves of like heights, and
// taken back.
#pragma once

#include <optional>
#include <utility>
#include <vector>

namespace engine {

class Atlas {
public:
    Atlas(int width, int height) : width(width), height(height) {}

    /// The upper left corner of a free place; nothing when there is none.
    std::optional<std::pair<int, int>> take(int width, int height);
    /// Takes a place back, by what take() answered.
    void give(int x, int y, int width);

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
