// The campaign's screen, with three tabs: the chapters, the elite map and the activity dungeons.
#pragma once

#include <array>

#include "game/Common/screen.h"
#include "game/Common/tabs.h"
#include "game/Main/Dungeon/DungeonBaseData.h"

namespace campaign {

class DungeonManagerLayer : public Screen {
public:
    /// The arguments are those of GotoManagerCallFuncByType(), which opens the tab.
    DungeonManagerLayer(DungeonsType tab, Point wanted);

    /// Opens a tab. If `wanted` has a scene, the guide finger points as ShowDungeon() describes (doors.h).
    void GotoManagerCallFuncByType(DungeonsType tab, Point wanted);

private:
    void showTab(int tab);
    void UpdateCheckBox();

    std::vector<engine::Node*> boxes{
        &widget("CheckBox_World"), &widget("CheckBox_Elite"), &widget("CheckBox_Activity")};
    Tabs tabs{boxes, [this](int tab) { showTab(tab); }};
    std::array<Screen*, 3> layers{}; ///< by tab; null until the tab is first opened
};

} // namespace campaign
