// The daily sign-in: before and after signing in, and the description of a prize.
#include "game/Main/SignIn/doors.h"
#include "tools/picture/shots.h"

namespace signin {

static const Shots shots{
    {"signin", [](PlayedGame& game) { game.enter(), signin::ShowSignIn(), game.pass(.4); }},
    {"signin-done",
     [](PlayedGame& game) {
         playTo("signin", game);
         for (auto button : {"Button_daliy", "btn_confirm", "Image_button", "btn_confirm"}) game.tap(button);
     }},
    {"signin-prize", [](PlayedGame& game) { playTo("signin", game), game.tap("ScrollView_daily/0/Day_2"); }},
};

} // namespace signin
