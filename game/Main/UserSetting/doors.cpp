// The screen lies over the city, which stays to be seen.
#include "game/Main/UserSetting/doors.h"

#include "game/Common/door.h"

namespace profile {

bool ShowUserSetting() {
    return openDoor({.tag = layerUserSettingTag, .make = comingSoon("主公信息"), .pushed = false});
}

} // namespace profile
