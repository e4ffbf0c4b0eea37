// The way out to the servers. `network` decides what goes where; this only connects, sends and hands over
// what comes. The real sockets stand in sockets.cpp; another backend is another small class.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "game/Network/frame.h"

class Transport {
public:
    virtual ~Transport() = default;

    /// Opens a connection and answers its handle at once; never 0. That it failed is told later.
    int CnnGS(const std::string& host, int port) { return connect(host, port); }
    int CnnMS(const std::string& host, int port) { return connect(host, port); }
    virtual void SendPack(int socket, const Frame& frame) = 0;
    /// Lets everything happen that is due. Only from here anybody is called back. Tells whether there was
    /// anything.
    virtual bool UpNetWork() = 0;
    /// Closes all connections. Nothing more comes from them, not even the news of their end; this may be
    /// called from within a callback.
    virtual void DestroyNetWork() = 0;
    /// Whether everything that was sent has arrived at the other end.
    virtual bool quiet() const { return true; }

    std::function<void(const Frame&)> OnNetRecv;
    std::function<void()> OnNetError;

protected:
    virtual int connect(const std::string& host, int port) = 0;
};

/// How far servers are trusted.
struct Trust {
    std::string authorities;    ///< a file of certificates that are trusted besides the system's
    bool encryptAtHome = false; ///< encrypt connections to this machine too
};

/// TCP with TLS and verified certificates. Only to this very machine it speaks in the clear.
std::unique_ptr<Transport> openSockets(Trust trust = {});
