// The ranking list that was requested last, and the line-up of one of its players.
#pragma once

#include <string>
#include <vector>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"

enum RANKING_LIST_TYPE : int {
    RANKING_LIST_ATHLETICS,   ///< the ranked contest
    RANKING_LIST_FACTION,     ///< legions by prosperity
    RANKING_LIST_FIGHT,       ///< lords by power
    RANKING_LIST_LEVEL,       ///< lords by level
    RANKING_LIST_CORPS_POWER, ///< legions by power
    RANKING_LIST_COPY,
    RANKING_LIST_TOWER,
};

struct RankRecord {
    PlayerId UserID;
    ImageId FaceID;
    int Level = 0;
    Count Power = 0;
    std::string Name;
    std::string Corps;
};
template <>
inline constexpr auto wire<RankRecord> =
    fields<&RankRecord::UserID, &RankRecord::FaceID, &RankRecord::Level, &RankRecord::Power,
           &RankRecord::Name, &RankRecord::Corps>;

struct RankList {
    /// The lord's own rank, from 1; 0 if he has none. In RANKING_LIST_FIGHT ranks count from 0, so there 0
    /// can also be the first rank.
    Count Ranking = 0;
    std::vector<RankRecord> list;
};
template <>
inline constexpr auto wire<RankList> = fields<nullptr, &RankList::Ranking, &RankList::list>;

struct RankMatrixEntry {
    GeneralId FaceID; ///< the general; 0 for an empty position
    int Level = 0;
    int Star = 0;
};
template <>
inline constexpr auto wire<RankMatrixEntry> =
    fields<&RankMatrixEntry::FaceID, &RankMatrixEntry::Level, &RankMatrixEntry::Star>;

extern ServerCache<RankList> server_rankDB;
extern ServerCache<std::vector<RankMatrixEntry>> server_rankMatrixDB;
