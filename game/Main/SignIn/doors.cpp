// The day may have changed, so the sign-in data is requested each time the screen opens.
#include "game/Main/SignIn/doors.h"

#include "game/Common/door.h"
#include "game/Main/SignIn/SignInLayer.h"
#include "game/Network/packet/signin.h"

namespace signin {

bool ShowSignIn() {
    return openDoor(
        {.tag = layerSignInLayer_Tag, .request = asks(Packet_SignInReward), .make = makes<SignInLayer>()});
}

} // namespace signin
