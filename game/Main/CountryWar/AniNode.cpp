// What a team has passed while the map was away gets no marker any more.
#include "game/Main/CountryWar/AniNode.h"

#include "game/Fight/projectile.h"
#include "game/Main/CountryWar/terrain.h"

using namespace engine;

namespace war {

static constexpr double interval = .1;

RoadMarkers::RoadMarkers(const Walk& walk) : steps(walk.steps()) { wantFrames(); }

void RoadMarkers::follow(const Walk& walk) {
    hurry = walk.CurSpeed();
    pass(walk.reached());
}

void RoadMarkers::frame(double seconds) {
    for (shown = std::max(shown, passed); untilNext <= 0 && shown + 2 < steps.size();) {
        const Walk::Step& step = steps[++shown];
        if (step.city) continue;
        auto marker = effect(roadEffects, "Animation1", step.place);
        marker->rotation = fight::GetPointAngle(step.place, steps[shown + 1].place);
        add(std::move(marker), 0, int(shown));
        untilNext += interval;
    }
    untilNext -= seconds * hurry;
}

void RoadMarkers::pass(std::size_t upTo) {
    while (passed < upTo) {
        auto* marker = child<Figure>(int(++passed));
        if (!marker) continue;
        marker->play("Animation2");
        marker->onMovement = [marker](Movement what, const std::string&) {
            if (what != Movement::Start) marker->remove();
        };
    }
}

} // namespace war
