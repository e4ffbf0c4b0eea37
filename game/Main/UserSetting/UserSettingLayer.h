// The player's profile: his name, level, legion and so on, and the buttons that change them.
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
