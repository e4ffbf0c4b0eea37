// The one secret that the game keeps: the player's password. It lies in the desktop's keyring; where there is
// none that answers, it is known only until the program ends.
#pragma once

#include <memory>
#include <string>

namespace engine {

class Secret {
public:
    /// A name under which the keyring knows it; without one it is never stored.
    explicit Secret(std::string name = {});
    ~Secret();
    Secret(const Secret&) = delete;

    /// "" when none was ever set, or when the keyring does not answer soon.
    std::string get();
    void set(std::string secret);

private:
    class Question;
    const std::string name;
    std::string known;
    std::unique_ptr<Question> looking, storing;
};

} // namespace engine
