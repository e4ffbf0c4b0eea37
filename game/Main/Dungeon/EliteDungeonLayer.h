// The elite map: one long road. Clouds hide its points until enough chapters are won. All points share the
// same attempts.
#pragma once

#include <vector>

#include "engine/scroll.h"
#include "game/Main/Dungeon/DungeonBaseUILogic.h"
#include "game/Main/Dungeon/EliteDungeonData.h"

namespace campaign {

class EliteDungeonLayer : public Screen {
public:
    EliteDungeonLayer();

    /// Puts the guide finger on the point to be fought next.
    void GoToManagerCallFuncByElite();

private:
    struct Site : ElitePoint {
        PointWidget* town = nullptr;   ///< null until the point is open
        engine::Node* cover = nullptr; ///< the cloud over a locked point
    };

    void addBackground();
    void fitWindow();
    void UpdateEliteMap();
    void open(Site& site);
    void cover(Site& site);
    const Site& nextSite() const;

    engine::ScrollView& view = widget<engine::ScrollView>("ScrollView_Elite");
    std::vector<Site> sites;
};

} // namespace campaign
