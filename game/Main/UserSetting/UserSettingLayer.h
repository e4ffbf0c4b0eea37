// The lord's own screen: who he is, and the ways to change that.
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
