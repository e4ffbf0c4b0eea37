// The four activity dungeons, some of which open only on certain weekdays, and the popup for choosing a
// difficulty.
#pragma once

#include "game/Common/popup.h"
#include "game/Main/Dungeon/DungeonBaseData.h"

namespace campaign {

class ActivityLayer : public Screen {
public:
    /// Shows which dungeons are open today. This does not change while the layer exists.
    ActivityLayer();

private:
    View card(int number) const;
};

class ActivitySelectLayer : public Popup {
public:
    ActivitySelectLayer(Life& opener, SceneIndex dungeon);

private:
    View card(int difficulty) const;
    void UpdateLayerInfo();

    SceneIndex dungeon;
};

} // namespace campaign
