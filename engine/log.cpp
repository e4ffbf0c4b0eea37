// Log lines with the seconds since the start in front.
#include "engine/log.h"

#include <chrono>
#include <cstdio>

namespace engine {

static std::function<void(std::string_view)> sink;
static const auto start = std::chrono::steady_clock::now();

void logLine(std::string_view line) {
    if (sink) return sink(line);
    std::chrono::duration<double> since = std::chrono::steady_clock::now() - start;
    fmt::print(stderr, "{:8.3f}  {}\n", since.count(), line);
}

void setLogSink(std::function<void(std::string_view)> function) { sink = std::move(function); }

} // namespace engine
