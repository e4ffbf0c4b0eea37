// The ranked contest: the lord's standing, the three rivals that he may challenge, and his past fights.
#pragma once

#include <string>
#include <vector>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"

/// A position in an opponent's formation; empty if `ItemID` is 0.
struct PlacedGeneral {
    GeneralId ItemID;
};
template <>
inline constexpr auto wire<PlacedGeneral> = fields<&PlacedGeneral::ItemID>;

struct ContestOpponentRecord {
    PlayerId pID;
    std::string pName;
    int pLevel = 0;
    GeneralId pModelID; ///< the general whose figure represents him
    Count pRank = 0;
    Count pFight = 0;
    std::vector<PlacedGeneral> formation;
};
template <>
inline constexpr auto wire<ContestOpponentRecord> =
    fields<&ContestOpponentRecord::pID, &ContestOpponentRecord::pName, &ContestOpponentRecord::pLevel,
           &ContestOpponentRecord::pModelID, &ContestOpponentRecord::pRank, &ContestOpponentRecord::pFight,
           &ContestOpponentRecord::formation>;

struct Contest {
    Count HistoryRank = 0; ///< the best rank so far
    Count CurrentRank = 0;
    Count EndTime = 0; ///< seconds from the reply until the next challenge is allowed
    std::vector<ContestOpponentRecord> opponents;
};
template <>
inline constexpr auto wire<Contest> =
    fields<&Contest::HistoryRank, &Contest::CurrentRank, nullptr, &Contest::EndTime, &Contest::opponents>;

/// A past fight, which can be replayed.
struct ContestBattleRecord {
    std::string nID;
    Count nTime = 0;      ///< seconds ago
    bool nResult = false; ///< whether the lord won
    Count nRanking = 0;   ///< ranks gained, or lost if negative
    int nLevel = 0;
    std::string sName;
};
template <>
inline constexpr auto wire<ContestBattleRecord> =
    fields<&ContestBattleRecord::nID, &ContestBattleRecord::nTime, &ContestBattleRecord::nResult,
           &ContestBattleRecord::nRanking, &ContestBattleRecord::nLevel, &ContestBattleRecord::sName>;

extern ServerCache<Contest> server_biwuDB;
extern ServerCache<std::vector<ContestBattleRecord>> server_pvpRecordDB;
