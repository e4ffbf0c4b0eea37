// The rules of a watched battle: how the loss of a round is spread over its hits, how the soldiers stand who
// wait behind a fighter, and what the lists call things.
#pragma once

#include <array>
#include <string_view>

#include "game/serverDB/siege.h"

namespace war {

inline constexpr WarSide sides[] = {WarSide::Attackers, WarSide::Defenders};
constexpr WarSide opposite(WarSide side) {
    return side == WarSide::Attackers ? WarSide::Defenders : WarSide::Attackers;
}
/// One of something for each side, the attackers' first.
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

/// Whether a side has a fighter left to send.
bool CheckBAtk(const WatchedTeams& teams, WarSide side);
/// The price of one clone of a team.
ConsumeId GetConsumeFenShenID();

// The hits of a round, in seconds.

inline constexpr Count firstHit = 2, betweenHits = 3;
Count GetWarTime(const CityWatchRecord& round);

/// What the first hit shows of a loss, and each later one. Together they may show more than was lost.
Count GetFirstBlood(Count lost, Count time);
Count GetDamage(Count lost, Count time);
/// The hit that sets the bar to what the server has said.
Count GetBloodTimes(Count time);

/// A fighter takes damage, and strikes back.
struct Hit {
    enum Move { Attack, Skill, ManualSkill } move;
    Count damage;
    float blood; ///< his bar afterwards, in percent
};
/// Hits count from 1.
Hit::Move moveOf(Count number);
Hit hitOf(const WatchFighter& fighter, Count time, Count number);
/// His bar when so many hits have fallen. It never sinks below where the round leaves him.
float bloodAfter(const WatchFighter& fighter, Count time, Count hits);

// Those who wait.

/// How many soldiers stand in each of three rows; rows count from 1.
struct TroopGrid {
    static constexpr int rows = 3, most = 12;
    std::array<int, rows> lengths{};

    int GetTeamNumByTab() const;
    /// Fills the shortest row, or takes from the longest, until so many stand there.
    void ChangeTeamNum(Count wanted);
    /// This row, unless it is empty and another is not.
    int CheckIndex(int row) const;
};
/// The movement of the effect in which a fighter arrives, by the rows that the sides took their last from.
std::string_view arrivalOf(BySide<int> rows);

// The lists of the two armies.

inline constexpr Count teamsOnPage = 11;
Count GetPageTotal(Count teams);
/// "" for a state that there is not.
std::string_view GetStateStr(PlayerState state);

} // namespace war
