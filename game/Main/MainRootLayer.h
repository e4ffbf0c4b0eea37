// The controls in front of the main city: the view that scrolls it, the lord's panel, his currencies and the
// top-up button. They update themselves from the caches.
#pragma once

#include "engine/scroll.h"
#include "game/Common/screen.h"

class MainRootLayer : public Screen {
public:
    MainRootLayer();

    /// Shows or hides the lord's panel, which is hidden while a screen covers the city.
    void ShowLeftInfo(bool shown);
    /// Keeps the panels at the edges of the window, which is larger than the design area by `beyond`.
    void place(engine::Vec beyond);

    engine::ScrollView& view; ///< receives the touches and passes them to the city behind it

private:
    void showLord();
    void showVip(int level);

    engine::Node& panel;
    int shownVip = -1;
};
