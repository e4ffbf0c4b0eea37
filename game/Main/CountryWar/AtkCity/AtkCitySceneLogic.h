// The rules for showing a battle: how the damage of a round is spread over its hits, how the soldiers line up
// behind a fighter, and the words in the lists of teams.
#pragma once

#include <array>
#include <string_view>

#include "game/serverDB/siege.h"

namespace war {

inline constexpr WarSide sides[] = {WarSide::Attackers, WarSide::Defenders};
constexpr WarSide opposite(WarSide side) {
    return side == WarSide::Attackers ? WarSide::Defenders : WarSide::Attackers;
}
/// A pair of values, one per side: attackers first.
template <class T>
struct BySide : std::array<T, 2> {
    T& operator[](WarSide side) { return this->at(std::size_t(side) - 1); }
    const T& operator[](WarSide side) const { return this->at(std::size_t(side) - 1); }
};
inline const WatchFighter& fighterOf(const CityWatchRecord& round, WarSide side) {
    return round.fightDB[std::size_t(side) - 1];
}
inline WarSide loserOf(const CityWatchRecord& round) {
    return round.nWin == 0 ? WarSide::Attackers : WarSide::Defenders;
}

/// Whether a side has any teams left.
bool CheckBAtk(const WatchedTeams& teams, WarSide side);
/// The price of one clone of a team.
ConsumeId GetConsumeFenShenID();

// The hits of a round. Times are in seconds.

inline constexpr Count firstHit = 2, betweenHits = 3;
Count GetWarTime(const CityWatchRecord& round);

/// The damage shown for the first hit. `lost`: the life that the fighter loses in the round. `time`: how long
/// the round takes.
Count GetFirstBlood(Count lost, Count time);
/// The damage shown for each later hit. All hits together can exceed `lost`.
Count GetDamage(Count lost, Count time);
/// The number of the hit that sets the life bar to the server's value.
Count GetBloodTimes(Count time);

/// In each hit both fighters attack. This is one fighter's part: his move, and the damage that he takes.
struct Hit {
    enum Move { Attack, Skill, ManualSkill } move;
    Count damage;
    float blood; ///< his remaining life, in percent
};
/// Hits are numbered from 1.
Hit::Move moveOf(Count number);
Hit hitOf(const WatchFighter& fighter, Count time, Count number);
/// The fighter's life in percent after this many hits. It never falls below his life at the end of the round.
float bloodAfter(const WatchFighter& fighter, Count time, Count hits);

// The soldiers behind the fighters.

/// The number of soldiers in each of three rows. Rows are numbered from 1.
struct TroopGrid {
    static constexpr int rows = 3, most = 12;
    std::array<int, rows> lengths{};

    int GetTeamNumByTab() const;
    /// Adds soldiers to the shortest row, or removes them from the longest, until there are `wanted`, but no
    /// more than `most`.
    void ChangeTeamNum(Count wanted);
    /// Returns `row`, or the first row with soldiers if `row` has none.
    int CheckIndex(int row) const;
};
/// The animation of the effect that plays when the next fighter arrives. `rows`: the row of soldiers from
/// which each side's latest fighter came.
std::string_view arrivalOf(BySide<int> rows);

// The lists of the two armies.

inline constexpr Count teamsOnPage = 11;
Count GetPageTotal(Count teams);
/// The word that the lists show for a team's state; "" for an unknown state.
std::string_view GetStateStr(PlayerState state);

} // namespace war
