// What lies over the main city: the view that scrolls it, the lord's panel, his currencies and the way to top
// up. All of it follows the server's records by itself.
#pragma once

#include "engine/scroll.h"
#include "game/Common/screen.h"

class MainRootLayer : public Screen {
public:
    MainRootLayer();

    /// The panel is away while a screen is open.
    void ShowLeftInfo(bool shown);
    /// Keeps its panels at the edges of a screen that is so much larger than the design area.
    void place(engine::Vec beyond);

    engine::ScrollView& view; ///< takes the touches for the city behind it

private:
    void showLord();
    void showVip(int level);

    engine::Node& panel;
    int shownVip = -1;
};
