// The list of equipment: to browse, to choose treasures as food for another treasure, or to fill a slot of
// the formation.
#pragma once

#include "game/Common/cells.h"
#include "game/Common/screen.h"
#include "game/Common/tabs.h"
#include "game/Main/Equip/EquipListData.h"

namespace equipment {

class EquipListLayer : public Screen {
public:
    using Picked = std::function<void(const std::vector<Grid>& food)>;

    /// When the player chooses food for a treasure, `food` holds the pieces chosen already, and `picked` is
    /// called after each change.
    explicit EquipListLayer(Purpose purpose, std::vector<Grid> food = {}, Picked picked = {});

private:
    void UpdateList();
    void drawCell(View cell, Grid grid);
    void choose(View cell, Grid grid);
    void toggle(View cell, Grid grid);

    Purpose purpose;
    std::vector<Grid> food;
    Picked picked;
    std::vector<ENUM_TYPE_BOX> boxes; ///< what each tab lists
    Tabs tabs;
    CellList cells{widget<engine::ListView>("listview_wujianglist"),
                   "EquipItem",
                   {"img_item1_equip", "img_item2_equip"}};
};

} // namespace equipment
