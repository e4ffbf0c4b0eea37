// The prison: its cells in five rows, the box that fills up as prisoners are taken, the two items that help
// to take them, and the list of captures.
#pragma once

#include "game/Common/cells.h"
#include "game/Common/screen.h"

namespace prison {

class PrisonCellLayer : public Screen {
public:
    /// The cells must be in the cache already.
    PrisonCellLayer();

private:
    void loadWidgetUI();
    void drawCell(View cell, int number);
    void unlock(int cell);
    void deliver(int cell);

    void GetUpdateBox();
    void showBox();
    void openBox();

    void showItems();
    void showHeld();
    void showOdds(double percent);
    void use(ItemId item);
    void used(bool eye);

    CellList rows{
        widget<engine::ListView>("ListView_prison"), "PrisonLayerItem", {"Image_item1", "Image_item1_0"}};
    bool opening = false; ///< whether the reward box is playing its opening animation
};

} // namespace prison
