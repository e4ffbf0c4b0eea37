// The missions of one kind as rows of a list. A change redraws only its own row, so that nothing flickers or
// jumps under the player's finger.
#pragma once

#include <functional>
#include <vector>

#include "engine/scroll.h"
#include "game/Common/view.h"
#include "game/Main/MissionNormal/MissionNormalLogic.h"

namespace missions {

class MissionRows {
public:
    /// Callbacks for a tap on a claimable row (`claim`), and on a row's button "前往" (`go`).
    using Tapped = std::function<void(const MissionTaskRecord&)>;
    /// If a `title` row is given, the missions follow it in the list.
    MissionRows(engine::ListView& list, MissionKind kind, Tapped claim, Tapped go,
                const engine::Node* title = nullptr);
    MissionRows(const MissionRows&) = delete;

    /// Replaces all rows. Daily and main missions are added in batches of ten, with short pauses.
    void UpdateListItem(MissionTasks sorted);
    /// Replaces all rows with the kingdom's missions, followed by the lord's personal ones.
    void UpdateListItem(const MissionTasks& country, const MissionTasks& personal);
    bool filling() const { return rows.size() < records.size(); }
    const MissionTasks& missions() const { return records; }

    void move(Move move, const MissionTaskRecord& changed);
    /// Moves a row, and updates only its state and its count from `reported`.
    void update(Move move, const MissionTaskRecord& reported);
    void remove(int place);
    /// Updates the state and the count of the row with this `Index`. The row does not move.
    void MissionUpdateBySingle(const MissionTaskRecord& changed);

private:
    void RunGetListAction();
    void draw(int place);
    void InitDailyItem(View row, const MissionTaskRecord& mission);
    void InitMainLineItem(View row, const MissionTaskRecord& mission);
    void drawOwnMission(View row, const MissionTaskRecord& mission);
    void InitCWarMissionItem(View row, const MissionTaskRecord& mission, bool aimed);
    void showCount(View row, const MissionTaskRecord& mission) const;

    engine::ListView& list;
    const MissionKind kind;
    const Tapped claim, go;
    const engine::Node* title;

    MissionTasks records;
    std::vector<engine::Node*> rows; ///< the rows drawn so far, in the order of `records`
    int countryMissions = 0;         ///< how many of the first records are the kingdom's missions
};

} // namespace missions
