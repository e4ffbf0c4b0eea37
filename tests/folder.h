// A temporary folder, deleted with the object. Its name is unique, so that tests can run in parallel.
#pragma once

#include <unistd.h>

#include <filesystem>
#include <string>

struct Folder {
    Folder() {
        static int count = 0;
        path = std::filesystem::temp_directory_path() /
               ("sanguo-test-" + std::to_string(getpid()) + "-" + std::to_string(++count));
        std::filesystem::create_directories(path);
    }
    ~Folder() {
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }
    Folder(const Folder&) = delete;

    std::filesystem::path path;
};
