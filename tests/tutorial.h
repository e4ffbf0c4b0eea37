// A new player who follows the tutorial's finger, for tests and pictures.
#pragma once

#include <optional>

#include "tests/game.h"

struct Newcomer {
    PlayedGame& game;
    /// How campaign battles end: fought to the end while the player casts no skills, or won or lost at once.
    enum class Battles { Fought, Won, Lost } battles = Battles::Won;

    /// Replaces the account's lord with a new one, and logs in.
    void enter(int sex = 1, int country = 2);
    Player& lord() const { return game.server.lord("liubei1"); }

    /// Whether the tutorial is shown on top of the city.
    bool inTutorial() const;
    /// Where the tutorial's finger points; empty if no finger is shown.
    std::optional<engine::Vec> finger() const;

    /// Skips the opening film, taps through dialogues, taps at the finger and fights battles until the
    /// condition holds.
    void followUntil(const std::function<bool()>& holds);
    /// Like followUntil(). followTo() stops when the finger points at the widget, followThrough() when the
    /// server has accepted the report of the stage, and followToTheEnd() when the tutorial has ended.
    void followTo(std::string_view path);
    void followThrough(int stage);
    void followToTheEnd();

private:
    void act();
    void fight();
};
