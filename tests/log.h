// Collects the lines that are logged during a test. If there are several Logs, only the newest gets them.
#pragma once

#include <string>
#include <vector>

class Log {
public:
    Log();
    ~Log();
    Log(const Log&) = delete;

    std::string text() const;
    std::vector<std::string> lines;

private:
    Log* before;
};

/// Fails the test at its end if a line was logged that the test neither expected nor allowed.
class Faults {
public:
    ~Faults();

    /// Expects a line with these words: the test fails if none is logged.
    void expect(std::string words) { expected.push_back(std::move(words)); }
    /// Lines with these words are ignored.
    void allow(std::string words) { allowed.push_back(std::move(words)); }

private:
    Log log;
    std::vector<std::string> expected, allowed;
};
