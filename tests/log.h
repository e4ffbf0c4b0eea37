// What the log says while a test listens; standard error hears nothing of it.
#pragma once

#include <string>
#include <vector>

#include "engine/log.h"

struct Log {
    Log() {
        engine::setLogSink([this](std::string_view line) { lines.emplace_back(line); });
    }
    ~Log() { engine::setLogSink({}); }
    Log(const Log&) = delete;
    std::string text() const {
        std::string all;
        for (auto& line : lines) all += line + "\n";
        return all;
    }

    std::vector<std::string> lines;
};
