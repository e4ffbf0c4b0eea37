// Where one piece is worked on: the piece on the left, and a tab for each thing that can be done to it.
#pragma once

#include <optional>

#include "game/Base/modes.h"
#include "game/Common/screen.h"
#include "game/Common/tabs.h"
#include "game/serverDB/equip.h"

namespace equipment {

class EquipOperateLayer : public Screen {
public:
    /// With a tab of the list one can page through it; `paged` hears where to.
    EquipOperateLayer(Grid grid, E_OPERATER operation, std::optional<ENUM_TYPE_BOX> box,
                      std::function<void(Grid)> paged);

    // For the tabs.
    Grid piece() const { return grid; }
    /// Shows the piece at a level, which lags behind its own while a result is played.
    void updateEquipInfo(int level);
    /// The piece's icon: effects play where it is.
    engine::Node& getImgIcon() const { return widget("img_equip_icon"); }
    /// Goes to the tab that strengthens.
    void UpdateBtn();

private:
    void ToLayerByType();
    void follow();
    void page(int step);

    Grid grid;
    EquipRecord known;   ///< the piece as the tab has last seen it
    bool missed = false; ///< the line was broken, and what became of the piece meanwhile is still to come
    int shownLevel = 0;
    std::optional<ENUM_TYPE_BOX> box;
    std::function<void(Grid)> paged;
    Tabs tabs;
};

// The tabs, each for the piece that the screen shows.
std::unique_ptr<Screen> createStrengthenEquip(EquipOperateLayer& screen);
std::unique_ptr<Screen> createTreasureStrengthen(EquipOperateLayer& screen);
std::unique_ptr<Screen> CreateLingBaoStrengthen(EquipOperateLayer& screen);
std::unique_ptr<Screen> CreateTreasureRefine(EquipOperateLayer& screen);
std::unique_ptr<Screen> CreateXilianEquip(EquipOperateLayer& screen);

} // namespace equipment
