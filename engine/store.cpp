// A JSON file, always rewritten as a whole.
#include "engine/store.h"

#include <fcntl.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <chrono>
#include <cstring>
#include <memory>
#include <system_error>

#include "engine/files.h"
#include "engine/log.h"

namespace engine {

namespace fs = std::filesystem;

/// Writes a file and waits until its bytes are on the disk. Returns false if that fails.
static bool writeThrough(const fs::path& file, std::string_view bytes) {
    unlink(file.c_str()); // a crash may have left an unfinished file, and O_EXCL needs a new one
    int out = open(file.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
    if (out < 0) return false;
    for (ssize_t done; !bytes.empty() && (done = write(out, bytes.data(), bytes.size())) > 0;)
        bytes.remove_prefix(done);
    bool whole = bytes.empty() && fsync(out) == 0;
    return close(out) == 0 && whole;
}

static bool replaceFile(const fs::path& file, std::string_view bytes) {
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    fs::path fresh = file.string() + ".new";
    if (!writeThrough(fresh, bytes) || rename(fresh.c_str(), file.c_str()) != 0) {
        log("cannot write {}: {}", file.string(), std::strerror(errno));
        unlink(fresh.c_str()); // it may have taken the last bytes of a full disk, which other files need
        return false;
    }
    // The new name is on the disk only after the folder is flushed, which some file systems cannot do.
    flushToDisk(file.parent_path());
    return true;
}

static std::atomic<int> unfinishedSaves = 0;

/// Makes finishSaves() wait while the returned pointer exists.
static std::shared_ptr<void> unfinishedSave() {
    ++unfinishedSaves;
    return {nullptr, [](std::nullptr_t) {
                --unfinishedSaves;
                unfinishedSaves.notify_all();
            }};
}

void finishSaves() {
    while (int count = unfinishedSaves) unfinishedSaves.wait(count);
}

Store::Store(fs::path path) : file(std::move(path)) {
    std::error_code error;
    if (file.empty() || fs::status(file, error).type() == fs::file_type::not_found) return;
    auto json = Json::parse(bytesOf(file).value_or(""));
    if (json) values = json->fields();
    if (values.empty() && json != Json(Json::Fields())) setAside();
}

void Store::setAside() {
    values.clear();
    std::error_code error;
    fs::path aside;
    for (int number = 1; aside.empty() || fs::exists(aside, error); ++number)
        aside = fmt::format("{}.unread-{}", file.string(), number);
    fs::rename(file, aside, error);
    mustKeepFile = bool(error);
    if (mustKeepFile)
        log("cannot read {}, nor rename it ({}): nothing will be saved", file.string(), error.message());
    else
        log("cannot read {}: kept as {}", file.string(), aside.string());
}

const Json& Store::at(std::string_view key) const {
    static const Json nothing;
    for (const auto& [name, value] : values)
        if (name == key) return value;
    return nothing;
}

void Store::set(std::string_view key, Json value) {
    if (at(key) == value) return;
    changed = true;
    for (auto& [name, old] : values)
        if (name == key) return void(old = std::move(value));
    values.emplace_back(key, std::move(value));
}

bool Store::hasChanges() {
    if (writing.valid() && writing.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
        changed |= !writing.get();
    return changed && !file.empty();
}

void Store::save() {
    if (!hasChanges() || mustKeepFile) return;
    // The thread uses only copies and the number of saves. It waits for the previous save, which is older. If
    // a newer one has begun by then, it writes nothing, so that a slow disk soon gets the newest values.
    auto write = [saves = saves, number = ++*saves](
                     std::future<bool> previous, std::shared_ptr<void>, fs::path file, std::string bytes) {
        if (previous.valid()) previous.wait();
        return *saves != number || replaceFile(file, bytes);
    };
    try {
        writing = std::async(
            std::launch::async, write, std::move(writing), unfinishedSave(), file, Json(values).serialized());
        changed = false;
    } catch (const std::system_error&) { // no thread can be started
        flush();
    }
}

bool Store::flush() {
    if (writing.valid()) writing.wait();
    if (!hasChanges()) return true;
    changed = mustKeepFile || !replaceFile(file, Json(values).serialized());
    return !changed;
}

} // namespace engine
