// The states of the gifts are asked for first.
#include "game/Main/ChargeVIP/doors.h"

#include "game/Common/door.h"
#include "game/Main/ChargeVIP/ChargeVIPLayer.h"
#include "game/Network/packet/vip.h"

namespace vip {

bool GoToVIPLayer(From from, std::function<void()> back) {
    auto returned = [from, back = std::move(back)] {
        if (from == From::Main) Packet_VIPRewardStatus.send({}); // the city's red dot follows the answer
        engine::callBack(back);
    };
    return openDoor({.tag = layerVIPCharge_tag,
                     .request = asks(Packet_VIPRewardStatus),
                     .make = makes<ChargeVIPLayer>(returned),
                     .pushed = from == From::Main});
}

} // namespace vip
