// The request is the same for both kinds of fragments: the reply to DOBK_TYPE_SW contains both.
#include "game/Main/Dobk/doors.h"

#include "game/Common/door.h"
#include "game/Main/Dobk/DobkLayer.h"
#include "game/Network/packet/dobk.h"
#include "game/Rules/gate.h"

namespace plunder {

bool ShowDobk(DOBK_TYPE kind, ItemId fragment) {
    return openDoor({.tag = layerDobk_Tag,
                     .gate = [] { return checkUnlocked(eVipFunction_28, "夺宝"); },
                     .request = asks(Packet_DobkInfo, DOBK_TYPE_SW),
                     .make = makes<DobkLayer>(kind, fragment)});
}

} // namespace plunder
