// The names of `picture screen`. Every feature tells the ways to its screens in a file of its own in shots/,
// each to a state worth seeing:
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
    std::function<void(PlayedGame& game)> play; ///< from a game that has not begun
};

/// Makes shots known by standing in a file.
struct Shots {
    Shots(std::initializer_list<Shot> shots);
};

/// The shots that "bag,shop*" names; none when one of the patterns fits nothing.
std::vector<std::string> shotsNamed(std::string_view patterns);

/// Plays the way to a shot, for those that go on from there.
void playTo(std::string_view name, PlayedGame& game);
