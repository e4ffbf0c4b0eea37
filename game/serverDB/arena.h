// The ranked contest: the lord's standing, the three rivals that he may challenge, and his past fights.
#pragma once

#include <string>
#include <vector>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"

/// A place in somebody's formation; no id stands for an empty one.
struct PlacedGeneral {
    GeneralId ItemID;
};
template <>
inline constexpr auto wire<PlacedGeneral> = std::tuple{&PlacedGeneral::ItemID};

struct ContestOpponentRecord {
    PlayerId pID;
    std::string pName;
    int pLevel = 0;
    GeneralId pModelID; ///< whose figure stands for him
    Count pRank = 0;
    Count pFight = 0;
    std::vector<PlacedGeneral> formation;
};
template <>
inline constexpr auto wire<ContestOpponentRecord> = std::tuple{
    &ContestOpponentRecord::pID,      &ContestOpponentRecord::pName, &ContestOpponentRecord::pLevel,
    &ContestOpponentRecord::pModelID, &ContestOpponentRecord::pRank, &ContestOpponentRecord::pFight,
    &ContestOpponentRecord::formation};

struct Contest {
    Count HistoryRank = 0; ///< the best so far
    Count CurrentRank = 0;
    Count EndTime = 0; ///< seconds until the next challenge, when the reply came
    std::vector<ContestOpponentRecord> opponents;
};
template <>
inline constexpr auto wire<Contest> =
    std::tuple{&Contest::HistoryRank, &Contest::CurrentRank, nullptr, &Contest::EndTime, &Contest::opponents};

/// A fight of the past, which can be watched again.
struct ContestBattleRecord {
    std::string nID;
    Count nTime = 0;      ///< seconds ago
    bool nResult = false; ///< the lord won
    Count nRanking = 0;   ///< ranks gained
    int nLevel = 0;
    std::string sName;
};
template <>
inline constexpr auto wire<ContestBattleRecord> =
    std::tuple{&ContestBattleRecord::nID,      &ContestBattleRecord::nTime,  &ContestBattleRecord::nResult,
               &ContestBattleRecord::nRanking, &ContestBattleRecord::nLevel, &ContestBattleRecord::sName};

extern ServerCache<Contest> server_biwuDB;
extern ServerCache<std::vector<ContestBattleRecord>> server_pvpRecordDB;
