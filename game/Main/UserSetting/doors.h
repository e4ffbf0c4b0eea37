// The way to the player's own screen and his settings.
#pragma once

namespace profile {

bool ShowUserSetting();

} // namespace profile
