// The built-in game server, for playing and testing on one machine. It runs in the client's process and
// main loop, but the client connects to it through a real socket on 127.0.0.1. It speaks the whole protocol
// and saves the player's progress. Tests can make it refuse requests, delay or split replies, and break
// connections.
#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/clock.h"
#include "game/Session/sdk.h"
#include "server/answers.h"

class Server {
public:
    /// Saves accounts and lords in `file`. If `file` is empty, they are lost when the server is destroyed.
    Server(engine::Clock& clock, engine::Dice& dice, std::filesystem::path file = {});
    ~Server();
    Server(const Server&) = delete;

    /// The port on 127.0.0.1, for the gateway and all map servers.
    int port() const;
    /// Handles all traffic, and once a second whatever is due, such as marches and saves. Returns whether
    /// there was any traffic.
    bool pump();
    /// Saves accounts and lords now, without waiting for the next automatic save.
    void save();
    /// Called when saving fails, but at most every five minutes.
    std::function<void()> cannotSave;
    /// If set, accounts without a lord get a veteran of this name and need not create one.
    std::string veteran;

    /// The account of the channel's player. It has no password: the client logs in with ticket() as the user
    /// id. This keeps out other users of this machine, who can reach the server too.
    static constexpr const char* channelPlayer = "sdk:0:1";
    const std::string& ticket() const;
    /// Whether the first lord belongs to an account with a password, and not to the channel's player. If so,
    /// his player needs the login form.
    bool firstLordHasAccount() const;

    /// Called after a payment at the channel: gives the lord what he bought and notifies his client.
    void paid(const Payment& payment);

    // For tests.
    /// The lord of an account on the first world. If there is none yet, he is created as a veteran.
    Player& lord(std::string_view account);
    /// The address of the content's updates. The built-in server has none, so this is empty.
    std::string updates;
    /// Whether all that was sent has arrived at the other end.
    bool allDelivered() const;
    /// The next request of this kind is refused with the code.
    void refuse(const AnyRequest& request, int code) { refuseWith(request, {0, code}); }
    /// The next request of this kind is answered with exactly this body.
    void refuseWith(const AnyRequest& request, engine::Json::List body);
    /// Holds messages back until release() sends them, in order or backwards.
    void hold();
    void release(bool backwards = false);
    /// Breaks every connection.
    void breakConnections();
    /// Carries out the next request of this kind, but breaks every connection instead of replying.
    void breakConnectionsAfter(const AnyRequest& request);
    /// Starts or stops accepting connections.
    void listen(bool open);
    /// Splits every message into at least this many pieces.
    void fragment(int pieces);
    /// Sends these bytes unchanged to every client.
    void sendRaw(std::string_view bytes);
    /// Called for every request, with its type, its id and its whole body.
    std::function<void(int type, int id, const engine::Json::List& body)> onRequest;
    /// May change every reply and push of a map server before it is sent.
    std::function<void(int id, engine::Json::List& body)> tamper;

private:
    friend class Guest;
    struct Inside;
    std::unique_ptr<Inside> inside;
};
