// Locks the folder itself, not a file in it. If the folder cannot be created, taken() is false, and the error
// is reported later, when files are written into the folder.
#include "engine/lock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>

namespace engine {

FolderLock::FolderLock(const std::filesystem::path& folder) {
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    lockedElsewhere = file >= 0 && flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
}

FolderLock::~FolderLock() {
    if (file >= 0) close(file);
}

} // namespace engine
