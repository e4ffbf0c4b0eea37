// The town is no screen but a HomeScene, which is pushed over the city.
#include "game/Main/Corps/doors.h"

#include "game/Common/door.h"
#include "game/Network/packet/corps.h"
#include "game/Rules/gate.h"

namespace legion {

static bool hasLegion() {
    constexpr TipId noLegion{1507};
    if (!server_mainDB->nCorps) ShowCommonTips(noLegion);
    return bool(server_mainDB->nCorps);
}

bool ShowCorpsScene() {
    return openDoor({.gate = hasLegion, .request = asks(Packet_CorpsGetInfo), .make = comingSoon("军团")});
}

bool ShowCorpsFinder(E_Corps_Type) {
    return openDoor({.tag = layerCorpsTag,
                     .gate = [] { return openOrTold(eVipFunction_25, "创建军团功能"); },
                     .make = comingSoon("军团"),
                     .pushed = false});
}

} // namespace legion
