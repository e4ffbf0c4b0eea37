// The screen of all missions: five tabs, each with a page (pages.h). A tab's list is asked for when it is
// first tapped, and the tab is shown when that has come.
#pragma once

#include <memory>
#include <vector>

#include "game/Common/screen.h"
#include "game/Common/tabs.h"
#include "game/Main/MissionNormal/pages.h"

namespace missions {

class MissionNormalLayer : public Screen {
public:
    /// The list of the first tab is in its cache: a door asks for that.
    explicit MissionNormalLayer(MissionKind first);
    /// As a tap on the tab does; false when the lord may not see it.
    bool turnTo(MissionKind tab);

private:
    std::vector<engine::Node*> tabButtons();
    void leaveOutOwnTabs();
    bool mayOpen(MissionKind tab);
    void show(MissionKind tab);
    void ShowCorpsInfo(bool shown);
    void RefreshRedPoint();

    std::vector<std::unique_ptr<Page>> pages; ///< by MissionKind, as the tabs are
    Tabs tabs{tabButtons(), [this](int tab) { show(MissionKind(tab)); }};
    MissionKind wanted; ///< tapped last; its list may still be on its way
};

} // namespace missions
