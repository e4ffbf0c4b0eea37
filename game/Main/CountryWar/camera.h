// The map is far larger than the screen. The part of the map that the screen shows is called the window; it
// never extends beyond the map. These functions calculate where the window is, which areas of the map have to
// be drawn, and where a point of the map is on the radar.
#pragma once

#include "engine/geometry.h"

namespace war {

inline constexpr engine::Size mapSize{5700, 4480};

// The land is cut into areas, numbered from 1, row by row from the lower left. Each is one picture.
inline constexpr engine::Size areaSize{1140, 640};
inline constexpr int areaColumns = 5, areaRows = 7, areas = areaColumns * areaRows;

inline constexpr double scrollTime = .5; ///< duration of an automatic scroll, in seconds

/// The area that contains a point, or the nearest one if the point is beyond the map's edge.
int CountCurPoints(engine::Vec point);
engine::Vec middleOf(int area);
/// Whether `area` is drawn while the middle of the window is in the area `centre`. Only `centre` and its
/// neighbours are drawn.
bool aroundArea(int area, int centre);

/// The window with a point in its middle, or as near to that as the edges of the map allow.
engine::Rect centredOn(engine::Vec point, engine::Size window);
/// The window for a team at `point`. This is centredOn(), except in the lower corners of the map: there the
/// window is at the map's lower edge.
engine::Rect centredOnTeam(engine::Vec point, engine::Size window);
/// Moves the window just far enough that a tapped city near its edge has room for its ring of buttons.
/// `corner` is the lower left corner of the city's bounding box.
engine::Rect withRoomForRing(engine::Rect window, engine::Vec city, engine::Vec corner);
/// The middle of a city's ring: on the city, unless the ring's buttons would be beyond the edge of the map.
engine::Vec ringPlace(engine::Vec city);
/// The scroll position that shows a window, in percent from the left and from the top.
engine::Vec percentOf(engine::Rect window);

inline constexpr float RADER_WIDTH = 763, RADER_HEIGHT = 600;
/// Convert positions on the map to positions on the radar, and back. Both count from the lower left corner.
inline constexpr engine::Transform toRadar{RADER_WIDTH / mapSize.width, 0, 0, RADER_HEIGHT / mapSize.height};
inline constexpr engine::Transform fromRadar = toRadar.inverse();

} // namespace war
