// Locks a folder, so that two running programs never overwrite each other's files. The system releases the
// lock even if the program crashes.
#pragma once

#include <chrono>
#include <filesystem>

namespace engine {

class FolderLock {
public:
    /// If another program has locked the folder, waits up to `patience` for it to end.
    explicit FolderLock(const std::filesystem::path& folder, std::chrono::seconds patience = {});
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;

    /// Whether another program has locked the folder.
    bool taken() const { return lockedElsewhere; }

private:
    int file;
    bool lockedElsewhere;
};

} // namespace engine
