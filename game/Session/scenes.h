// The scenes that a session opens. Tests replace them with a record of the calls.
#pragma once

#include <string>

class Scenes {
public:
    virtual ~Scenes() = default;

    /// Opens a new login scene. `forcedOut`: whether the scene tells the player that the account has logged
    /// in elsewhere.
    virtual void showLogin(bool forcedOut) = 0;
    /// Opens the lord creation screen, because the account has no lord.
    virtual void showLordCreation() = 0;
    /// Opens the city. Called once the lord's data is loaded.
    virtual void showCity() = 0;
    /// Opens the loading screen, which leads to the login scene. `versions` is the update server's list, ""
    /// if there is none. `update`: whether the list has versions newer than the content in use; they are then
    /// installed first.
    virtual void showLoading(const std::string& versions, bool update) = 0;
    /// Ends the game, because the gateway rejects this client or an update failed.
    virtual void quit() = 0;
};
