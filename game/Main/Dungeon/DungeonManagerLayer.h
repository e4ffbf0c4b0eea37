// The campaign's screen, with its three tabs: the chapters, the elite map and the activity copies.
#pragma once

#include <array>

#include "game/Common/screen.h"
#include "game/Common/tabs.h"
#include "game/Main/Dungeon/DungeonBaseData.h"

namespace campaign {

class DungeonManagerLayer : public Screen {
public:
    /// Given a scene, the finger points as the next function says.
    DungeonManagerLayer(DungeonsType tab, Point wanted);

    /// Opens a tab. Given a scene, puts the finger on that point of the chapters, or on the elite's frontier.
    void GotoManagerCallFuncByType(DungeonsType tab, Point wanted);

private:
    void showTab(int tab);
    void UpdateCheckBox();

    std::vector<engine::Node*> boxes{
        &widget("CheckBox_World"), &widget("CheckBox_Elite"), &widget("CheckBox_Activity")};
    Tabs tabs{boxes, [this](int tab) { showTab(tab); }};
    std::array<Screen*, 3> layers{}; ///< each is built at its first visit
};

} // namespace campaign
