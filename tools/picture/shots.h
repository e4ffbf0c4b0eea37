// The screens that `picture screen` can draw. Each feature has a file in shots/. For each state of a screen
// that is worth seeing, it has a function that plays the game up to this state:
//
//     #include "tools/picture/shots.h"
//
//     static const Shots shots{
//         {"bag", [](PlayedGame& game) { game.enter(), game.tap("Button_Item"); }},
//         {"bag-sell", [](PlayedGame& game) { playTo("bag", game), game.tap("btn_sell"); }},
//     };
#pragma once

#include "tests/game.h"

struct Shot {
    std::string_view name;
    std::function<void(PlayedGame& game)> play; ///< gets a game that has not been started
};

/// Registers shots. Define it as a static object.
struct Shots {
    Shots(std::initializer_list<Shot> shots);
};

/// The names of all shots that match a list such as "bag,shop*". If any of its patterns matches no shot,
/// prints an error and returns an empty list.
std::vector<std::string> shotsNamed(std::string_view patterns);

/// Opens a shot's screen. Other shots can start with it and continue from there.
void playTo(std::string_view name, PlayedGame& game);
