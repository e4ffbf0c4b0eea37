// The formation is asked for anew each time.
#include "game/Main/Matrix/doors.h"

#include "game/Common/door.h"
#include "game/Network/packet/matrix.h"

namespace formation {

bool ShowMatrix(std::optional<int>) {
    return openDoor({.tag = layerMatrix_Tag, .request = asks(Packet_GetMatrix), .make = comingSoon("阵容")});
}

} // namespace formation
