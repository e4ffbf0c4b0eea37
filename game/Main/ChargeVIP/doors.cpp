// The states of the gifts are asked for first.
#include "game/Main/ChargeVIP/doors.h"

#include "game/Common/door.h"
#include "game/Network/packet/vip.h"

namespace vip {

bool GoToVIPLayer(From from) {
    return openDoor({.tag = layerVIPCharge_tag,
                     .request = asks(Packet_VIPRewardStatus),
                     .make = comingSoon("充值"),
                     .pushed = from == From::Main});
}

} // namespace vip
