// The connections to the servers. game/Session/network.h decides which message goes to which server; a
// `Transport` only connects, sends and receives. sockets.cpp implements it with real sockets.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "game/Network/frame.h"

class Transport {
public:
    virtual ~Transport() = default;

    // Opens a connection to the gateway (GS) or to a map server (MS), and returns its handle at once, which
    // is never 0. `OnNetError` reports a failure later.
    int CnnGS(const std::string& host, int port) { return connect(host, port); }
    int CnnMS(const std::string& host, int port) { return connect(host, port); }
    virtual void SendPack(int socket, const Frame& frame) = 0;
    /// Handles pending network events. All callbacks run inside this call. Returns whether there were any
    /// events.
    virtual bool UpNetWork() = 0;
    /// Closes all connections. No callback follows, not even `OnNetError`. May be called from within a
    /// callback.
    virtual void DestroyNetWork() = 0;
    /// Whether everything that was sent has arrived at the other end.
    virtual bool allDelivered() const { return true; }

    std::function<void(const Frame&)> OnNetRecv;
    std::function<void()> OnNetError;

protected:
    virtual int connect(const std::string& host, int port) = 0;
};

/// Which servers are trusted, and which connections are encrypted.
struct Trust {
    std::string authorities;   ///< a file of certificates to trust in addition to the system's
    bool encryptLocal = false; ///< encrypt connections to this machine too
};

/// TCP with TLS and verified certificates. Connections to this machine are not encrypted by default.
std::unique_ptr<Transport> openSockets(Trust trust = {});
