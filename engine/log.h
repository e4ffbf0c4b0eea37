// The log for developers: lines on standard error, each with the seconds since the start. Never log the body
// of a request: it contains the login token.
#pragma once

#include <fmt/format.h>

#include <functional>
#include <string>
#include <string_view>

namespace engine {

/// Writes one line.
void logLine(std::string_view line);

/// Writes one line from a format and its arguments: log("no picture {}", name).
template <class... Args>
void log(fmt::format_string<Args...> format, Args&&... args) {
    logLine(fmt::format(format, std::forward<Args>(args)...));
}

/// Discards everything written to standard error while this exists, for libraries that print messages there.
class Hush {
public:
    Hush();
    ~Hush();
    Hush(const Hush&) = delete;

private:
    int before;
};

/// Sends log lines to a function instead of standard error, for tests. An empty function restores standard
/// error.
void setLogSink(std::function<void(std::string_view)> sink);

} // namespace engine
