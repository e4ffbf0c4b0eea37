// The post office of the client: joins received fragments into whole messages and hands each to the message
// that understands it; writes the login token in front of what is sent. There is one at a time.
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
    /// Refusals and the waiting overlay are shown through `prompts`; `carry` takes what is to be sent.
    PacketManage(Prompts& prompts, std::function<void(NetPacket)> carry);
    ~PacketManage();
    PacketManage(const PacketManage&) = delete;
    static PacketManage& current();

    /// A received piece of a message; the last one of each has `more` 0.
    void OnNetRecvOrg(int type, int id, int more, std::string_view text);
    /// A whole message.
    void Excute(int type, int id, std::string_view text);

    /// Sends a packet with token and player in front.
    void send(NetPacket packet, bool blankToken);
    /// Counts who keeps the waiting overlay up: every request on its way, and whoever holds this.
    void holdOverlay(int change);
    [[nodiscard]] std::shared_ptr<void> overlay();
    bool waiting() const { return holding > 0; }
    /// Whether the overlay was up all the time since the last call, and no answer has come.
    bool stuck() { return !std::exchange(moved, false) && waiting(); }
    /// Expires when the player has answered a question on which the login depends. Until then the overlay
    /// waits for him, not for the server.
    std::weak_ptr<void> question;

    /// Forgets half-received messages; the connection that sent them is gone.
    void dropFragments() { fragments.clear(); }
    /// The line is broken, and will be back: then what only reads is asked again (message.h). All else on its
    /// way is lost, and those who asked to know are told. When the line was given up because no answer came,
    /// what was waited for is lost too, or it would be waited for again and again.
    void interrupt(bool unanswered);
    /// Forgets every request and takes the overlay down. Those who asked to know are told, if wished.
    void forgetRequests(bool tell = false);

    Prompts& prompts;
    std::string token;
    PlayerId player;

private:
    /// What `lose` makes of each message is told when all are through: who is told may ask again at once.
    template <class Lose>
    void tellWhoAsked(Lose lose);

    std::function<void(NetPacket)> carry;
    std::map<std::pair<int, int>, Message*> handlers;
    std::map<std::pair<int, int>, std::optional<std::string>>
        fragments; ///< nothing of one that grew too long
    int holding = 0;
    bool moved = false; ///< somebody has begun to wait, or got his answer
};
