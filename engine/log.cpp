// Writes log lines. Each begins with the seconds since the program's start.
#include "engine/log.h"

#include <fcntl.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>

namespace engine {

static std::function<void(std::string_view)> sink;
static const auto start = std::chrono::steady_clock::now();

void logLine(std::string_view line) {
    if (sink) return sink(line);
    std::chrono::duration<double> since = std::chrono::steady_clock::now() - start;
    std::string whole = fmt::format("{:8.3f}  {}\n", since.count(), line);
    std::fputs(whole.c_str(), stderr); // errors are ignored: the disk may be full or the terminal closed
}

void setLogSink(std::function<void(std::string_view)> function) { sink = std::move(function); }

Hush::Hush() : before(dup(STDERR_FILENO)) {
    if (int nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC); nowhere >= 0) {
        dup2(nowhere, STDERR_FILENO);
        close(nowhere);
    }
}

Hush::~Hush() {
    if (before < 0) return;
    dup2(before, STDERR_FILENO);
    close(before);
}

} // namespace engine
