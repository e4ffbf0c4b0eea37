// The mission screen: five tabs, each with a page (pages.h). A tab's list is requested when it is first
// tapped, and the tab opens when the list has arrived.
#pragma once

#include <memory>
#include <vector>

#include "game/Common/screen.h"
#include "game/Common/tabs.h"
#include "game/Main/MissionNormal/pages.h"

namespace missions {

class MissionNormalLayer : public Screen {
public:
    /// The list of the first tab has to be in its cache already; the door requests it.
    explicit MissionNormalLayer(MissionKind first);
    /// Does the same as a tap on the tab. Returns false if the tab is locked.
    bool turnTo(MissionKind tab);

private:
    std::vector<engine::Node*> tabButtons();
    void hideOwnTabs();
    bool mayOpen(MissionKind tab);
    void show(MissionKind tab);
    void ShowCorpsInfo(bool shown);
    void RefreshRedPoint();

    std::vector<std::unique_ptr<Page>> pages; ///< indexed by MissionKind, like the tabs
    Tabs tabs{tabButtons(), [this](int tab) { show(MissionKind(tab)); }};
    MissionKind wanted; ///< the open tab, or the one that opens when its list arrives
};

} // namespace missions
