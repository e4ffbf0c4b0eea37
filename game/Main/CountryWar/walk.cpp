// Time that is left at the end of a segment is used in the next, so that a walk does not depend on the frame
// rate.
#include "game/Main/CountryWar/walk.h"

#include <algorithm>

using namespace engine;

namespace war {

static constexpr double hurry = 50;

Walk::Walk(CityId from, const Way& way) : line{{placeOf(from), 0, from}} {
    auto add = [&](Vec place, CityId city) {
        line.push_back({place, line.back().time + (place - line.back().place).length() / HERO_SPEED, city});
    };
    for (CityId next : way) {
        for (Vec bend : GetLinkCityData(std::exchange(from, next), next)) add(bend, {});
        add(placeOf(next), next);
    }
}

void Walk::advance(double seconds) {
    while (!over()) {
        double speed = CurSpeed(), needed = (line[last + 1].time - time) / speed;
        if (seconds < needed) {
            time += seconds * speed;
            return;
        }
        seconds -= needed;
        time = line[++last].time;
    }
}

void Walk::GeneralChangeSpeed(double away) {
    // `goal` is the time at which the current segment began, plus the `away` seconds in the background. The
    // times of the steps are for HERO_SPEED, so they are converted to `roadSpeed`, at which the servers move
    // teams.
    double goal = line[last].time + away;
    auto step =
        std::ranges::find_if(line, [&](auto& one) { return one.time * HERO_SPEED / roadSpeed > goal; });
    FastForWard = std::size_t(step - line.begin());
}

void Walk::endAtNextCity() { line.resize(nextCityStep() + 1); }

double Walk::CurSpeed() const { return last < FastForWard && !over() ? hurry : 1; }

Vec Walk::place() const {
    if (over()) return line.back().place;
    const Step &from = line[last], &to = line[last + 1];
    double part = to.time > from.time ? (time - from.time) / (to.time - from.time) : 0;
    return from.place + (to.place - from.place) * float(part);
}

bool Walk::facesLeft() const {
    std::size_t to = std::min(last + 1, line.size() - 1);
    return to > 0 && line[to].place.x < line[to - 1].place.x;
}

CityId Walk::CurNode() const {
    std::size_t step = last;
    while (step > 0 && !line[step].city) --step;
    return line[step].city;
}

CityId Walk::NextCity() const { return line[nextCityStep()].city; }

std::size_t Walk::nextCityStep() const {
    std::size_t step = std::min(last + 1, line.size() - 1);
    while (step + 1 < line.size() && !line[step].city) ++step;
    return step;
}

} // namespace war
