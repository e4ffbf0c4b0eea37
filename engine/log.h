// One place for what the game says to its developers: lines on standard error, each with the time since
// the start. Never hand it a request's body: those carry the login token.
#pragma once

#include <fmt/core.h>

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

/// While this lives, nobody hears what libraries write on standard error by themselves.
class Hush {
public:
    Hush();
    ~Hush();
    Hush(const Hush&) = delete;

private:
    int before;
};

/// Sends the lines elsewhere (tests read them); an empty function brings standard error back.
void setLogSink(std::function<void(std::string_view)> sink);

} // namespace engine
