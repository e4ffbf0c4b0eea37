// Before the screen opens, the client requests the state of the VIP gifts.
#include "game/Main/ChargeVIP/doors.h"

#include "game/Common/door.h"
#include "game/Main/ChargeVIP/ChargeVIPLayer.h"
#include "game/Main/Corps/doors.h"
#include "game/Network/packet/vip.h"

namespace vip {

/// Reopens the charity or the mess hall if the player came from there: both close when the top-up opens.
static void returnTo(From from) {
    if (from == From::Main) Packet_VIPRewardStatus.send({}); // the reply updates the city's red dot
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
