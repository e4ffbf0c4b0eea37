// A way across the land has hundreds of bends: only those on the screen have a figure. What a team has passed
// while the map was away gets no marker any more.
#include "game/Main/CountryWar/AniNode.h"

#include "engine/stage.h"
#include "game/Fight/projectile.h"
#include "game/Main/CountryWar/terrain.h"

using namespace engine;

namespace war {

static constexpr double interval = .1;
static constexpr float beyondScreen = 60;

RoadMarkers::RoadMarkers(const Walk& walk) : steps(walk.steps()), marked(steps.size()) { wantFrames(); }

void RoadMarkers::follow(const Walk& walk) {
    hurry = walk.CurSpeed();
    pass(walk.reached());
}

void RoadMarkers::frame(double seconds) {
    for (shown = std::max(shown, passed); untilNext <= 0 && shown + 2 < steps.size();)
        if (!steps[++shown].city) untilNext += interval;
    untilNext -= seconds * hurry;

    Rect seen = toStage().inverse().around(Stage::current().screen()).grown(beyondScreen);
    for (std::size_t step = passed + 1; step <= shown; ++step)
        mark(step, !steps[step].city && seen.contains(steps[step].place));
}

void RoadMarkers::mark(std::size_t step, bool wanted) {
    if (marked[step] == wanted) return;
    marked[step] = wanted;
    if (!wanted) return removeChild(int(step));
    auto marker = effect(roadEffects, "Animation1", steps[step].place);
    marker->rotation = fight::GetPointAngle(steps[step].place, steps[step + 1].place);
    add(std::move(marker), 0, int(step));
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
