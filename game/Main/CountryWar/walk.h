// A team's walk along the roads: the cities and bends on its way, and when it reaches each of them. The
// team's figure and route markers only read it.
#pragma once

#include <vector>

#include "game/Main/CountryWar/CountryWarLogic.h"

namespace war {

/// Map units per second. A little faster than on the servers, so that a team is already there when they
/// report its arrival.
inline constexpr double HERO_SPEED = 100.5;

class Walk {
public:
    /// The end of a straight segment.
    struct Step {
        engine::Vec place;
        double time = 0; ///< seconds from the start of the walk
        CityId city;     ///< 0 for a bend of the road
    };

    Walk(CityId from, const Way& way);

    void advance(double seconds);
    /// Call this after `away` seconds in the background. The team hurries to the end of the segment on which
    /// it should be by now.
    void GeneralChangeSpeed(double away);
    /// Ends the walk at the next city.
    void endAtNextCity();

    /// The first step is the start of the walk.
    const std::vector<Step>& steps() const { return path; }
    std::size_t reached() const { return last; } ///< index of the last step that the team has reached
    bool over() const { return last + 1 == path.size(); }
    /// The current speed, as a multiple of the normal one.
    double CurSpeed() const;

    engine::Vec place() const;
    bool facesLeft() const;
    CityId CurNode() const;  ///< the last city that the team has reached
    CityId NextCity() const; ///< the next city on the way; at the end of the walk the last one

private:
    std::size_t nextCityStep() const;

    std::vector<Step> path;
    std::size_t last = 0;
    std::size_t FastForWard = 0; ///< index of the step up to which the team hurries
    double time = 0;
};

} // namespace war
