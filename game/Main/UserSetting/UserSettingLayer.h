// The player's profile. Its buttons change his name and looks, leave his legion and open the settings.
#pragma once

#include "game/Common/screen.h"

namespace profile {

class UserSettingLayer : public Screen {
public:
    UserSettingLayer();

private:
    void UpdateImage();
    void showExperience();

    GeneralId shownFigure;
};

} // namespace profile
