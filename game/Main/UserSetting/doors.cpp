// The profile opens over the city, which stays visible.
#include "game/Main/UserSetting/doors.h"

#include "game/Common/door.h"
#include "game/Main/UserSetting/UserSettingLayer.h"

namespace profile {

bool ShowUserSetting() {
    return openDoor({.tag = layerUserSettingTag, .make = makes<UserSettingLayer>(), .pushed = false});
}

} // namespace profile
