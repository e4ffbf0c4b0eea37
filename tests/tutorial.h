// A newcomer who does what the tutorial's finger tells him, for played tests and pictures.
#pragma once

#include <optional>

#include "tests/game.h"

struct Newcomer {
    PlayedGame& game;
    /// The campaign's: left to take their course, without a cast of his, or cut short.
    enum class Battles { Fought, Won, Lost } battles = Battles::Won;

    /// Gives a lord who has just been made to the account, and logs in.
    void enter(int sex = 1, int country = 2);
    Player& lord() const { return game.server.lord("liubei1"); }

    /// Whether the tutorial's layer lies over the city, and where its finger is.
    bool led() const;
    std::optional<engine::Vec> finger() const;

    /// Skips the film, hears talks, taps at the finger and fights battles, until something holds.
    void followUntil(const std::function<bool()>& holds);
    /// Until the finger stands on a widget, the server has taken a stage's report, or the layer is gone.
    void followTo(std::string_view path);
    void followThrough(int stage);
    void followToTheEnd();

private:
    void act();
    void fight();
};
