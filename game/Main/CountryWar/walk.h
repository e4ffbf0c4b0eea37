// A team's walk along the roads, as a line in time: from one city over the bends of each road to the next.
// The figure and the markers on its way only read it.
#pragma once

#include <vector>

#include "game/Main/CountryWar/CountryWarLogic.h"

namespace war {

/// A little faster than the servers reckon, so that a team is there when they say so.
inline constexpr double HERO_SPEED = 100.5;

class Walk {
public:
    /// The end of a straight segment.
    struct Step {
        engine::Vec place;
        double time = 0; ///< from the beginning of the walk
        CityId city;     ///< none: a bend of the road
    };

    Walk(CityId from, const Way& way);

    void pass(double seconds);
    /// After so many seconds in the background: hurries to the end of the segment in which it would be now.
    void GeneralChangeSpeed(double away);
    /// It ends at the city that it is heading for.
    void endAtNextCity();

    /// The first is where it began.
    const std::vector<Step>& steps() const { return line; }
    std::size_t reached() const { return last; } ///< the last of them that was
    bool over() const { return last + 1 == line.size(); }
    /// How many times faster than usual its time passes.
    double CurSpeed() const;

    engine::Vec place() const;
    bool facesLeft() const;
    CityId CurNode() const;  ///< the city that it has reached last
    CityId NextCity() const; ///< where it is heading; at the end of the way the last city

private:
    std::size_t nextCityStep() const;

    std::vector<Step> line;
    std::size_t last = 0;
    std::size_t FastForWard = 0; ///< the step up to which it hurries
    double time = 0;
};

} // namespace war
