// The server's numbers for a round may be of any size, and integers could overflow. So life bars are
// calculated in floating point.
#include "game/Main/CountryWar/AtkCity/AtkCitySceneLogic.h"

#include <algorithm>
#include <numeric>

#include "game/Base/kinds.h"
#include "game/Base/times.h"
#include "game/serverDB/DataTable.h"

namespace war {

static Count ceilDivide(Count number, Count by) { return number / by + (number % by > 0); }
/// How long a round lasts after its first hit, in seconds. There is always enough time for a second hit.
static Count laterTime(Count time) { return std::max(time - firstHit, betweenHits); }

bool CheckBAtk(const WatchedTeams& teams, WarSide side) {
    if (side == WarSide::Defenders) return teams.defenders > 0;
    return std::ranges::any_of(teams.attackers, [](const CityForce& force) { return force.nCityNum > 0; });
}

ConsumeId GetConsumeFenShenID() { return ConsumeId(globalParameter("WarFenshen", 2)); }

Count GetWarTime(const CityWatchRecord& round) {
    constexpr Count longest = anHour;
    return std::clamp<Count>(round.statyTime, CITYWAR_TIME, longest);
}

Count GetFirstBlood(Count lost, Count time) {
    return lost / std::max<Count>(1, ceilDivide(time - firstHit, betweenHits));
}
Count GetDamage(Count lost, Count time) { return lost / (ceilDivide(laterTime(time), betweenHits) + 1); }
Count GetBloodTimes(Count time) { return laterTime(time) / betweenHits + 1; }

Hit::Move moveOf(Count number) { return Hit::Move((number - 1) % (Hit::ManualSkill + 1)); }

Hit hitOf(const WatchFighter& fighter, Count time, Count number) {
    Count damage =
        number == 1 ? GetFirstBlood(fighter.nHPConsume, time) : GetDamage(fighter.nHPConsume, time);
    return {moveOf(number), damage, bloodAfter(fighter, time, number)};
}

float bloodAfter(const WatchFighter& fighter, Count time, Count hits) {
    if (fighter.nTotalHP <= 0) return 0;
    double toLose = hits < GetBloodTimes(time) ? double(fighter.nHPConsume) : 0;
    if (hits > 0)
        toLose -= double(GetFirstBlood(fighter.nHPConsume, time)) +
                  double(hits - 1) * double(GetDamage(fighter.nHPConsume, time));
    double blood = double(fighter.nCurHP) + std::max(0., toLose);
    return float(std::clamp(100 * blood / double(fighter.nTotalHP), 0., 100.));
}

int TroopGrid::GetTeamNumByTab() const { return std::accumulate(lengths.begin(), lengths.end(), 0); }

void TroopGrid::ChangeTeamNum(Count wanted) {
    wanted = std::clamp<Count>(wanted, 0, most);
    while (GetTeamNumByTab() < wanted) ++*std::ranges::min_element(lengths);
    while (GetTeamNumByTab() > wanted) --*std::max_element(lengths.rbegin(), lengths.rend());
}

int TroopGrid::CheckIndex(int row) const {
    auto manned = std::ranges::find_if(lengths, [](int length) { return length > 0; });
    return lengths.at(row - 1) > 0 || manned == lengths.end() ? row : int(manned - lengths.begin()) + 1;
}

std::string_view arrivalOf(BySide<int> rows) {
    int row = std::ranges::max(rows);
    return row == 3 ? "Animation7" : row == 2 ? "Animation5" : "Animation6";
}

Count GetPageTotal(Count teams) { return ceilDivide(std::max<Count>(0, teams), teamsOnPage); }

std::string_view GetStateStr(PlayerState state) {
    static const std::vector<std::string_view> words{"空闲", "移动", "国战", "上阵", "单挑", "休息", "撤退",
                                                     "突进", "战斗", "血战", "坚守", "迷雾", "监牢"};
    return nthOrEmpty(words, state);
}

} // namespace war
