// A client's connection. Each client has two: one to the gateway, where it logs in to an account, and one to
// the map server, where it plays a lord.
#pragma once

#include <string>

#include "server/player.h"

class Connection;
class Server;

/// A login at the gateway, for one account and one world. The account's next login replaces it.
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
    Guest(Server& server, Connection& connection) : server(server), connection(connection) {}

    Server& server;
    Connection& connection;
    Player* player = nullptr; ///< the lord; set once the client has logged in to the map server
    /// The token and player id with which the current request began.
    std::string token;
    PlayerId id;

    /// Checks an account's password, or creates the account. Returns false if the password is wrong.
    bool open(const std::string& account, const std::string& password);
    /// The wanted world if the account has a lord there or none at all, otherwise a world where it has one.
    int worldWithLord(const std::string& account, int wanted) const;
    /// Creates a login for an account and ends its earlier one. Does not check the password.
    Login& login(const std::string& account, int world);
    /// The login that matches the request's token and player id, or nullptr.
    Login* current() const;
    /// Starts playing the lord of this login. If another client plays him, it is logged out.
    void enter(const Login& login);
};
