// The ranking lists. The screen first shows the list in the cache, so the door requests that list
// before it opens the screen.
#pragma once

#include "game/Common/cells.h"
#include "game/Common/screen.h"
#include "game/Common/tabs.h"
#include "game/serverDB/rank.h"

namespace ranking {

class RankListLayer : public Screen {
public:
    explicit RankListLayer(RANKING_LIST_TYPE first);

private:
    void showLord();
    void showList();
    void drawRow(View row, const RankRecord& lord, int place);
    bool openOrRequest(int tab);

    RANKING_LIST_TYPE type; ///< the type of the list in the cache
    Tabs tabs;
    CellList rows{widget<engine::ListView>("ListView_Rank"), "RankingListGamerLayer"};
};

} // namespace ranking
