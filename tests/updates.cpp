// Just enough HTTP to serve files.
#include "tests/updates.h"

#include <fmt/format.h>
#include <sodium.h>

#include <chrono>
#include <thread>

#include "game/Session/session.h"

using asio::ip::tcp;

static const unsigned char* raw(const std::string& text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

UpdateSite::UpdateSite()
    : acceptor(context, tcp::endpoint(asio::ip::address_v4::loopback(), 0)),
      secretKey(crypto_sign_SECRETKEYBYTES, '\0') {
    unsigned char key[crypto_sign_PUBLICKEYBYTES];
    crypto_sign_keypair(key, reinterpret_cast<unsigned char*>(secretKey.data()));
    publicKey = hexOf(key, sizeof key);
    accept();
}

std::string UpdateSite::address() const {
    return fmt::format("http://127.0.0.1:{}", acceptor.local_endpoint().port());
}

void UpdateSite::connect(Server& server, Session& session) const {
    server.updates = session.data.g_szFtpUrl = address();
    session.data.updateKeys = {publicKey};
}

void UpdateSite::download(Server& server, Transport& transport, Session& session) {
    do {
        context.poll();
        settle(server, transport);
        session.scheduler.advance(0);
        std::this_thread::sleep_for(std::chrono::microseconds(300));
    } while (!session.updates.quiet());
    settle(server, transport);
}

void UpdateSite::accept() {
    acceptor.async_accept([this](std::error_code error, tcp::socket accepted) {
        if (error) return;
        auto socket = std::make_shared<tcp::socket>(std::move(accepted));
        auto text = std::make_shared<std::string>();
        asio::async_read_until(
            *socket, asio::dynamic_buffer(*text, 8192), "\r\n\r\n",
            [=, this](std::error_code error, std::size_t) {
                if (error || !text->starts_with("GET ")) return;
                auto found = files.find(text->substr(4, text->find(' ', 4) - 4));
                std::string body = found == files.end() ? "" : found->second;
                *text = fmt::format("HTTP/1.0 {}\r\nContent-Length: {}\r\nConnection: close\r\n\r\n",
                                    found == files.end() ? "404 Not Found" : "200 OK", body.size()) +
                        body;
                asio::async_write(
                    *socket, asio::buffer(*text), [socket, text](std::error_code, std::size_t) {});
            });
        accept();
    });
}

void UpdateSite::offer(const std::string& version, const std::map<std::string, std::string>& content) {
    std::string package;
    for (const auto& [path, bytes] : content) package += fmt::format("{} {}\n", bytes.size(), path) + bytes;
    unsigned char hash[crypto_generichash_BYTES], signature[crypto_sign_BYTES];
    crypto_generichash(hash, sizeof hash, raw(package), package.size(), nullptr, 0);
    std::string description = fmt::format("version {}\npackage content.pack\nsize {}\nhash {}\n", version,
                                          package.size(), hexOf(hash, sizeof hash));
    crypto_sign_detached(signature, nullptr, raw(description), description.size(), raw(secretKey));
    files["/pub/" + version + "/ver.ini"] =
        description + "signature " + hexOf(signature, sizeof signature) + "\n";
    files["/rootver.ini"] += fmt::format("{}/{}|", version, package.size() / 1024 + 1);
    files["/pub/" + version + "/content.pack"] = std::move(package);
}
