// The login screen, where the player chooses a server and an account. Players who log in through the SDK of
// an app store never see it.
#pragma once

#include "game/Common/screen.h"

class LoginLayer : public Screen {
public:
    LoginLayer();

    /// Shows the stored account, or invites the player to enter one.
    void UpdateAccount();
    /// Shows the chosen server, in grey if it is no longer available.
    void updateSelectServerName();
    /// Enters the game with the stored account. When the city opens, this screen closes. If the player is
    /// refused, he is told why and may try again.
    void enter();
    /// Like enter(), but with an account that the player has typed. It is stored if it is well-formed.
    /// `again`: the repeated password when the player registers, otherwise nullptr.
    void enterAs(const std::string& account, const std::string& password, const std::string* again = nullptr);

private:
    void askForAccount(const std::string& known = {});
    void fetchServers(std::function<void()> then = {});
};
