// What the campaign's screens share: a point on a map, the road between two points, and texts that turn red
// if the lord lacks something.
#pragma once

#include <functional>

#include "engine/figure.h"
#include "game/Common/screen.h"
#include "game/Main/Dungeon/DungeonLogic.h"

namespace campaign {

/// A point on a map. Big points also show their boss, their name and the stars won.
class PointWidget : public Screen {
public:
    PointWidget(Point point, PointType type, engine::Vec place, std::function<void()> tapped);

    /// Updates a point of a chapter. `stars`: -1 if the point was never won. `reached`: whether the lord has
    /// come as far as this point.
    void show(Count stars, bool reached);
    void UpdatePointStars(Count stars);
    /// Shows or removes the flag that marks the point to be fought next.
    void setFrontier(bool here);
    /// The widget at which the guide finger points: pass it to pointAt().
    engine::Node& image() const { return *picture; }

    const Point point;

private:
    void CreateBossAniLayout();
    void pressed(const engine::Touch& touch);

    const bool big;
    std::function<void()> tapped;
    engine::Node* picture = nullptr;
    engine::Figure* boss = nullptr;
};

/// The tag of the node that holds a map's roads.
inline constexpr int roadsTag = 1;
/// Draws a dotted road between two points of a map, in red if the lord has `walked` it.
void drawRoad(engine::Node& map, engine::Vec from, engine::Vec to, bool walked);

/// Shows a text in green, or in red if the lord does not have `enough`.
void showEnough(View view, std::string_view label, std::string_view text, bool enough);
/// The attempts left and the attempts per day: "7/10"; "无限" if unlimited.
std::string attemptsText(Attempts attempts);

/// Calls `redraw` now, and whenever the lord's record or his progress changes.
void followProgress(Life& life, std::function<void()> redraw);

/// Offers to reset the used attempts at a point, for gold. If the lord cannot pay, shows the text `tooPoor`,
/// or opens the top-up if `tooPoor` is "". A point without an index stands for all elite points together.
void offerAttempts(Life& life, Point point, std::string_view tooPoor, std::function<void()> bought = {});

} // namespace campaign
