// The lord's missions as the server last sent them. The mission screen requests a list when its tab is
// opened. Later changes are published by the signals of game/Network/packet/mission.h, and for kingdom
// missions also by the caches of CWarChanges.
#pragma once

#include <array>
#include <optional>
#include <vector>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"

/// Kinds of missions, in the order of the mission screen's tabs.
enum MissionKind : int {
    Mission_MainLine,
    Mission_Daily,
    Mission_Corps,
    Mission_CountryWar,
    Mission_Special, ///< missions that raise the kingdom's level
    Mission_ShiLian, ///< trials; shown on the tab of Mission_Special
};

enum MissionState : int {
    FinishedNotReceived, ///< its reward can be claimed
    NotFinished,
    HaveReceived,
    MissionFaied,
    MissionLock,
};

/// Types of kingdom missions. Some missions of a type are for the whole kingdom, others for the lord alone.
enum E_WORLD_MISSION_TASK_TYPE : int {
    E_WORLD_TASK_THREE_KINGDOMS,
    E_WORLD_TASK_TRIAL,
    E_WORLD_TASK_TRIAL_SHU,
    E_WORLD_TASK_TRIAL_WU,
    E_WORLD_TASK_LV_UP_WEI,
    E_WORLD_TASK_LV_UP_SHU,
    E_WORLD_TASK_LV_UP_WU,
    E_WORLD_TASK_PLAYER_WEI,
    E_WORLD_TASK_PLAYER_SHU,
    E_WORLD_TASK_PLAYER_WU,
    E_WORLD_TASK_CORPS_WEI,
    E_WORLD_TASK_CORPS_SHU,
    E_WORLD_TASK_CORPS_WU,
};
constexpr bool isLevelUp(E_WORLD_MISSION_TASK_TYPE type) {
    return type >= E_WORLD_TASK_LV_UP_WEI && type <= E_WORLD_TASK_LV_UP_WU;
}

/// A row of `maintask` or `dailytask`, or of `task` for all other kinds. 0 marks an empty entry.
using MissionId = Id<struct MissionRowKind>;

struct MissionRecord {
    MissionId TaskID;
    MissionState TaskState = NotFinished;
    RewardId RewardID;
    ::Count Count = 0; ///< progress towards the mission's goal
    ::Count TakeTime = 0;
};
template <>
inline constexpr auto wire<MissionRecord> =
    fields<&MissionRecord::TaskID, &MissionRecord::TaskState, &MissionRecord::RewardID, &MissionRecord::Count,
           &MissionRecord::TakeTime>;

/// A mission of the legion or of the kingdom.
struct MissionTaskRecord : MissionRecord {
    int Index = 0; ///< the mission's number within its kind, by which messages refer to it
    // The kingdom and the city that are to be attacked or defended; 0 if there is no such target.
    int AttackType = 0;
    CityId AttackID;
    int DefenseType = 0;
    CityId DefenseID;
};
template <>
inline constexpr auto wire<MissionTaskRecord> =
    fields<&MissionTaskRecord::Index, &MissionTaskRecord::TaskID, &MissionTaskRecord::TaskState,
           &MissionTaskRecord::RewardID, &MissionTaskRecord::Count, &MissionTaskRecord::TakeTime,
           &MissionTaskRecord::AttackType, &MissionTaskRecord::AttackID, &MissionTaskRecord::DefenseType,
           &MissionTaskRecord::DefenseID>;
using MissionTasks = std::vector<MissionTaskRecord>;

struct ScoreBoxRecord {
    MissionState BoxState = NotFinished;
    RewardId BoxRewardID;
};
template <>
inline constexpr auto wire<ScoreBoxRecord> = fields<&ScoreBoxRecord::BoxState, &ScoreBoxRecord::BoxRewardID>;

struct DailyMissions {
    Count Score = 0;
    std::vector<ScoreBoxRecord> Box;
    std::vector<MissionRecord> Mission;

    /// A score box by its number, from 1. If there is none, returns an unfinished box without a reward.
    const ScoreBoxRecord& box(int number) const {
        static const ScoreBoxRecord none;
        return number >= 1 && number <= std::ssize(Box) ? Box[number - 1] : none;
    }
};
template <>
inline constexpr auto wire<DailyMissions> =
    fields<&DailyMissions::Score, &DailyMissions::Box, &DailyMissions::Mission>;

struct CorpsMissions {
    Count SurPlusFinishTimes = 0; ///< how many more missions can be completed
    Count FreeRefreshTimes = 0;
    MissionTasks CorpsMission;
};
template <>
inline constexpr auto wire<CorpsMissions> =
    fields<&CorpsMissions::SurPlusFinishTimes, &CorpsMissions::FreeRefreshTimes,
           &CorpsMissions::CorpsMission>;

