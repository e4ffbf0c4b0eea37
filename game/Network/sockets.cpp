// Non-blocking sockets. Connecting fails after 10 s. An open connection fails when the server has not
// acknowledged sent data, such as a heartbeat, for 30 s.
#include <netinet/tcp.h>

#include <algorithm>
#include <asio/ssl.hpp>
#include <map>
#include <vector>

#include "engine/log.h"
#include "game/Network/connection.h"
#include "game/Network/transport.h"

namespace {

using asio::ip::tcp;

bool isThisMachine(const std::string& host) {
    std::error_code error;
    auto address = asio::ip::make_address(host, error);
    return host == "localhost" || (!error && address.is_loopback());
}

class Sockets : public Transport {
public:
    explicit Sockets(Trust trust) : trust(std::move(trust)) {
        tls.set_options(asio::ssl::context::default_workarounds | asio::ssl::context::no_sslv2 |
                        asio::ssl::context::no_sslv3 | asio::ssl::context::no_tlsv1 |
                        asio::ssl::context::no_tlsv1_1);
        tls.set_verify_mode(asio::ssl::verify_peer);
        std::error_code error;
        tls.set_default_verify_paths(error);
        if (error) engine::log("cannot read the system's certificates: {}", error.message());
        const std::string& own = this->trust.authorities;
        if (own.empty()) return;
        tls.load_verify_file(own, error);
        if (error) engine::log("cannot read the certificates in {}: {}", own, error.message());
    }
    ~Sockets() override { DestroyNetWork(); }

    void SendPack(int socket, const Frame& frame) override {
        if (auto found = connections.find(socket); found != connections.end()) found->second->send(frame);
    }
    bool UpNetWork() override {
        context.restart();
        // A server that sends without pause must not freeze the game. After 50 ms, the remaining events are
        // left to the next call.
        auto deadline = std::chrono::steady_clock::now() + std::chrono::milliseconds(50);
        bool busy = false;
        while (context.poll_one() > 0) {
            busy = true;
            if (std::chrono::steady_clock::now() > deadline) break;
        }
        return busy;
    }
    void DestroyNetWork() override {
        for (auto& [handle, connection] : std::exchange(connections, {})) connection->close();
    }
    bool allDelivered() const override {
        for (auto& [handle, connection] : connections)
            if (!connection->allDelivered()) return false;
        return true;
    }

protected:
    int connect(const std::string& host, int port) override {
        if (isThisMachine(host) && !trust.encryptLocal) {
            auto connection = std::make_shared<ConnectionOver<tcp::socket>>(tcp::socket(context));
            return open(connection, host, port, [connection] { connection->start(); });
        }
        auto connection = std::make_shared<ConnectionOver<asio::ssl::stream<tcp::socket>>>(
            asio::ssl::stream<tcp::socket>(context, tls));
        connection->stream.set_verify_callback([names = asio::ssl::host_name_verification(host)](
                                                   bool sound, asio::ssl::verify_context& context) {
            if (!sound || names(sound, context)) return sound;
            X509_STORE_CTX_set_error(context.native_handle(), X509_V_ERR_HOSTNAME_MISMATCH);
            return false;
        });
        std::error_code notAnAddress;
        asio::ip::make_address(host, notAnAddress);
        if (notAnAddress) SSL_set_tlsext_host_name(connection->stream.native_handle(), host.c_str());
        return open(connection, host, port, [connection, host] {
            connection->stream.async_handshake(
                asio::ssl::stream_base::client, [connection, host](std::error_code error) {
                    if (connection->isClosed()) return;
                    if (!error) return connection->start();
                    if (long fault = SSL_get_verify_result(connection->stream.native_handle());
                        fault != X509_V_OK)
                        engine::log(
                            "rejected the certificate of {}: {}", host, X509_verify_cert_error_string(fault));
                    else
                        engine::log("TLS handshake with {} failed: {}", host, error.message());
                    connection->fail();
                });
        });
    }

private:
    template <class Stream>
    int open(std::shared_ptr<ConnectionOver<Stream>> connection, const std::string& host, int port,
             std::function<void()> connected) {
        int handle = ++last;
        connections[handle] = connection;
        connection->received = [this](Frame frame) { OnNetRecv(frame); };
        connection->failed = [this, handle, host, &connection = *connection] {
            // A server that expects TLS closes the connection at the first message, without a reply.
            if (std::same_as<Stream, tcp::socket> && connection.hasStarted() && !connection.receivedFrame())
                engine::log(
                    "{} disconnected: does it expect TLS? Connections to this machine do not use it", host);
            connections.erase(handle);
            OnNetError();
        };
        auto timeout = std::make_shared<asio::steady_timer>(context, std::chrono::seconds(10));
        timeout->async_wait([this, connection, timeout, host](std::error_code stopped) {
            if (stopped || connection->hasStarted() || connection->isClosed()) return;
            std::error_code notConnected;
            connection->stream.lowest_layer().remote_endpoint(notConnected);
            if (notConnected) {
                ++timeouts;
                return report(*connection, host, asio::error::timed_out);
            }
            engine::log("no answer to the TLS handshake from {}: does it use TLS?", host);
            connection->fail();
        });
        auto resolver = std::make_shared<tcp::resolver>(context);
        resolver->async_resolve(
            host, std::to_string(port), [=, this](std::error_code error, tcp::resolver::results_type found) {
                (void)resolver;
                if (connection->isClosed()) return;
                if (error) return report(*connection, host, error);
                // If a server has several addresses, the first may never answer, for example if this
                // machine's IPv6 is broken. After each timeout, the next connection therefore begins with
                // another one.
                std::vector<tcp::endpoint> addresses(found.begin(), found.end());
                std::ranges::rotate(addresses, addresses.begin() + timeouts % std::ssize(addresses));
                asio::async_connect(
                    connection->stream.lowest_layer(), addresses,
                    [=](std::error_code error, const tcp::endpoint&) {
                        if (connection->isClosed()) return;
                        if (error) return report(*connection, host, error);
                        using Unanswered =
                            asio::detail::socket_option::integer<IPPROTO_TCP, TCP_USER_TIMEOUT>;
                        connection->stream.lowest_layer().set_option(tcp::no_delay(true), error);
                        connection->stream.lowest_layer().set_option(Unanswered(30000), error);
                        connected();
                    });
            });
        return handle;
    }
    static void report(Connection& connection, const std::string& host, std::error_code error) {
        engine::log("cannot reach {}: {}", host, error.message());
        connection.fail();
    }

    Trust trust;
    asio::io_context context;
    asio::ssl::context tls{asio::ssl::context::tls_client};
    std::map<int, std::shared_ptr<Connection>> connections;
    int last = 0, timeouts = 0;
};

} // namespace

std::unique_ptr<Transport> openSockets(Trust trust) { return std::make_unique<Sockets>(std::move(trust)); }
