// Downloads files while the game goes on.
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

    /// Called with each piece of the file as it arrives; returns false to cancel the download.
    using Sink = std::function<bool(std::string_view piece)>;
    /// Downloads a file. `whole`: whether it arrived completely. `seconds`: longest total time; 0: no limit.
    void fetch(const std::string& url, Sink sink, std::function<void(bool whole)> done, double seconds = 0);
    /// Downloads a text of less than 64 KB. `done` gets "" if that fails or takes more than ten seconds.
    void fetchText(const std::string& url, std::function<void(std::string)> done);
    /// Cancels all downloads without calling `done`.
    void stop();
    /// Whether no download is running.
    bool quiet() const { return transfers.empty(); }

private:
    struct Transfer;
    void work();

    engine::Scheduler& scheduler;
    void* multi;
    std::map<void*, std::unique_ptr<Transfer>> transfers;
    engine::Timer timer; ///< runs while there are downloads
};
