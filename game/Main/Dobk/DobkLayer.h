// The plunder screen: the fragments of one kind, the details of the selected one, and the reward box that
// fills up with each raid.
#pragma once

#include "game/Common/cells.h"
#include "game/Common/screen.h"
#include "game/Common/tabs.h"
#include "game/serverDB/dobk.h"

namespace plunder {

class DobkLayer : public Screen {
public:
    /// If a fragment is given, selects it and points the guide finger at its plunder button.
    DobkLayer(DOBK_TYPE kind, ItemId fragment);

private:
    void showKind(DOBK_TYPE chosen);
    void UpdateDobkLayer();
    void showBox();
    void showFragments();
    void showDetail();
    void scrollOn();
    void scrollBack();

    void act();
    void ToSPHC();
    void openBox();
    void ToGetGoods();
    void GetDobkLayerData();

    DOBK_TYPE kind;
    ItemId selected;
    int arrowSteps = 0; ///< taps on the right arrow in this tab, less those on the left one
    bool boxOpening = false;
    CellList cells{widget<engine::ListView>("ListView_sp"), "DobkFragment"};
    Tabs tabs{{&widget("box_sw"), &widget("box_bw")}, [this](int tab) { showKind(DOBK_TYPE(tab)); }};
};

} // namespace plunder
