// The sign-in screen: the month's calendar, and the luxury sign-in beside it. The door requests its data.
#pragma once

#include "game/Common/cells.h"
#include "game/Common/screen.h"
#include "game/Main/SignIn/SignInLogic.h"

namespace signin {

class SignInLayer : public Screen {
public:
    SignInLayer();

private:
    void showDaily();
    void drawDay(View cell, const Day& day);
    void showLuxury();
    void signDaily();
    void signLuxury();
    void received(const Gains& gains);

    int month = 0; ///< the month that the calendar shows
    CellList calendar{widget<engine::ListView>("ScrollView_daily"),
                      "SignInWeek",
                      {"Day_1", "Day_2", "Day_3", "Day_4", "Day_5"}};
    CellList luxury{widget<engine::ListView>("ScrollView_luxury"), "SignInLuxury", {"Gift_1", "Gift_2"}};
};

} // namespace signin
