// The maps of the chapters, one per page, with arrows to turn the page. The screen opens on the last
// unlocked chapter.
#pragma once

#include <vector>

#include "game/Main/Dungeon/DungeonBaseUILogic.h"

namespace campaign {

class DungeonLayer : public Screen {
public:
    DungeonLayer();

    /// Turns to the page of the point `wanted` and puts the guide finger on that point. If the lord has not
    /// come that far, or `wanted` has no index, uses the point to be fought next, if its chapter is open.
    void GoToManagerCallFuncByNormal(Point wanted);

private:
    void openNextChapter();
    void turnTo(SceneIndex next, bool slides = true);
    void fillPage();
    void UpdateMapData();
    void enter(Point point);

    SceneIndex chapter; ///< the chapter on the shown page
    engine::Node* page = nullptr;
    std::vector<PointWidget*> points; ///< the points on `page`
};

} // namespace campaign
