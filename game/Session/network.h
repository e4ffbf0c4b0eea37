// The connections to the gateway and to the chosen map server. They are opened when first needed. When one
// breaks, requests wait here until the player is logged in again, and then go out in their order. A server
// that leaves a request or a heartbeat unanswered counts as a broken connection.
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

    /// Sends a packet: at once, or after the reconnect that is under way.
    void NetWorkEvent(NetPacket packet);
    /// Drops both connections; the next packet opens them anew.
    void ResetNetWork();

    /// A connection has broken. A second later the player is logged in again; another break begins that anew,
    /// after a longer pause each time. Before his lord stands in the city he is soon led back to the login;
    /// afterwards he is asked whether he wants to wait.
    void OnNetError();
    /// Starts over, because the login no longer holds. `forcedOut`: another device has taken it, and the
    /// player is told on a new login scene. Otherwise it all begins with the search for updates.
    void OnNetConnect(bool forcedOut);
    /// Back to a new login scene: what the player was doing cannot go on.
    void giveUp();
    /// Whether that was how the last login ended.
    bool gaveUp() const { return givenUp; }

    /// Drops the login and everything that hangs on it: the player goes back by himself.
    void leave();

    bool reconnecting() const { return relinking; }
    /// The player is back on the same server. What only reads is asked again by itself (message.h); this is
    /// for what the server told unasked, such as the war, and has to begin anew.
    engine::Signal<> relinked;

    /// Before there is a login to get back: what a break interrupts and what is then done again. Nothing when
    /// done.
    void attempt(std::function<void()> step) { interrupted = std::move(step); }

private:
    void NetWorkEvent_Opt(const NetPacket& packet);
    void relink();
    /// Looks every second whether the server still answers.
    void watch();
    /// Sends what has waited.
    void NetWorkReLink_Packet();

    Session& session;
    int gateway = 0, mapServer = 0; ///< 0: not connected
    bool relinking = false, givenUp = false;
    std::deque<NetPacket> queue;
    int breaks = 0;  ///< since everything that was asked had its answer
    int silence = 0; ///< seconds
    engine::Timer pause, watching;
    Life question; ///< whether to go on waiting
    std::shared_ptr<void> overlay;
    std::function<void()> interrupted;
};
