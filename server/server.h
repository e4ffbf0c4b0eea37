// A small game server for playing and testing on one machine: an object in the client's own process, on a
// real socket of the loopback address, driven by the same loop. It speaks the whole protocol and remembers
// what the player did. What a test needs of a bad day, it can have: refusals, silence, cut lines, fragments.
#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/clock.h"
#include "game/Session/sdk.h"
#include "server/answers.h"

class Server {
public:
    /// Accounts and lords are kept in `file`; without one they last as long as the server.
    Server(engine::Clock& clock, engine::Dice& dice, std::filesystem::path file = {});
    ~Server();
    Server(const Server&) = delete;

    /// Where it listens, on 127.0.0.1: gateway and map servers alike.
    int port() const;
    /// Answers what has arrived. Tells whether there was anything to do.
    bool pump();
    /// Whether all that was sent has arrived at the other end.
    bool quiet() const;

    /// The lord of an account on the first world, for a test to prepare. A veteran, when there is none yet.
    Player& lord(std::string_view account);
    /// Saves accounts and lords now; otherwise it happens by itself.
    void save();
    /// Hears that they could not be saved: at once, and then every few minutes while it stays so.
    std::function<void()> cannotSave;
    /// Whoever comes without a lord is given a veteran of this name, and need not create one.
    std::string veteran;

    /// The account of the channel's player. No password opens it, only this ticket, sent as his user id:
    /// others on this machine can reach the server too.
    static constexpr const char* channelPlayer = "sdk:0:1";
    const std::string& ticket() const;
    /// Whether the first lord was made under another account, with whose name his player comes back.
    bool beganWithAccount() const;

    /// A payment has gone through at the channel: the lord gets what he bought, and his client hears of it.
    void paid(const Payment& payment);

    // Updates of the content.
    /// Where they lie, and the key that signs them.
    std::string updates() const;
    std::string updateKey() const;
    /// Offers an update: content files by their path.
    void offerUpdate(const std::string& version, const std::map<std::string, std::string>& content);
    /// All files that are given away, by their path in the address.
    std::map<std::string, std::string> files;

    // For tests.
    /// The next request of this kind is refused with the code.
    void refuse(const AnyRequest& request, int code) { refuseWith(request, {0, code}); }
    /// The next request of this kind is answered with this body, as it stands.
    void refuseWith(const AnyRequest& request, engine::Json::List body);
    /// Replies wait until they are released, in their order or the other way round.
    void hold();
    void release(bool backwards = false);
    /// Cuts every line.
    void cut();
    /// Does what the next request of this kind asks, and cuts the line before anybody hears of it.
    void cutAfter(const AnyRequest& request);
    /// Whether anybody can connect at all.
    void listen(bool open);
    /// Replies come in so many pieces.
    void fragment(int pieces);
    /// Sends bytes as they are to everybody.
    void sendRaw(std::string_view bytes);
    /// Hears of every request: its type, its id and its whole body.
    std::function<void(int type, int id, const engine::Json::List& body)> heard;
    /// May change every reply and push of a map server before it leaves.
    std::function<void(int id, engine::Json::List& body)> tamper;

private:
    friend class Guest;
    struct Inside;
    std::unique_ptr<Inside> inside;
};
