// The lord's rank and his rivals are requested each time the contest opens.
#include "game/Main/Arena/doors.h"

#include "game/Common/door.h"
#include "game/Main/Arena/CompetitionLayer.h"
#include "game/Network/packet/arena.h"
#include "game/Rules/gate.h"

namespace contest {

bool ShowCompetition() {
    return openDoor({.tag = layerCompetition_Tag,
                     .gate = [] { return checkUnlocked(eVipFunction_27, "比武"); },
                     .request = asks(Packet_GetCompetitionData),
                     .make = makes<CompetitionLayer>()});
}

} // namespace contest
