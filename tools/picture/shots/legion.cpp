// The legion: its town, the ways into one, and the panel with all that it opens.
#include "tools/picture/shots.h"

static const Shots shots{
    {"legion", [](PlayedGame& game) { game.enter(), game.tap("14013"); }},
    {"legion-east", [](PlayedGame& game) { playTo("legion", game), game.scrollTo("14568"); }},
};
