// The missions of one kind as rows of a list. A change draws one row anew and leaves the others as they are,
// so that nothing flickers or jumps under the player's finger.
#pragma once

#include <functional>
#include <vector>

#include "engine/scroll.h"
#include "game/Common/view.h"
#include "game/Main/MissionNormal/MissionNormalLogic.h"

namespace missions {

class MissionRows {
public:
    /// What a tap asks for: on a row that can be claimed, and on "前往".
    using Tapped = std::function<void(const MissionTaskRecord&)>;
    /// With a `title`, one of the list's rows, these rows stand behind it.
    MissionRows(engine::ListView& list, MissionKind kind, Tapped claim, Tapped go,
                const engine::Node* title = nullptr);
    MissionRows(const MissionRows&) = delete;

    /// In place of what was listed. Those of the day and the main line come ten at a time.
    void UpdateListItem(MissionTasks sorted);
    /// The kingdom's own missions, then the lord's part.
    void UpdateListItem(const MissionTasks& country, const MissionTasks& personal);
    bool filling() const { return rows.size() < records.size(); }
    const MissionTasks& missions() const { return records; }

    void move(Move move, const MissionTaskRecord& changed);
    /// The same for a mission that only takes state and count from what was reported.
    void update(Move move, const MissionTaskRecord& reported);
    void remove(int place);
    /// The row with this `Index` takes the state and the count, where it stands.
    void MissionUpdateBySingle(const MissionTaskRecord& changed);

private:
    void RunGetListAction();
    void draw(int place);
    void InitDailyItem(View row, const MissionTaskRecord& mission);
    void InitMainLineItem(View row, const MissionTaskRecord& mission);
    void drawOwn(View row, const MissionTaskRecord& mission);
    void InitCWarMissionItem(View row, const MissionTaskRecord& mission, bool aimed);

    engine::ListView& list;
    const MissionKind kind;
    const Tapped claim, go;
    const engine::Node* title;

    MissionTasks records;
    std::vector<engine::Node*> rows; ///< of the first records; of all, once the filling is over
    int ofCountry = 0;               ///< so many of the first are the kingdom's own
};

} // namespace missions
