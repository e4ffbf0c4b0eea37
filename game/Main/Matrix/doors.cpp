// The formation is requested each time its screen opens.
#include "game/Main/Matrix/doors.h"

#include "game/Common/door.h"
#include "game/Main/Matrix/MatrixLayer.h"
#include "game/Network/packet/matrix.h"

namespace formation {

bool ShowMatrix(Position start) {
    return openDoor(
        {.tag = layerMatrix_Tag, .request = asks(Packet_GetMatrix), .make = makes<MatrixLayer>(start)});
}

} // namespace formation
