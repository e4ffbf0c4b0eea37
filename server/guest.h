// Who is connected: at first a nameless guest, after the login somebody with an account, in the end a lord.
#pragma once

#include <string>

#include "server/player.h"

class Line;
class Server;

/// A login at the gateway. It holds for one account and one world until the next login of that account.
struct Login {
    std::string account;
    int world = 0;
    PlayerId player;
    std::string token;
    int gateway = 0;
};

/// An account with its password, which is kept only as a hash.
struct Account {
    std::string name, hash;
};

class Guest {
public:
    Guest(Server& server, Line& line) : server(server), line(line) {}

    Server& server;
    Line& line;
    Player* player = nullptr; ///< once the map server has let him in
    /// What stood before the arguments of the request at hand.
    std::string token;
    PlayerId id;

    /// Finds or makes the account. False when the password is another one.
    bool open(const std::string& account, const std::string& password);
    /// A new login for an account that was opened; older ones end.
    Login& login(const std::string& account, int world);
    /// The login that the token of the request belongs to, or nothing.
    Login* current() const;
    /// Becomes the lord of this login; whoever was him until now is sent away.
    void enter(const Login& login);
};
