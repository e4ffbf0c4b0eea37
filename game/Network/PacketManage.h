// Joins received fragments into whole messages and passes each to its `Message` object. Adds the login token
// to requests, and counts what keeps the waiting overlay up. There is only one instance at a time.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "game/Base/ids.h"
#include "game/Base/prompts.h"

class Message;
struct NetPacket;

class PacketManage {
public:
    /// `prompts` shows refusals and the waiting overlay; `carry` sends the packets.
    PacketManage(Prompts& prompts, std::function<void(NetPacket)> carry);
    ~PacketManage();
    PacketManage(const PacketManage&) = delete;
    static PacketManage& current();

    /// Receives a fragment of a message. `more` is 0 on the last fragment.
    void OnNetRecvOrg(int type, int id, int more, std::string_view text);
    /// Handles a whole message.
    void Excute(int type, int id, std::string_view text);

    /// Sends a packet. Its body begins with the token and the player id, or with "0" and 0 if `blankToken` is
    /// set.
    void send(NetPacket packet, bool blankToken);
    /// Adds `change` to the number of reasons to show the waiting overlay. The overlay is hidden when none
    /// are left.
    void holdOverlay(int change);
    /// Keeps the waiting overlay up while the returned pointer exists.
    [[nodiscard]] std::shared_ptr<void> overlay();
    bool waiting() const { return holding > 0; }
    /// Whether the server seems to hang: the waiting overlay has been up since the previous call, and nothing
    /// that it waits for has ended. Unless `overlayOnly` is set, unanswered requests without the overlay
    /// count too (AnyRequest::silentSinceLastCall()).
    bool stuckSinceLastCall(bool overlayOnly);
    /// Alive only while the login waits for the player to answer a question.
    std::weak_ptr<void> question;

    /// Drops partly received messages, because their connection was closed.
    void dropFragments() { fragments.clear(); }
    /// Called when the connection broke and will be restored. Requests that only read are sent again (see
    /// message.h). All others are lost, and their `refused` callbacks run. `unanswered`: whether the
    /// connection was given up because a reply was missing. In that case, requests that hold the overlay are
    /// lost even if they only read, since they might time out again and again.
    void interrupt(bool unanswered);
    /// Drops all requests, which then no longer keep the overlay up. If `tell` is set, their `refused`
    /// callbacks run.
    void dropRequests(bool tell = false);

    Prompts& prompts;
    std::string token;
    PlayerId player;

private:
    /// Calls `lose` for every message, then runs all callbacks that these calls have returned. They do not
    /// run earlier, because they may send new requests.
    template <class Lose>
    void collectAndNotify(Lose lose);

    std::function<void(NetPacket)> carry;
    std::map<std::pair<int, int>, Message*> handlers;
    std::map<std::pair<int, int>, std::optional<std::string>>
        fragments; ///< nullopt: the message got too long and is being dropped
    int holding = 0;
    bool progressed = false; ///< whether the overlay appeared or a reason for it ended since the last check
};
