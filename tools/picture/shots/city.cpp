// The main city.
#include "tools/picture/shots.h"

namespace city {

static const Shots shots{
    {"city", [](PlayedGame& game) { game.enter(); }},
    {"city-east", [](PlayedGame& game) { game.enter(), game.drag({1000, 320}, {100, 320}); }},
    {"city-bubble", [](PlayedGame& game) { game.enter(), game.tap("img_icon_bg1"); }},
};

} // namespace city
