// Messages to the player: tips (dialogs whose texts are rows of the `message` table), toasts, and the waiting
// overlay. The game shows them on the screen, tests record them. Most features do not call this interface
// themselves: they use the functions of Rules/say.h.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/Base/ids.h"
#include "game/Base/life.h"

class Prompts {
public:
    virtual ~Prompts() = default;

    /// Shows a tip; `arguments` fill in its text. Calls `answered` with true for the first or only button,
    /// with false for the second.
    virtual void tip(TipId tip, std::vector<std::string> arguments = {},
                     std::function<void(bool)> answered = {}) = 0;
    /// Like tip(), for a caller that may end before the player answers. When `life` ends, the tip closes and
    /// the callback is dropped.
    virtual void question(Life& life, TipId tip, std::vector<std::string> arguments,
                          std::function<void(bool)> answered) {
        this->tip(tip, std::move(arguments), life.guard(std::move(answered)));
    }
    virtual void toast(const std::string& text) = 0;
    /// Shows or hides the overlay that blocks the screen while a request is unanswered.
    virtual void waiting(bool shown) = 0;
};
