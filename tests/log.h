// What the log says while a test listens. Whoever began to listen last hears it, and nobody else.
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

/// Whatever the game logs is a fault: the test fails at its end for each line that it has not announced.
class Faults {
public:
    ~Faults();

    /// A line with these words has to come.
    void expect(std::string words) { expected.push_back(std::move(words)); }
    /// Such lines may come.
    void allow(std::string words) { allowed.push_back(std::move(words)); }

private:
    Log log;
    std::vector<std::string> expected, allowed;
};
