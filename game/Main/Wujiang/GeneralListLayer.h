// The list of generals, with tabs for all generals, for each row of the formation, and for the guardians.
// Those who can be summoned come first, then those whom the lord owns, then those for whom he lacks souls.
#pragma once

#include "engine/scroll.h"
#include "game/Common/screen.h"
#include "game/Common/tabs.h"
#include "game/Main/Wujiang/GeneralListLogic.h"

namespace generals {

class GeneralListLayer : public Screen {
public:
    GeneralListLayer();

private:
    Filter filter() const;
    void UpdateGeneralListView();
    void open(const GeneralListEntry& general);

    engine::ListView& list = widget<engine::ListView>("listview_wujianglist");
    Tabs filters;
};

} // namespace generals
