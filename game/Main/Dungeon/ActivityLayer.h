// The four activity copies, which are open on some days of the week, and the choice of a difficulty in one.
#pragma once

#include "game/Common/popup.h"
#include "game/Main/Dungeon/DungeonBaseData.h"

namespace campaign {

class ActivityLayer : public Screen {
public:
    ActivityLayer();

private:
    View card(int number) const;
    /// Shows which dungeons are open today, and what they cost.
    void showCards();

    int shownDay = 0; ///< the day of the month for which the cards were drawn
};

class ActivitySelectLayer : public Popup {
public:
    ActivitySelectLayer(Life& opener, SceneIndex copy);

private:
    View card(int difficulty) const;
    void UpdateLayerInfo();

    SceneIndex copy;
};

} // namespace campaign
