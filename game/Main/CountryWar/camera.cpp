// The window is as large as the screen, and so can be larger than the design area.
#include "game/Main/CountryWar/camera.h"

#include <algorithm>
#include <cstdlib>

using namespace engine;

namespace war {

namespace {

constexpr float nearEdge = 150; ///< the window moves if a tapped city is closer to its edge than this
/// The distance of the tapped city from the edge after the window has moved. `roomAbove` is for the upper
/// edge.
constexpr float ringRoom = 200, roomAbove = 184;
constexpr float ringRadius = 172; ///< radius of the ring around a city, including its buttons
/// In the map's two lower corner areas, the window stays at the map's lower edge while the team is in the
/// lowest 54 % of the area.
constexpr float cornerHeight = .54f;

Rect inside(Vec corner, Size window) {
    return {std::clamp(corner.x, 0.f, std::max(0.f, mapSize.width - window.width)),
            std::clamp(corner.y, 0.f, std::max(0.f, mapSize.height - window.height)), window.width,
            window.height};
}

} // namespace

int CountCurPoints(Vec point) {
    int column = int(std::clamp(point.x / areaSize.width, 0.f, areaColumns - 1.f));
    int row = int(std::clamp(point.y / areaSize.height, 0.f, areaRows - 1.f));
    return row * areaColumns + column + 1;
}

Vec middleOf(int area) {
    auto [row, column] = std::pair((area - 1) / areaColumns, (area - 1) % areaColumns);
    return {(float(column) + .5f) * areaSize.width, (float(row) + .5f) * areaSize.height};
}

bool aroundArea(int area, int centre) {
    auto one = std::div(area - 1, areaColumns), other = std::div(centre - 1, areaColumns);
    return std::abs(one.quot - other.quot) <= 1 && std::abs(one.rem - other.rem) <= 1;
}

Rect centredOn(Vec point, Size window) {
    return inside(point - Vec{window.width, window.height} * .5f, window);
}

Rect centredOnTeam(Vec point, Size window) {
    int area = CountCurPoints(point);
    if ((area == 1 || area == areaColumns) && point.y <= cornerHeight * areaSize.height) point.y = 0;
    return centredOn(point, window);
}

Rect withRoomForRing(Rect window, Vec city, Vec corner) {
    Vec moved = window.lowerLeft();
    if (corner.x >= window.right() - nearEdge) moved.x = city.x + ringRoom - window.width;
    if (corner.x <= window.x + nearEdge) moved.x = city.x - ringRoom;
    if (corner.y >= window.top() - nearEdge) moved.y = city.y + roomAbove - window.height;
    if (corner.y <= window.y + nearEdge) moved.y = city.y - ringRoom;
    return inside(moved, window.size());
}

Vec ringPlace(Vec city) {
    return {std::clamp(city.x, ringRadius, mapSize.width - ringRadius),
            std::clamp(city.y, ringRadius, mapSize.height - ringRadius)};
}

Vec percentOf(Rect window) {
    return {100 * window.x / std::max(1.f, mapSize.width - window.width),
            100 - 100 * window.y / std::max(1.f, mapSize.height - window.height)};
}

} // namespace war
