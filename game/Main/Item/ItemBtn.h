// The two buttons below the chosen thing of the bag, and all that follows a tap on them.
#pragma once

#include "game/Base/life.h"
#include "game/Base/modes.h"
#include "game/Common/view.h"

namespace bag {

class ItemBtn {
public:
    /// Questions and requests end with `life`.
    ItemBtn(View panel, Life& life);
    ItemBtn(const ItemBtn&) = delete;

    /// Offers what can be done with a thing of a tab.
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
    engine::Rect beside; ///< where the button that sells stands when it is not alone
};

} // namespace bag
