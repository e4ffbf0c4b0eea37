// The log has only one sink, so each Log remembers the sink that it replaced.
#include "tests/log.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <mutex>
#include <set>
#include <utility>

#include "engine/log.h"

namespace {

Log* listener = nullptr;

void record(std::string_view line) {
    static std::mutex turn; // background threads log too
    std::lock_guard lock(turn);
    listener->lines.emplace_back(line);
}

} // namespace

Log::Log() : before(std::exchange(listener, this)) { engine::setLogSink(record); }

Log::~Log() {
    if (!before) engine::setLogSink({});
    listener = before;
}

std::string Log::text() const {
    std::string all;
    for (auto& line : lines) all += line + "\n";
    return all;
}

Faults::~Faults() {
    for (const std::string& line : std::set(log.lines.begin(), log.lines.end())) {
        auto names = [&](const std::string& words) { return line.find(words) != line.npos; };
        if (std::ranges::none_of(expected, names) && std::ranges::none_of(allowed, names))
            ADD_FAILURE() << "a fault in the log: " << line;
    }
    for (const std::string& words : expected)
        if (log.text().find(words) == std::string::npos) ADD_FAILURE() << "not in the log: " << words;
}
