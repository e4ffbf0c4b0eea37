// The connections to the gateway and to the chosen map server. They are opened when first needed. When one
// breaks, new requests wait here until the player is logged in again, and are then sent in order. A
// connection also counts as broken if the server does not reply for 30 s to a heartbeat, to the requests
// behind the waiting overlay, or to a request that changes something.
#pragma once

#include <deque>
#include <functional>
#include <memory>

#include "engine/scheduler.h"
#include "engine/signal.h"
#include "game/Base/life.h"
#include "game/Network/packet.h"

class Session;

class Network {
public:
    explicit Network(Session& session);

    /// Sends a packet. During a reconnect, all packets except those of the login wait until the player is
    /// logged in again.
    void NetWorkEvent(NetPacket packet);
    /// Closes both connections. Each is opened again for the next packet that needs it.
    void ResetNetWork();

    /// Called when a connection breaks. Logs the player in again after 1 s; if that fails, after longer and
    /// longer pauses. After every five failures in a row, the player is asked whether to keep waiting. If the
    /// lord is not in the city yet, the login scene opens instead of this question.
    void OnNetError();
    /// Logs the player out and starts over with the check for updates. If `forcedOut` is set, opens a new
    /// login scene instead, which tells him that another device has logged in.
    void OnNetConnect(bool forcedOut);
    /// Logs the player out and opens a new login scene, after an error that the game cannot recover from.
    void returnToLogin();
    /// Whether the last login ended with returnToLogin().
    bool returnedToLogin() const { return hasReturnedToLogin; }

    /// Logs the player out: closes the connections and drops all requests. Opens no scene.
    void leave();

    bool reconnecting() const { return isReconnecting; }
    /// Published when the player is logged in to the same server again. Requests that only read are repeated
    /// automatically (message.h); listeners have to request pushed data again, such as that of the war.
    engine::Signal<> reconnected;

    /// Sets what to repeat if the connection breaks before the player is logged in, such as the check for
    /// updates. Pass {} when that step is done.
    void repeatAfterBreak(std::function<void()> step) { stepToRepeat = std::move(step); }

private:
    void NetWorkEvent_Opt(const NetPacket& packet);
    void reconnect();
    /// Checks every second whether the server still answers.
    void watch();
    /// Sends the packets in the queue.
    void NetWorkReLink_Packet();

    Session& session;
    int gateway = 0, mapServer = 0; ///< handles of the connections; 0: not connected
    bool isReconnecting = false, hasReturnedToLogin = false;
    std::deque<NetPacket> queue;
    int breaks = 0;            ///< broken connections in a row; reset when the waiting overlay is hidden
    int secondsUnanswered = 0; ///< seconds without an answer to a waiting request
    engine::Timer pause, watching;
    Life question; ///< lifetime of the question whether to keep waiting
    std::shared_ptr<void> overlay;
    std::function<void()> stepToRepeat;
};
