// The elite map: one long road whose points come out of the clouds as the chapters are won, and the attempts
// that they all share.
#pragma once

#include <vector>

#include "engine/scroll.h"
#include "game/Main/Dungeon/DungeonBaseUILogic.h"
#include "game/Main/Dungeon/EliteDungeonData.h"

namespace campaign {

class EliteDungeonLayer : public Screen {
public:
    EliteDungeonLayer();

    /// Puts the finger on the frontier.
    void GoToManagerCallFuncByElite();

private:
    struct Site : ElitePoint {
        PointWidget* town = nullptr;   ///< once it is open
        engine::Node* cover = nullptr; ///< until then
    };

    void layLand();
    void fitWindow();
    void UpdateEliteMap();
    void open(Site& site);
    void cover(Site& site);
    const Site& frontier() const;

    engine::ScrollView& view = widget<engine::ScrollView>("ScrollView_Elite");
    std::vector<Site> sites;
};

} // namespace campaign
