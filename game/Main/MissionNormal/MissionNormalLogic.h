// The rules of the missions, without UI: the daily score and its chests, the order of the lists, and where a
// row moves when the server pushes a change.
#pragma once

#include <array>
#include <optional>

#include "game/serverDB/mission.h"

namespace missions {

inline constexpr int scoreBoxes = 4;

/// The lord's range of levels: 1, 2 or 3. In a higher range, the chests need more score.
int GetScoreStage(int level);
/// The score that opens a chest in a range of levels (`stage`). `box` counts from 1.
Count GetBoxScore(int stage, int box);
/// The score of the last chest, where the score bar ends; at least 1.
Count GetBoxMaxScore(int stage);

/// Where a chest is on the score bar. Coordinates start at the middle of the bar.
struct BoxPlace {
    Count threshold = 0;
    float marker = 0; ///< x of the mark at the threshold
    float chest = 0;  ///< x of the chest, half way between the previous mark and this one
};
std::array<BoxPlace, scoreBoxes> scoreBar(int level, float width);

/// Sorts by state, claimable missions first, and then by id. Removes empty entries.
void SortMissionByState_2(MissionTasks& missions);

/// The old and the new position of a row in the list, from 0.
struct Move {
    int from = 0, to = 0;
    bool operator==(const Move&) const = default;
};
/// How the row of a changed mission moves; nullopt if the list stays as it is.
std::optional<Move> placeDaily(const MissionTasks& list, const MissionRecord& reported);
std::optional<Move> placeMainLine(const MissionTasks& list, const MissionRecord& reported);
/// The position of the row that shows the mission's group, or nullopt.
std::optional<int> placeOfGroup(const MissionTasks& list, MissionId main);

/// How many missions are finished, whether their rewards are claimed or not.
int countFinished(const MissionTasks& list);

} // namespace missions
