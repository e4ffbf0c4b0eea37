// The temple of the spirit beasts: the tributes to them, their blessings, and the cities that they hold.
#pragma once

#include <vector>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"
#include "game/serverDB/rank.h"

enum SpiritBeastIndex : int {
    SpiritBeast_QingLong = 1,
    SpiritBeast_BaiHu,
    SpiritBeast_ZhuQue,
    SpiritBeast_XuanWu,
    SpiritBeast_Corps, ///< the legion's own beast
};

struct BeastPrestige {
    Count prestige = 0;   ///< raised by tributes, spent on blessings
    bool is_open = false; ///< whether the prestige is enough for a blessing
};
template <>
inline constexpr auto wire<BeastPrestige> = fields<&BeastPrestige::prestige, &BeastPrestige::is_open>;

struct BeastInfoRecord {
    SpiritBeastIndex nType{};
    Count BlessNum = 0;     ///< how often the beast can bless per day
    Count Cur_BlessNum = 0; ///< how often the beast has blessed today
    Count Cue_Per = 0;      ///< the beast's prestige
};
template <>
inline constexpr auto wire<BeastInfoRecord> =
    fields<&BeastInfoRecord::nType, &BeastInfoRecord::BlessNum, &BeastInfoRecord::Cur_BlessNum,
           &BeastInfoRecord::Cue_Per>;

/// A city that a beast holds, or is on its way to.
struct GarrisonEntry {
    SpiritBeastIndex nType{};
    CityId nCountryID; ///< the city
    /// While the beast is on its way: the seconds until it arrives. Once it has arrived: the same value as
    /// `nTotalTime`.
    Count nTime = 0;
    Count nTotalTime = 0;
};
template <>
inline constexpr auto wire<GarrisonEntry> =
    fields<&GarrisonEntry::nType, &GarrisonEntry::nCountryID, &GarrisonEntry::nTime,
           &GarrisonEntry::nTotalTime>;

/// Each beast's prestige, by SpiritBeastIndex: `nthOrEmpty(*server_AniPerstigeDB, SpiritBeast_BaiHu)`.
extern ServerCache<std::vector<BeastPrestige>> server_AniPerstigeDB;
extern ServerCache<BeastInfoRecord> server_AniInfoDB;
extern ServerCache<Count> server_AniCurPer; ///< a beast's prestige after the last tribute
extern ServerCache<std::vector<GarrisonEntry>> server_AniQueryInfo;
/// The generals who fight for the legion's beast.
extern ServerCache<std::vector<RankMatrixEntry>> server_AniBHMRobot;
