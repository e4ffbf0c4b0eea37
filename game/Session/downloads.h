// Files from a server, read while the game goes on.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/scheduler.h"

class Downloads {
public:
    explicit Downloads(engine::Scheduler& scheduler);
    ~Downloads();
    Downloads(const Downloads&) = delete;

    /// Takes what arrives, piece by piece; false ends the download.
    using Sink = std::function<bool(std::string_view piece)>;
    /// Reads a file. `done` hears whether it came whole; `seconds` is the time that it may take, 0 any.
    void fetch(const std::string& url, Sink sink, std::function<void(bool whole)> done, double seconds = 0);
    /// Reads a short text, "" when it does not come within ten seconds.
    void fetchText(const std::string& url, std::function<void(std::string)> done);
    /// Ends them all; nobody is told.
    void stop();
    /// Whether nothing is on its way.
    bool quiet() const { return transfers.empty(); }

private:
    struct Transfer;
    void work();

    engine::Scheduler& scheduler;
    void* multi;
    std::map<void*, std::unique_ptr<Transfer>> transfers;
    engine::Timer timer; ///< runs while there is something to do
};
