// Locks a folder, so that two running programs never overwrite each other's files. The system releases the
// lock even if the program crashes.
#pragma once

#include <filesystem>

namespace engine {

class FolderLock {
public:
    /// If another program is only saving its last changes to the folder, waits for it.
    explicit FolderLock(const std::filesystem::path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;

    /// Whether another program has locked the folder.
    bool isLockedElsewhere() const { return lockedElsewhere; }
    /// From now on, other programs wait until this lock ends, however long that takes.
    void onlySaving();

private:
    /// Returns false if the lock of another program prevents this one.
    bool lock(int kind) const;

    int file;
    bool lockedElsewhere;
};

} // namespace engine
