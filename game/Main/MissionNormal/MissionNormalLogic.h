// The rules of the missions, without a window: the day's score and its chests, the order of the lists, and
// where a row goes when the server reports a change.
#pragma once

#include <array>
#include <optional>

#include "game/serverDB/mission.h"

namespace missions {

inline constexpr int scoreBoxes = 4;

/// 1 to 3: the higher the lord, the more score his chests take. Levels that there are not count as the
/// nearest.
int GetScoreStage(int level);
/// The score that opens a chest, counted from 1.
Count GetBoxScore(int stage, int box);
/// The end of the bar, which is the last chest's score; at least 1.
Count GetBoxMaxScore(int stage);

/// Where a chest's things stand on the score bar, from its middle.
struct BoxPlace {
    Count threshold = 0;
    float marker = 0; ///< where the bar has reached the threshold
    float chest = 0;  ///< half way there from the marker before
};
std::array<BoxPlace, scoreBoxes> scoreBar(int level, float width);

/// What can be claimed first, then what is open, and so on; equal ones by their ids. Empty entries go.
void SortMissionByState_2(MissionTasks& missions);

/// A row leaves one place, and stands at the other afterwards. Places count from 0.
struct Move {
    int from = 0, to = 0;
    bool operator==(const Move&) const = default;
};
/// The row that a reported mission takes, and where that goes; nothing when the list stays as it is.
std::optional<Move> placeDaily(const MissionTasks& list, const MissionRecord& reported);
std::optional<Move> placeMainLine(const MissionTasks& list, const MissionRecord& reported);
/// The place of the row that stands for a mission's group.
std::optional<int> placeOfGroup(const MissionTasks& list, MissionId main);

/// How many are done, whether claimed or not.
int countFinished(const MissionTasks& list);

} // namespace missions
