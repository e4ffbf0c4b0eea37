// Hits, the end of a round and the checks for the end of the battle are stored as points in time, not as
// seconds left. So no time is lost or counted twice while another scene runs.
#include "game/Main/CountryWar/AtkCity/playback.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/scheduler.h"
#include "game/Base/kinds.h"

using engine::tolerance;

namespace war {

static constexpr double lastTick = 1;      ///< seconds for which the clock shows 0
static constexpr double betweenChecks = 4; ///< seconds between checks whether the battle is over

void Playback::advance(double moment) {
    now = moment;
    if (currentPhase == Phase::Fighting || currentPhase == Phase::Arriving) strike();
    if (currentPhase == Phase::Fighting) now + tolerance < ends ? count() : endRound();
    if (currentPhase == Phase::Waiting && !watch.rounds.empty() && !beaten()) fallen ? nextRound() : place();
    if (nextCheck && now + tolerance >= *nextCheck) checkWinner();
}

void Playback::resume(double moment) {
    now = moment;
    if (currentPhase == Phase::Over) return;
    if (watch.rounds.size() > 1) {
        while (watch.rounds.size() > 1) watch.DeleteBufferTableDB();
        return place();
    }
    if (currentPhase == Phase::Waiting || currentPhase == Phase::Falling) return;
    hits = hitsDue();
    if (hits > 0) nextCheck.reset();
    if (currentPhase != Phase::Fighting) return;
    count();
    if (countdown() == 0) endRound();
}

void Playback::died() {
    if (currentPhase != Phase::Falling) return;
    watch.DeleteBufferTableDB();
    currentPhase = Phase::Waiting;
}

void Playback::arrived() {
    if (currentPhase == Phase::Arriving) ShowTime();
}

void Playback::resultArrived() {
    decided = true;
    if (countdown() > CITYWAR_TIME) ends = now + CITYWAR_TIME + lastTick;
}

Count Playback::countdown() const {
    return currentPhase == Phase::Fighting ? Count(std::max(0., std::ceil(ends - lastTick - now - tolerance)))
                                           : 0;
}

float Playback::blood(WarSide side) const {
    return bloodAfter(fighterOf(shown, side), GetWarTime(shown), hits);
}

void Playback::place() {
    fallen.reset();
    nextCheck.reset();
    lastRows = {};
    takeRound();
    placed.publish();
    ShowTime();
}

void Playback::nextRound() {
    WarSide side = *fallen;
    int row = lastRows[side] = grids[side].CheckIndex(lastRows[side] % TroopGrid::rows + 1);
    if (int& length = grids[side].lengths.at(row - 1); length > 0) {
        --length;
        marched.publish(side, row);
    }
    takeRound();
    currentPhase = Phase::Arriving;
    arriving.publish(side, arrivalOf(lastRows));
}

void Playback::takeRound() {
    shown = watch.rounds.front();
    began = now;
    hits = 0;
    for (WarSide side : sides) grids[side].ChangeTeamNum(std::max<Count>(1, fighterOf(shown, side).nNum) - 1);
}

void Playback::ShowTime() {
    currentPhase = Phase::Fighting;
    ends = now + double(GetWarTime(shown)) + lastTick;
    told = -1;
    count();
}

Count Playback::hitsDue() const {
    double until =
        currentPhase == Phase::Fighting ? std::min(now + tolerance, ends - tolerance) : now + tolerance;
    return Count(std::max(0., std::floor((until - began - firstHit) / betweenHits) + 1));
}

void Playback::strike() {
    if (hitsDue() <= hits) return;
    hits = hitsDue();
    nextCheck.reset();
    for (WarSide side : sides) struck.publish(side, hitOf(fighterOf(shown, side), GetWarTime(shown), hits));
}

void Playback::count() {
    Count left = countdown();
    if (std::exchange(told, left) != left) counted.publish(left);
}

void Playback::endRound() {
    currentPhase = Phase::Falling;
    hits = GetBloodTimes(GetWarTime(shown));
    fallen = loserOf(shown);
    nextCheck = now + betweenChecks;
    fell.publish(*fallen);
}

void Playback::checkWinner() {
    nextCheck = now + betweenChecks;
    if (!decided && !beaten()) return;
    nextCheck.reset();
    currentPhase = Phase::Over;
    over.publish();
}

} // namespace war
