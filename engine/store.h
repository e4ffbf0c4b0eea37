// Values that the client or the built-in server saves on the device, by key. A missing key reads as false, 0
// or "". The player's password does not belong here: see secret.h.
#pragma once

#include <atomic>
#include <cstdint>
#include <filesystem>
#include <future>
#include <memory>
#include <string>
#include <string_view>

#include "engine/json.h"

namespace engine {

class Store {
public:
    /// Reads the file, or renames it if it cannot be read. Without a path, the values last only as long as
    /// this object.
    explicit Store(std::filesystem::path file = {});
    ~Store() { flush(); }
    Store(const Store&) = delete;

    bool flag(std::string_view key) const { return at(key).flag(); }
    std::int64_t integer(std::string_view key) const { return at(key).integer().value_or(0); }
    std::string text(std::string_view key) const { return at(key).string(); }
    /// A value of any type.
    const Json& at(std::string_view key) const;
    void set(std::string_view key, Json value);

    /// Begins to save changes to the file, which only its owner can read. A thread writes it, because a busy
    /// disk can take longer than a frame. After a crash or a power cut, the file has either its old or its
    /// new content, never a part of it.
    void save();
    /// Saves changes and waits until they are on the disk. Returns false if writing fails.
    bool flush();
    /// Whether there are changes to save: new ones, or those of a save that has failed.
    bool hasChanges();
    /// Renames the file and empties the store. Call this if the values in the file make no sense.
    void setAside();

private:
    std::filesystem::path file;
    Json::Fields values;
    bool changed = false;
    std::future<bool> writing; ///< the latest save(): whether it worked
    /// How many saves have begun. The threads that write them use it too.
    std::shared_ptr<std::atomic<int>> saves = std::make_shared<std::atomic<int>>(0);
    /// Whether the file is unreadable and could not be renamed. In this case, it is never overwritten.
    bool mustKeepFile = false;
};

/// Waits until the saves that have begun are on the disk. Call this before ending the program without
/// destroying its stores.
void finishSaves();

} // namespace engine
