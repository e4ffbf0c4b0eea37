// The list of the first tab is asked for first. The special tab has to find out for itself what is running.
#include "game/Main/MissionNormal/doors.h"

#include "game/Common/door.h"
#include "game/Network/packet/mission.h"

namespace missions {

bool ShowMissions(MissionKind tab) {
    Door door{.tag = layerMissionNormal_tag, .make = comingSoon("任务")};
    if (tab == Mission_CountryWar)
        door.request = asks(Packet_GetReceiveMissionCWarData, E_WORLD_TASK_THREE_KINGDOMS);
    else if (tab <= Mission_Corps)
        door.request = asks(Packet_GetNormalMissionData, tab);
    return openDoor(door);
}

} // namespace missions
