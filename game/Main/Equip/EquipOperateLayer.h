// The screen to strengthen, reforge or refine a piece: the piece on the left, and a tab for each operation.
#pragma once

#include <optional>

#include "game/Base/modes.h"
#include "game/Common/screen.h"
#include "game/Common/tabs.h"
#include "game/serverDB/equip.h"

namespace equipment {

class EquipOperateLayer : public Screen {
public:
    /// `box` is a tab of the equipment list. If it is given, the player can page through the pieces on that
    /// tab; `paged` is called with each piece that he turns to.
    EquipOperateLayer(Grid grid, E_OPERATER operation, std::optional<ENUM_TYPE_BOX> box,
                      std::function<void(Grid)> paged);

    // Called by the tabs.
    Grid piece() const { return grid; }
    /// Shows the piece at `level`, which lags behind the piece's real level while a result is animated.
    void updateEquipInfo(int level);
    /// The piece's icon. The tabs play effects over it.
    engine::Node& getImgIcon() const { return widget("img_equip_icon"); }
    /// Opens the tab for strengthening.
    void UpdateBtn();

private:
    void ToLayerByType();
    void onEquipmentChanged();
    void page(int step);

    Grid grid;
    EquipRecord known; ///< the piece's last record, to notice changes
    /// Whether the connection was lost and restored since the last change. If so, the reply that the tab was
    /// waiting for may be missing.
    bool reconnected = false;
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
