// The first tab's list is requested before the screen opens, so that it never opens empty.
#include "game/Main/MissionNormal/doors.h"

#include "game/Common/door.h"
#include "game/Main/MissionNormal/MissionNormalLayer.h"

namespace missions {

bool ShowMissions(MissionKind tab) {
    if (tab == Mission_ShiLian) tab = Mission_Special;
    if (tab < Mission_MainLine || tab > Mission_Special) return false;
    if (auto* open = openScreen<MissionNormalLayer>(layerMissionNormal_tag)) return open->turnTo(tab);
    return openDoor(
        {.tag = layerMissionNormal_tag,
         .gate = [tab] { return checkTabUnlocked(tab); },
         .request = [tab](Life& life, std::function<void()> arrived) { askFor(life, tab, false, arrived); },
         .make = makes<MissionNormalLayer>(tab)});
}

} // namespace missions
