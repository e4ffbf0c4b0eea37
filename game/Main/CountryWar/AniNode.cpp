// Four teams can have a hundred markers on the screen, and a long route has hundreds more. So all markers of
// a route are drawn with one figure, and a marker gets a node of its own only while it fades on the screen.
// Markers that a team passes before they have appeared are skipped.
#include "game/Main/CountryWar/AniNode.h"

#include <cmath>

#include "engine/canvas.h"
#include "engine/stage.h"
#include "game/Main/CountryWar/terrain.h"

using namespace engine;

namespace war {

static constexpr const char *waiting = "Animation1", *fading = "Animation2";
static constexpr double interval = .1;
static constexpr std::size_t wave = 5; ///< every fifth marker pulses at the same time
static constexpr float beyondScreen = 30;

RoadMarkers::RoadMarkers(const Walk& walk) : RoadPtAni(roadEffects) {
    auto& steps = walk.steps();
    for (std::size_t step = 1; step + 1 < steps.size(); ++step) {
        if (steps[step].city) continue;
        Vec place = steps[step].place;
        float angle = engine::GetPointAngle(place, steps[step + 1].place);
        markers.push_back({step, place, angle, Transform::move(place) * Transform::turn(angle)});
    }
    RoadPtAni.play(waiting);
    for (auto& course : Stage::current().figures.movements(roadEffects))
        if (course.movement == waiting) period = course.seconds;
    wantFrames();
}

void RoadMarkers::follow(const Walk& walk) {
    pace = walk.CurSpeed();
    fadeUpTo(walk.reached());
}

void RoadMarkers::finish() {
    if (!markers.empty()) fadeUpTo(markers.back().step);
}

void RoadMarkers::frame(double seconds) {
    for (; untilNext <= 0 && shown < markers.size(); ++shown) untilNext += interval;
    untilNext -= seconds * pace;
    time += seconds;
}

void RoadMarkers::fadeUpTo(std::size_t step) {
    for (; passed < markers.size() && markers[passed].step <= step; ++passed) {
        const Marker& marker = markers[passed];
        if (passed >= shown || !inSight().contains(marker.place)) continue;
        Figure& figure = add(effect(roadEffects, fading, marker.place));
        figure.rotation = marker.angle;
        figure.onMovement = [&figure](MovementEvent, const std::string&) { figure.remove(); };
    }
    shown = std::max(shown, passed);
}

void RoadMarkers::draw(Canvas& canvas) {
    canvas.trail.pass(markers);
    Rect seen = inSight();
    for (std::size_t first = passed; first < std::min(passed + wave, shown); ++first) {
        double behind = double(first % wave) / wave;
        RoadPtAni.stopAt(int(std::fmod(time + (1 - behind) * period, period) * Figure::frameRate));
        pulsing.clear();
        for (std::size_t i = first; i < shown; i += wave)
            if (seen.contains(markers[i].place)) pulsing.push_back(markers[i].onRoad);
        RoadPtAni.stamp(canvas, pulsing);
    }
}

Rect RoadMarkers::inSight() const {
    return toStage().inverse().boundingBoxOf(Stage::current().visibleArea()).grown(beyondScreen);
}

} // namespace war
