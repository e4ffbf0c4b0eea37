// The account screens: which server, which account, and the way into the game. The channel's players never
// see them.
#pragma once

#include "game/Common/screen.h"

class LoginLayer : public Screen {
public:
    LoginLayer();

    /// Shows the stored account, or asks for one.
    void UpdateAccount();
    /// Shows the chosen server, greyed when it is not to be had any more.
    void updateSelectServerName();
    /// Into the game with the stored account. Where that leads into the city, this screen ends; where the
    /// player is refused, he is told why and may try again.
    void enter();
    /// The same with another one, which is stored if it may be sent. Registering gives the repeated password.
    void enterAs(const std::string& account, const std::string& password, const std::string* again = nullptr);

private:
    void askForAccount(const std::string& known = {});
    void fetchServers(std::function<void()> then = {});
};
