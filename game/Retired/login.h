// The earlier way into the game: its update prompt, its account panels and its loading screen.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/Common/popup.h"
#include "game/Session/updates.h"

namespace retired {

class AutoUpdateLayer : public Screen {
public:
    /// Each version of the list ends with "|". The first is looked at at once.
    explicit AutoUpdateLayer(std::string_view list);

    /// Takes the next version off the list; "" when none is left.
    std::string getUpdateVer();
    const std::string& getCruUpdateVer() const { return current.name; }
    /// Takes the next one too, and tells where it is described.
    std::string GetUpdateUrl();

private:
    std::vector<Version> versions;
    Version current;
};

/// Each of its buttons closes it and hands over what was typed.
using Typed = std::function<void(const std::string& account, const std::string& password)>;
void createInputUserUI(Life& opener, Typed typed);

/// It registers nobody. Closing it leads on to today's login, unless a lord is in the game.
void createRegisterLogin(Life& opener);

/// A blade runs along the bar while pictures load.
class LoadingLayer : public Screen {
public:
    LoadingLayer();

    /// With a count it is done as soon as so many are on their way.
    void SetResTable(std::vector<std::string> pictures, std::size_t count = 0);
    void SetCallBackFun(std::function<void()> callback) { done = std::move(callback); }
    /// With `resumes` it starts nothing anew, and waits for all that is on its way.
    void Show(bool shown, bool resumes = false);

private:
    void step();

    std::vector<std::string> pictures;
    std::size_t enough = 0, started = 0, loaded = 0;
    int percent = 0;
    std::function<void()> done;
    engine::Sprite& blade;
    Life batch;
};

} // namespace retired
