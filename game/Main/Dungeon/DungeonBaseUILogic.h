// What the campaign's screens share: a point as both maps show it, the road between two, and the colours of
// what is enough and what is not.
#pragma once

#include <functional>

#include "engine/figure.h"
#include "game/Common/screen.h"
#include "game/Main/Dungeon/DungeonLogic.h"

namespace campaign {

/// A camp or a town on a map. Before a big one its boss stands, over its name and the stars that were won.
class PointWidget : public Screen {
public:
    PointWidget(Point point, PointType type, engine::Vec place, std::function<void()> tapped);

    /// A point of a chapter, by what was won there and whether the lord has come so far.
    void show(Count stars, bool reached);
    void UpdatePointStars(Count stars);
    /// Plants the flag of the frontier here, or takes it away.
    void setFrontier(bool here);
    /// What the finger points at.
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

/// Steps from one point of a map to the next; those that the lord has walked are red.
void drawRoad(engine::Node& map, engine::Vec from, engine::Vec to, bool walked);

/// A text in green, or in red when the lord is short of what it tells.
void showEnough(View view, std::string_view label, std::string_view text, bool enough);
/// "7/10", or "无限".
std::string attemptsText(Attempts attempts);

/// Redraws whenever the lord or his progress changes.
void followProgress(Life& life, std::function<void()> redraw);

/// Offers the lord his attempts at a point anew. `tooPoor`: what he is told without gold; with "" the top-up
/// opens. Without a point's index it is for the elite points as a whole.
void offerAttempts(Life& life, Point point, std::string_view tooPoor, std::function<void()> bought = {});

} // namespace campaign
