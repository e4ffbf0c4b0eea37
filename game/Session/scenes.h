// Where a session leads the player. The scenes stand behind it in the game, a notebook in tests.
#pragma once

#include <string>

class Scenes {
public:
    virtual ~Scenes() = default;

    /// A fresh login scene. `forcedOut`: because the account has logged in elsewhere, which the player is
    /// told.
    virtual void login(bool forcedOut) = 0;
    /// The account has no lord yet.
    virtual void lordCreation() = 0;
    /// The lord's first data are there.
    virtual void city() = 0;
    /// The versions that the update server offers are known, "" when there are none. With `update` there is a
    /// newer one to install; then, or at once, the game loads and opens the login scene.
    virtual void loading(const std::string& versions, bool update) = 0;
    /// The gateway does not let this client in; the game ends.
    virtual void quit() = 0;
};
