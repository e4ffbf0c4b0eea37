// The bag: six tabs, each with a list of objects, three to a row, and the details of the selected object.
#pragma once

#include "game/Common/cells.h"
#include "game/Common/screen.h"
#include "game/Common/tabs.h"
#include "game/Main/Item/ItemBtn.h"

namespace bag {

class ItemListLayer : public Screen {
public:
    /// Selects `wanted` if the tab `first` lists it. If `points` is set, the guide finger then points at
    /// btn_use.
    ItemListLayer(ENUM_TYPE_BOX first, Grid wanted, bool points);

private:
    void open(ENUM_TYPE_BOX next);
    void CreateItemGoods();
    void drawCell(View cell, Grid grid);
    void mark(engine::Node& cell);
    void choose(Grid grid);
    void showStack();
    void showPiece();

    ENUM_TYPE_BOX tab = ENUM_TYPE_BOX_XH;
    Grid chosen;
    engine::Handle<engine::Node> frame; ///< around the selected cell
    Tabs tabs;
    CellList cells{widget<engine::ListView>("scrollview_bi"), "ItemRow", {"cell_1", "cell_2", "cell_3"}, 12};
    ItemBtn buttons{subview("Panel_btn"), life};
};

} // namespace bag
