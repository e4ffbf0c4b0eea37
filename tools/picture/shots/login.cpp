// Startup, login and the creation of a lord.
#include "tools/picture/shots.h"

namespace login {

static const Shots shots{
    {"start", [](PlayedGame& game) { game.start(), game.pass(4); }},
    {"login", [](PlayedGame& game) { game.openLogin(); }},
    {"login-servers", [](PlayedGame& game) { game.openLogin(), game.tap("img_bg_server"); }},
    {"create", [](PlayedGame& game) { game.openLordCreation(); }},
};

} // namespace login
