// A website with updates of the content, signed with its own key.
#pragma once

#include <asio.hpp>
#include <map>
#include <string>

#include "tests/loopback.h"

class Session;

class UpdateSite {
public:
    UpdateSite();
    std::string address() const;
    /// Makes the session look for updates here.
    void connect(Server& server, Session& session) const;
    /// Publishes an update with these files, by their path in `content/`.
    void offer(const std::string& version, const std::map<std::string, std::string>& content);
    /// Waits until a download has ended. This takes real time, but no game time.
    void download(Server& server, Transport& transport, Session& session);

    /// All files that can be downloaded, by URL path.
    std::map<std::string, std::string> files;

private:
    void accept();

    asio::io_context context;
    asio::ip::tcp::acceptor acceptor;
    std::string publicKey, secretKey;
};
