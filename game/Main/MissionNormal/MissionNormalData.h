// Facts about missions from the design tables. A daily or main mission is a row of `dailytask` or `maintask`,
// which refers to a row of `task`; all other missions are rows of `task`.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/Main/UIGotoManager.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/mission.h"

namespace missions {

/// The city in the middle of the war map. The "go to" buttons of legion and kingdom missions lead there,
/// except for missions of the three kingdoms that have a city of their own.
inline constexpr CityId defaultCity{145};

/// Whether missions of this kind are the lord's own, not those of his legion or kingdom.
inline bool isOwn(MissionKind kind) { return kind == Mission_Daily || kind == Mission_MainLine; }

/// A row of `task`.
struct Task {
    std::string_view Name;
    std::string Text;
    Count target = 1; ///< the count that finishes the mission; at least 1
    ImageId TaskIcon, RewIcon;
    std::int64_t country = -1; ///< the kingdom that a legion mission is about; 0: any, -1: none
};
Task taskOf(MissionKind kind, MissionId mission);

/// The score that a daily mission gives.
Count GetTaskIntergal(MissionId daily);
/// The group of a main mission. The list shows one mission of each group at a time.
std::int64_t GetTaskGroupID_MainLine(MissionId main);
/// What unlocks a main mission, as markup.
std::string_view GetMainLineUnlockText(MissionId main);

/// Where the button "前往" leads.
GoTo destinationOf(MissionKind kind, const MissionTaskRecord& mission);
/// The name to display. A legion mission includes its kingdom; `aimed` adds the city to attack or defend.
std::string GetMissionName(MissionKind kind, const MissionTaskRecord& mission, bool aimed = false);

/// One reward in a mission's row.
struct RewardSlot {
    std::string_view picture;
    Count count = 0;
};
/// The contents of a reward, currencies first.
std::vector<RewardSlot> rewardSlots(RewardId reward);

/// A sentence that tells the player when the three kingdoms get new missions.
std::string GetCWarMissionReleaseTime(const WorldReleases& releases);
/// The level-up missions of a kingdom; those of Wei if the lord belongs to no kingdom.
E_WORLD_MISSION_TASK_TYPE levelUpOf(int country);

inline Count GetCorpsMission_TopFinishTimes() { return globalParameter("LegioTask", 4); }
/// The cost of new legion missions when the free refreshes are used up.
inline ConsumeId GetCorpsMission_RefreshConfuse() { return ConsumeId(globalParameter("LegioTask", 2)); }

} // namespace missions
