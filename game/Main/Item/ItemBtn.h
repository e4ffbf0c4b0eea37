// The two buttons below the details of the selected object in the bag, and everything that they do.
#pragma once

#include "game/Base/life.h"
#include "game/Base/modes.h"
#include "game/Common/view.h"

namespace bag {

class ItemBtn {
public:
    /// Dialogs and requests of the buttons end with `life`.
    ItemBtn(View panel, Life& life);
    ItemBtn(const ItemBtn&) = delete;

    /// Sets up the buttons for an object on a tab.
    void CreateItemBtn(Grid grid, ENUM_TYPE_BOX tab);

private:
    void ToUseItem(Grid grid);
    void ToSellItem(Grid grid);
    void ToSellEquip(Grid grid);
    void ToEquipRefining(Grid grid);
    void ToLHDanYao(Grid grid, std::string_view tooFew);
    void ToLHHC(Grid grid, std::string_view tooFew);

    View panel;
    Life& life;
    engine::Rect sellArea; ///< area of btn_sell when both buttons are shown
};

} // namespace bag
