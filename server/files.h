// Serves files over HTTP, and adds signed updates to them. Include this only in .cpp files.
#pragma once

#include <asio.hpp>
#include <map>
#include <string>

class FileService {
public:
    /// Serves `files` (content by URL path) on 127.0.0.1. The map must outlive the service.
    FileService(asio::io_context& context, const std::map<std::string, std::string>& files);
    std::string address() const;

private:
    void accept();

    asio::ip::tcp::acceptor acceptor;
    const std::map<std::string, std::string>& files;
};

/// A newly generated key pair for signing updates.
struct Signer {
    Signer();
    std::string publicKey; ///< in hexadecimal
    /// Adds an update to `files`: its package and signed description, as clients expect them.
    void publish(const std::string& version, const std::map<std::string, std::string>& content,
                 std::map<std::string, std::string>& files) const;

private:
    std::string secretKey;
};
