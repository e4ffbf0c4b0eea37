// The map is far larger than the screen. These say which part of it a window shows for a purpose, what has to
// be drawn then, and where that is on the radar. A window is an area of the map, and never leaves it.
#pragma once

#include "engine/geometry.h"

namespace war {

inline constexpr engine::Size mapSize{5700, 4480};

// The land is cut into areas, numbered from 1, row by row from the lower left. Each is one picture.
inline constexpr engine::Size areaSize{1140, 640};
inline constexpr int areaColumns = 5, areaRows = 7, areas = areaColumns * areaRows;

inline constexpr double scrollTime = .5; ///< of every move that the map makes by itself

/// The area of a point; beyond the map's edge the nearest one.
int CountCurPoints(engine::Vec point);
engine::Vec middleOf(int area);
/// Whether an area is drawn while the middle of the window lies in another: that one, and those around it.
bool aroundArea(int area, int centre);

/// The window with a point in its middle, as far as the edges of the map let it.
engine::Rect centredOn(engine::Vec point, engine::Size window);
/// The same for a team. In the lower corners of the map the window keeps to the edge a little longer.
engine::Rect centredOnTeam(engine::Vec point, engine::Size window);
/// Moves a window just so far that a tapped city near its edge has room for its ring. `corner` is the lower
/// left one of what the city covers.
engine::Rect nudged(engine::Rect window, engine::Vec city, engine::Vec corner);
/// The middle of a city's ring: on the city, unless its buttons would hang over the edge of the map.
engine::Vec ringPlace(engine::Vec city);
/// What a scroll view is told to show a window: from the left and from the top, of all that it can travel.
engine::Vec percentOf(engine::Rect window);

inline constexpr float RADER_WIDTH = 763, RADER_HEIGHT = 600;
/// From the map to the radar and back, both from their lower left corner.
inline constexpr engine::Transform toRadar{RADER_WIDTH / mapSize.width, 0, 0, RADER_HEIGHT / mapSize.height};
inline constexpr engine::Transform fromRadar = toRadar.inverse();

} // namespace war
