// The states of the gifts are asked for first.
#include "game/Main/ChargeVIP/doors.h"

#include "game/Common/door.h"
#include "game/Main/ChargeVIP/ChargeVIPLayer.h"
#include "game/Main/Corps/doors.h"
#include "game/Network/packet/vip.h"

namespace vip {

/// Charity and mess hall have closed themselves for the top-up.
static void returnTo(From from) {
    if (from == From::Main) Packet_VIPRewardStatus.send({}); // the city's red dot follows the answer
    if (from == From::Charity) legion::ShowCharity();
    if (from == From::MessHall) legion::ShowMessHall();
}

bool GoToVIPLayer(From from) {
    return openDoor({.tag = layerVIPCharge_tag,
                     .request = asks(Packet_VIPRewardStatus),
                     .make = makes<ChargeVIPLayer>([from] { returnTo(from); }),
                     .pushed = from == From::Main});
}

} // namespace vip
