// The server's file service: gives away files by their path, and makes signed updates of them. Only sources
// include this.
#pragma once

#include <asio.hpp>
#include <map>
#include <string>

class FileService {
public:
    /// Listens on this machine. It gives what stands in `files`.
    FileService(asio::io_context& context, const std::map<std::string, std::string>& files);
    std::string address() const;

private:
    void accept();

    asio::ip::tcp::acceptor acceptor;
    const std::map<std::string, std::string>& files;
};

/// A key of one's own to sign updates with.
struct Signer {
    Signer();
    std::string publicKey; ///< in hexadecimal
    /// A version's package and description, as a client takes them.
    void publish(const std::string& version, const std::map<std::string, std::string>& content,
                 std::map<std::string, std::string>& files) const;

private:
    std::string secretKey;
};
