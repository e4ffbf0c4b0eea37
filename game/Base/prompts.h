// What rules and messages may say to the player: tips (dialogs whose texts are rows of the `message` table),
// toasts, and the waiting overlay. The screens stand behind it in the game, a notebook in tests. Features
// speak through Rules/say.h.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/Base/ids.h"
#include "game/Base/life.h"

class Prompts {
public:
    virtual ~Prompts() = default;

    /// Shows a tip with the arguments of its text. `answered` hears which button was pressed: true for the
    /// first, false for the second (one-button tips answer true).
    virtual void tip(TipId tip, std::vector<std::string> arguments = {},
                     std::function<void(bool)> answered = {}) = 0;
    /// The same for one who may end before the answer comes. The tip goes with him.
    virtual void question(Life& life, TipId tip, std::vector<std::string> arguments,
                          std::function<void(bool)> answered) {
        this->tip(tip, std::move(arguments), life.guard(std::move(answered)));
    }
    virtual void toast(const std::string& text) = 0;
    /// Shows or hides the overlay that blocks the screen while a request is on its way.
    virtual void waiting(bool shown) = 0;
};
