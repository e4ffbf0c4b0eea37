// The markers on the bends of a way. They appear one after the other, and each goes when a team passes it.
#pragma once

#include "engine/node.h"
#include "game/Main/CountryWar/walk.h"

namespace war {

class RoadMarkers : public engine::Node {
public:
    explicit RoadMarkers(const Walk& walk);

    /// Keeps up with the walk that they were made for.
    void follow(const Walk& walk);
    /// The walk has come to its end: what is left of them fades.
    void finish() { pass(steps.size()); }

protected:
    void frame(double seconds) override;

private:
    void mark(std::size_t step, bool wanted);
    void pass(std::size_t upTo);

    const std::vector<Walk::Step> steps; ///< a marker hangs under the number of its step
    std::vector<bool> marked;            ///< of each step
    std::size_t shown = 0, passed = 0;
    double hurry = 1, untilNext = 0;
};

} // namespace war
