// The few values that the game keeps on the device: flags, whole numbers and texts under a name. What was
// never stored reads false, 0 and "". Secrets do not belong here: see secret.h.
#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

#include "engine/json.h"

namespace engine {

class Store {
public:
    /// Reads the file; one that does not read is set aside. Without a path the values last as long as this
    /// object.
    explicit Store(std::filesystem::path file = {});
    ~Store() { flush(); }
    Store(const Store&) = delete;

    bool flag(std::string_view key) const { return at(key).flag(); }
    std::int64_t whole(std::string_view key) const { return at(key).whole().value_or(0); }
    std::string text(std::string_view key) const { return at(key).string(); }
    /// A value of any kind.
    const Json& at(std::string_view key) const;
    void set(std::string_view key, Json value);

    /// Writes what has changed, for the owner's eyes only; a crash or a power cut leaves the old file or the
    /// new one, never half of it. False when it cannot be written.
    bool flush();
    /// For a file that makes no sense to its reader: it is kept under another name, and the store begins
    /// empty.
    void setAside();

private:
    std::filesystem::path file;
    Json::Fields values;
    bool changed = false;
    bool inTheWay = false; ///< the file could not be set aside, and must not be written over
};

} // namespace engine
