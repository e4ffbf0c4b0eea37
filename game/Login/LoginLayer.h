// The login screen, where the player chooses a server and an account. Players who log in through a channel's
// SDK never see it.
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
    /// The same with a new account, which is stored if it is valid. `again`: the repeated password, if he
    /// registers.
    void enterAs(const std::string& account, const std::string& password, const std::string* again = nullptr);

private:
    void askForAccount(const std::string& known = {});
    void fetchServers(std::function<void()> then = {});
};
