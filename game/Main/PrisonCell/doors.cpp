// The prison opens over the legion's town, which stays visible.
#include "game/Main/PrisonCell/doors.h"

#include "game/Common/door.h"
#include "game/Main/PrisonCell/PrisonCellLayer.h"
#include "game/Network/packet/prison.h"

namespace prison {

bool ShowPrison() {
    return openDoor({.tag = layerPrisonTag,
                     .request = asks(Packet_GetPrisonGridInfo),
                     .make = makes<PrisonCellLayer>(),
                     .pushed = false});
}

} // namespace prison
