// The list of all generals, of those for one row of the formation, or of all guardians: those who can be
// summoned, those whom the lord owns, and those for whom he still lacks souls.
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
