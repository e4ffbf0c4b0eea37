// Keeps the player's password in the desktop's keyring. Without a working keyring, it is kept only until the
// program ends.
#pragma once

#include <memory>
#include <string>

namespace engine {

class Secret {
public:
    /// `name` is the password's name in the keyring. If it is "", the password is never stored there.
    explicit Secret(std::string name = {});
    ~Secret();
    Secret(const Secret&) = delete;

    /// Returns the password. It is "" if none was ever set, or if the keyring does not reply within 3
    /// seconds.
    std::string get();
    void set(std::string secret);

private:
    class Request;
    const std::string name;
    std::string known;
    std::unique_ptr<Request> looking, storing;
};

} // namespace engine
