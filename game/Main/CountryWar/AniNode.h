// The markers along a route, one at each bend of the road. They appear one after the other, and fade when the
// team passes them.
#pragma once

#include <vector>

#include "engine/figure.h"
#include "game/Main/CountryWar/walk.h"

namespace war {

class RoadMarkers : public engine::Node {
public:
    explicit RoadMarkers(const Walk& walk);

    /// Fades the markers that the team has passed. `walk` must be the one for which the markers were made.
    void follow(const Walk& walk);
    /// The walk is over: fades the remaining markers.
    void finish();
    /// The number of markers that wait for the team. Those that are fading are child nodes, and not counted.
    std::size_t waitingMarkers() const { return shown - passed; }

    void draw(engine::Canvas& canvas) override;

protected:
    void frame(double seconds) override;

private:
    struct Marker {
        std::size_t step; ///< index in Walk::steps()
        engine::Vec place;
        float angle;
        engine::Transform onRoad; ///< position and angle combined
    };

    void fadeUpTo(std::size_t step);
    engine::Rect inSight() const;

    std::vector<Marker> markers; ///< the markers with index `passed` to `shown` - 1 are visible
    std::size_t passed = 0, shown = 0;
    double time = 0, untilNext = 0, pace = 1;
    engine::Figure RoadPtAni;               ///< drawn at every visible marker
    double period = 1;                      ///< duration of the figure's animation, in seconds
    std::vector<engine::Transform> pulsing; ///< used by draw(): the markers that pulse at the same time
};

} // namespace war
