// The panel of the lord's own legion, with three tabs: settings, members and events. Each tab sends its
// requests whenever it is tapped.
#pragma once

#include "game/Common/screen.h"
#include "game/Common/tabs.h"
#include "game/Main/Corps/members.h"
#include "game/Main/Corps/settings.h"

namespace legion {

class CorpsContentLayer : public Screen {
public:
    CorpsContentLayer();

private:
    enum C_CORPSCONTENTSTATUS { C_ContentSet = 1, C_ContentMember, C_ContentDynamic };
    void show(C_CORPSCONTENTSTATUS tab);

    SettingsPage settings{subview("Panel_set"), life};
    MembersPage members{subview("Panel_member"), life, [this] { remove(); }};
    Tabs tabs;
};

} // namespace legion
