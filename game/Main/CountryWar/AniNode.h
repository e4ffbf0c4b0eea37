// The markers on the bends of a way. They appear one after the other, and each goes when a team passes it.
#pragma once

#include <vector>

#include "engine/figure.h"
#include "game/Main/CountryWar/walk.h"

namespace war {

class RoadMarkers : public engine::Node {
public:
    explicit RoadMarkers(const Walk& walk);

    /// Keeps up with the walk that they were made for.
    void follow(const Walk& walk);
    /// The walk has come to its end: what is left of them fades.
    void finish();
    /// How many have appeared and wait for the team. Those that fade are children.
    std::size_t standing() const { return shown - passed; }

    void draw(engine::Canvas& canvas) override;

protected:
    void frame(double seconds) override;

private:
    struct Marker {
        std::size_t step; ///< of the walk
        engine::Vec place;
        float angle;
        engine::Transform onRoad; ///< both in one
    };

    void pass(std::size_t step);
    engine::Rect inSight() const;

    std::vector<Marker> markers; ///< those from `passed` up to `shown` stand on the road
    std::size_t passed = 0, shown = 0;
    double time = 0, untilNext = 0, hurry = 1;
    engine::Figure RoadPtAni;               ///< is drawn for each that stands
    double round = 1;                       ///< seconds of its movement
    std::vector<engine::Transform> beating; ///< together, while they are drawn
};

} // namespace war
