// Time that is left at the end of a segment is used in the next, so that a walk does not depend on the frame
// rate.
#include "game/Main/CountryWar/walk.h"

#include <algorithm>

using namespace engine;

namespace war {

static constexpr double hurry = 50;

Walk::Walk(CityId from, const Way& way) : path{{placeOf(from), 0, from}} {
    auto add = [&](Vec place, CityId city) {
        path.push_back({place, path.back().time + (place - path.back().place).length() / HERO_SPEED, city});
    };
    for (CityId next : way) {
        for (Vec bend : GetLinkCityData(std::exchange(from, next), next)) add(bend, {});
        add(placeOf(next), next);
    }
}

void Walk::advance(double seconds) {
    while (!over()) {
        double speed = CurSpeed(), needed = (path[last + 1].time - time) / speed;
        if (seconds < needed) {
            time += seconds * speed;
            return;
        }
        seconds -= needed;
        time = path[++last].time;
    }
}

void Walk::GeneralChangeSpeed(double away) {
    // `goal` is `away` seconds after the figure began the current segment. It is compared with the times at
    // which the servers reach the steps: they move teams at `roadSpeed`, a little slower than the figure.
    double goal = path[last].time + away;
    auto step =
        std::ranges::find_if(path, [&](auto& one) { return one.time * HERO_SPEED / roadSpeed > goal; });
    FastForWard = std::size_t(step - path.begin());
}

void Walk::endAtNextCity() { path.resize(nextCityStep() + 1); }

double Walk::CurSpeed() const { return last < FastForWard && !over() ? hurry : 1; }

Vec Walk::place() const {
    if (over()) return path.back().place;
    const Step &from = path[last], &to = path[last + 1];
    double part = to.time > from.time ? (time - from.time) / (to.time - from.time) : 0;
    return from.place + (to.place - from.place) * float(part);
}

bool Walk::facesLeft() const {
    std::size_t to = std::min(last + 1, path.size() - 1);
    return to > 0 && path[to].place.x < path[to - 1].place.x;
}

CityId Walk::CurNode() const {
    std::size_t step = last;
    while (step > 0 && !path[step].city) --step;
    return path[step].city;
}

CityId Walk::NextCity() const { return path[nextCityStep()].city; }

std::size_t Walk::nextCityStep() const {
    std::size_t step = std::min(last + 1, path.size() - 1);
    while (step + 1 < path.size() && !path[step].city) ++step;
    return step;
}

} // namespace war
