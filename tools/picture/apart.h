// Many games side by side, each in a process of its own, so that one run tells all that end badly.
#pragma once

#include <functional>
#include <string>
#include <vector>

struct Errand {
    std::string name;
    std::function<bool()> run; ///< whether it went well
};

/// Prints those that fail, crash or hang, and answers how many they were.
int runApart(const std::vector<Errand>& errands);
