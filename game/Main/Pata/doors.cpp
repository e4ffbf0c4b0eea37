// The tower's progress is requested like that of a campaign dungeon.
#include "game/Main/Pata/doors.h"

#include "game/Common/door.h"
#include "game/Main/Pata/PataLayer.h"
#include "game/Network/packet/dungeon.h"
#include "game/Rules/gate.h"

namespace tower {

bool ShowPata() {
    return openDoor({.tag = layerPataTag,
                     .gate = checkTowerOpen,
                     .request = asks(Packet_GetFuBenInfo, DungeonsType::ClimbingTower),
                     .make = makes<PataLayer>()});
}

} // namespace tower
