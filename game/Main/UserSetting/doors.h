// Opens the player's profile and settings.
#pragma once

namespace profile {

bool ShowUserSetting();

} // namespace profile
