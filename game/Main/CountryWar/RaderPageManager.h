// The panel that slides in at the side of the radar. Its first page shows how the spirit beasts have blessed
// the lord's teams; the other two are static.
#pragma once

#include "game/Common/view.h"
#include "game/Main/CountryWar/teams.h"

namespace war {

class RaderPageManager {
public:
    RaderPageManager(View root, Teams& teams);
    RaderPageManager(const RaderPageManager&) = delete;

private:
    enum RaderPageIndex { Page_CiFu = 1, Page_YZ, Page_SJ };

    void showPage(RaderPageIndex page);
    void slide();
    void Fun_UpdatePage_CiFu();
    void explain(TeamId team, engine::Node& row);

    const View Root;
    const Teams& teams;
    const engine::Vec rest; ///< position while the panel is out of sight
    bool shown = false;
    Life life;
};

} // namespace war
