// Locks the folder itself, not a file in it. If the folder cannot be created, taken() is false, and the error
// is reported later, when files are written into the folder.
#include "engine/lock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <thread>

namespace engine {

FolderLock::FolderLock(const std::filesystem::path& folder, std::chrono::seconds patience) {
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    auto locked = [&] { return file >= 0 && flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; };
    auto end = std::chrono::steady_clock::now() + patience;
    while ((lockedElsewhere = locked()) && std::chrono::steady_clock::now() < end)
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
}

FolderLock::~FolderLock() {
    if (file >= 0) close(file);
}

} // namespace engine
