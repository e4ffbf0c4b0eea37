// What the design tables and the servers' notices say about missions. A mission of the day or of the main
// line is a row of `dailytask` or `maintask`, which names its row of `task`; all others are rows of `task`.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/Main/UIGotoManager.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/mission.h"

namespace missions {

/// The middle of the war map: where a mission leads that names no city.
inline constexpr CityId defaultCity{145};

/// The lord's own missions, which he shares with no kingdom or legion.
inline bool isOwn(MissionKind kind) { return kind == Mission_Daily || kind == Mission_MainLine; }

/// What a row of `task` says.
struct Task {
    std::string_view Name;
    std::string Text;
    Count target = 1; ///< at least 1
    ImageId TaskIcon, RewIcon;
    std::int64_t country = -1; ///< that a mission of the legion is about; 0: any, -1: none
};
Task taskOf(MissionKind kind, MissionId mission);

/// The score that a mission of the day is worth.
Count GetTaskIntergal(MissionId daily);
/// Of a group of the main line one mission is listed at a time.
std::int64_t GetTaskGroupID_MainLine(MissionId main);
/// Markup.
std::string_view GetMainLineUnlockText(MissionId main);

/// Where "前往" leads.
GoTo wayTo(MissionKind kind, const MissionTaskRecord& mission);
/// With the country that a mission of the legion is about. `aimed`: with the city to take or to hold.
std::string GetMissionName(MissionKind kind, const MissionTaskRecord& mission, bool aimed = false);

/// A reward as a row has room for it.
struct RewardSlot {
    std::string_view picture;
    Count count = 0;
};
/// Currencies first.
std::vector<RewardSlot> rewardSlots(RewardId reward);

/// When the three kingdoms get their missions, as a sentence.
std::string GetCWarMissionReleaseTime(const WorldReleases& releases);
/// The level-up missions of a country; without a country, those of Wei.
E_WORLD_MISSION_TASK_TYPE levelUpOf(int country);

inline Count GetCorpsMission_TopFinishTimes() { return setting("LegioTask", 4); }
/// What new missions for the legion cost once the free refreshes are used.
inline ConsumeId GetCorpsMission_RefreshConfuse() { return ConsumeId(setting("LegioTask", 2)); }

} // namespace missions
