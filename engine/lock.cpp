// Locks the folder itself, not a file in it. If the folder cannot be created, isLockedElsewhere() is false,
// and the error is reported later, when files are written into the folder.
#include "engine/lock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <thread>

namespace engine {

FolderLock::FolderLock(const std::filesystem::path& folder) {
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // A running program holds an exclusive lock; one that only saves its last changes holds a shared lock.
    while ((lockedElsewhere = !lock(LOCK_EX)) && lock(LOCK_SH)) {
        flock(file, LOCK_UN); // two programs that wait must not keep each other out
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    }
}

void FolderLock::onlySaving() { lock(LOCK_SH); }

bool FolderLock::lock(int kind) const {
    return file < 0 || flock(file, kind | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

FolderLock::~FolderLock() {
    if (file >= 0) close(file);
}

} // namespace engine
