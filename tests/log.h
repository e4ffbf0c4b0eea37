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

/// Every logged line is an error: the test fails at its end for each one that it did not expect or allow.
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
