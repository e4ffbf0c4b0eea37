// The earlier login: its update prompt, its account panels and its loading screen.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/Common/popup.h"
#include "game/Session/updates.h"

namespace retired {

class AutoUpdateLayer : public Screen {
public:
    /// `list`: the versions to install, each followed by "|". The constructor already requests the
    /// description of the first one.
    explicit AutoUpdateLayer(std::string_view list);

    /// Removes the next version from the list and returns it; "" if the list is empty.
    std::string getUpdateVer();
    const std::string& getCruUpdateVer() const { return current.name; }
    /// Like getUpdateVer(), but returns the URL of the version's description.
    std::string GetUpdateUrl();

private:
    std::vector<Version> versions;
    Version current;
};

using Typed = std::function<void(const std::string& account, const std::string& password)>;
/// An account panel. Each of its buttons closes it and calls `typed` with the account and password from its
/// text fields.
void createInputUserUI(Life& opener, Typed typed);

/// A registration panel whose register button does nothing. Closing it opens the current login, unless a lord
/// is logged in.
void createRegisterLogin(Life& opener);

/// A loading screen: a blade runs along the bar while pictures load.
class LoadingLayer : public Screen {
public:
    LoadingLayer();

    /// Loading normally ends when all pictures are loaded. If `count` is not 0, it ends as soon as that many
    /// pictures have begun to load.
    void SetResTable(std::vector<std::string> pictures, std::size_t count = 0);
    void SetCallBackFun(std::function<void()> callback) { done = std::move(callback); }
    /// Shows the screen and continues loading, or hides it and pauses. If `resumes` is true, loading ends
    /// only when all pictures are loaded, even if SetResTable() was given a `count`.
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
