// When a push changes a mission's state, its row moves. The new position is found by counting the rows that
// belong in front of it. They are counted anew each time, because the server may repeat a push.
#include "game/Main/MissionNormal/MissionNormalLogic.h"

#include <algorithm>
#include <string>

#include "game/Main/MissionNormal/MissionNormalData.h"

namespace missions {

namespace {

constexpr int lastOfFirstStage = 30, lastOfSecondStage = 80;
constexpr MissionId firstUnchained{20000}; ///< pushes do not change the rows of main missions from this id on

bool before(const MissionRecord& one, const MissionRecord& other) {
    return std::pair(one.TaskState, one.TaskID) < std::pair(other.TaskState, other.TaskID);
}

std::optional<int> firstPlace(const MissionTasks& list, auto fits) {
    auto found = std::ranges::find_if(list, fits);
    return found == list.end() ? std::nullopt : std::optional(int(found - list.begin()));
}

} // namespace

int GetScoreStage(int level) { return level <= lastOfFirstStage ? 1 : level <= lastOfSecondStage ? 2 : 3; }

Count GetBoxScore(int stage, int box) {
    return globalParameter("daliyboxjifen" + std::to_string(stage), box);
}

Count GetBoxMaxScore(int stage) { return std::max<Count>(1, GetBoxScore(stage, scoreBoxes)); }

std::array<BoxPlace, scoreBoxes> scoreBar(int level, float width) {
    int stage = GetScoreStage(level);
    float most = float(GetBoxMaxScore(stage)), previous = -width / 2;
    std::array<BoxPlace, scoreBoxes> places;
    for (int box = 1; auto& place : places) {
        place.threshold = GetBoxScore(stage, box++);
        place.marker = width * float(place.threshold) / most - width / 2;
        place.chest = (previous + place.marker) / 2;
        previous = place.marker;
    }
    return places;
}

void SortMissionByState_2(MissionTasks& missions) {
    std::erase_if(missions, [](const MissionRecord& one) { return !one.TaskID; });
    std::ranges::sort(missions, [](const MissionTaskRecord& one, const MissionTaskRecord& other) {
        return before(one, other) || (!before(other, one) && one.Index < other.Index);
    });
}

std::optional<Move> placeDaily(const MissionTasks& list, const MissionRecord& reported) {
    auto from = firstPlace(list, [&](const MissionRecord& one) { return one.TaskID == reported.TaskID; });
    if (!from || reported.TaskState < FinishedNotReceived || reported.TaskState > HaveReceived) return {};
    auto ahead = [&](const MissionRecord& one) {
        return one.TaskID != reported.TaskID && before(one, reported);
    };
    return Move{*from, int(std::ranges::count_if(list, ahead))};
}

std::optional<Move> placeMainLine(const MissionTasks& list, const MissionRecord& reported) {
    auto group = GetTaskGroupID_MainLine(reported.TaskID);
    auto from = firstPlace(list, [&](const MissionRecord& one) {
        return one.TaskID < firstUnchained && GetTaskGroupID_MainLine(one.TaskID) == group;
    });
    if (!from) return {};
    const MissionRecord& old = list[std::size_t(*from)];
    bool same = old.TaskID == reported.TaskID;

    if (reported.TaskState == FinishedNotReceived) return Move{*from, 0};
    if (reported.TaskState == MissionLock && !same) return Move{*from, int(list.size()) - 1};
    if (reported.TaskState != NotFinished) return {};
    if (same && old.TaskState == NotFinished) return Move{*from, *from};
    auto claimable = [&](const MissionRecord& one) {
        return &one != &old && one.TaskState == FinishedNotReceived;
    };
    return Move{*from, int(std::ranges::count_if(list, claimable))};
}

std::optional<int> placeOfGroup(const MissionTasks& list, MissionId main) {
    auto group = GetTaskGroupID_MainLine(main);
    return firstPlace(
        list, [&](const MissionRecord& one) { return GetTaskGroupID_MainLine(one.TaskID) == group; });
}

int countFinished(const MissionTasks& list) {
    return int(std::ranges::count_if(list, [](const MissionRecord& one) {
        return one.TaskState == FinishedNotReceived || one.TaskState == HaveReceived;
    }));
}

} // namespace missions
