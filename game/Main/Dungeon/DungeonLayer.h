// The maps of the chapters, one at a time. It opens where the lord fights next; arrows turn the page.
#pragma once

#include <vector>

#include "game/Main/Dungeon/DungeonBaseUILogic.h"

namespace campaign {

class DungeonLayer : public Screen {
public:
    DungeonLayer();

    /// Turns to a point and puts the finger on it; on the frontier when it lies beyond that, or has no index.
    void GoToManagerCallFuncByNormal(Point wanted);

private:
    void goOn();
    void turnTo(SceneIndex next, bool slides = true);
    void fillPage();
    void UpdateMapData();
    void enter(Point point);

    SceneIndex chapter; ///< that is shown
    engine::Node* page = nullptr;
    std::vector<PointWidget*> points; ///< of that page
};

} // namespace campaign
