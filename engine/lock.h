// Holds a folder for one running program, so that two never write over each other's files. The system lets
// go of it however the program ends.
#pragma once

#include <filesystem>

namespace engine {

class FolderLock {
public:
    explicit FolderLock(const std::filesystem::path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;

    /// Whether somebody else was there first.
    bool taken() const { return others; }

private:
    int file;
    bool others;
};

} // namespace engine