/// The missions of the three kingdoms, with a further reward for completing them all.
struct CWarMissions {
    Count SurPlusTime = 0; ///< seconds left for these missions when the reply came
    RewardId RewardID;
    MissionState RewardState = NotFinished;
    MissionTasks CWarMission, PersonalMission;
};
template <>
inline constexpr auto wire<CWarMissions> =
    fields<&CWarMissions::SurPlusTime, &CWarMissions::RewardID, &CWarMissions::RewardState,
           &CWarMissions::CWarMission, &CWarMissions::PersonalMission>;

struct LevelUpMissions {
    /// The kingdom that the missions belong to. The message sends it before the lists.
    E_WORLD_MISSION_TASK_TYPE Type = E_WORLD_TASK_LV_UP_WEI;
    MissionTasks CWarMissionLevelUp, PersonalMissionLevelUp;
};
template <>
inline constexpr auto wire<LevelUpMissions> =
    fields<&LevelUpMissions::CWarMissionLevelUp, &LevelUpMissions::PersonalMissionLevelUp>;

struct ShiLianMissions {
    Count SurPlusTime = 0; ///< seconds left for these missions when the reply came
    MissionTasks CWarMissionShiLian, PersonalMissionShiLian;
};
template <>
inline constexpr auto wire<ShiLianMissions> =
    fields<&ShiLianMissions::SurPlusTime, &ShiLianMissions::CWarMissionShiLian,
           &ShiLianMissions::PersonalMissionShiLian>;

extern ServerCache<std::vector<MissionRecord>> server_NormalMissionMainLineDB;
extern ServerCache<DailyMissions> server_NormalMissionDB;
extern ServerCache<CorpsMissions> server_NormalMissionCorpsDB;
extern ServerCache<CWarMissions> server_NormalMissionCWarDB;
extern ServerCache<LevelUpMissions> server_NormalMissionCWarLevelUpDB;
extern ServerCache<ShiLianMissions> server_NormalMissionCWarShiLianDB;

/// The server's latest update of the kingdom's missions. It contains only the missions that have changed. The
/// complete lists above are not updated and still hold the earlier values.
struct CWarChanges {
    Count SurPlusTime = 0; ///< seconds left; only sent for the missions of the three kingdoms
    MissionTasks CWarArray;
};
template <>
inline constexpr auto wire<CWarChanges> = fields<&CWarChanges::SurPlusTime, &CWarChanges::CWarArray>;

extern ServerCache<CWarChanges> server_NormalMissionCWarDBByArray;
extern ServerCache<CWarChanges> server_NormalMissionCWarLevelUpDBByArray;
extern ServerCache<CWarChanges> server_NormalMissionCWarShiLianDBByArray;

/// Whether one type of kingdom missions is available.
struct WorldRelease {
    int State = 0; ///< 1: available
    E_WORLD_MISSION_TASK_TYPE Type = E_WORLD_TASK_THREE_KINGDOMS;
    /// If this is 0, no countdown is shown. The server sends it only for the missions of the three kingdoms;
    /// for trials, the client sets it to 1.
    Count Time = 0;
    /// The two times of day when the three kingdoms get new missions.
    int Hour1 = 0, min1 = 0, Hour2 = 0, min2 = 0;
};
template <>
inline constexpr auto wire<WorldRelease> =
    fields<&WorldRelease::State, &WorldRelease::Type, &WorldRelease::Time, &WorldRelease::Hour1,
           &WorldRelease::min1, &WorldRelease::Hour2, &WorldRelease::min2>;

/// Whether each type of kingdom missions is available. A member is empty until the server has sent it.
struct WorldReleases {
    std::optional<WorldRelease> SanGuoTask, LevelUpTask, ShiLianTask;
};
extern ServerCache<WorldReleases> server_MissionCountryWarStateDB;

/// The red dots on the tabs of the mission screen.
struct MissionPrompts {
    std::array<int, 7> flags{}; ///< indexed by MissionKind; no tab shows the seventh

    /// Whether a kind of missions has a red dot.
    bool GetTypeState(MissionKind kind) const {
        return kind >= 0 && std::size_t(kind) < flags.size() && flags[kind] != 0;
    }
    /// Whether the missions button has a red dot.
    bool GetRedPointState() const { return std::ranges::count(flags, 1) > 0; }
    /// Whether the missions button in the country war has a red dot.
    bool GetRedPointStateByCWar() const {
        return flags[Mission_Corps] == 1 || flags[Mission_CountryWar] == 1 || flags[Mission_Special] == 1 ||
               flags[Mission_ShiLian] == 1;
    }
};
extern ServerCache<MissionPrompts> server_MissionPromptDB;
