// Runs many games in parallel, each in its own process, so that a crash does not stop the others.
#pragma once

#include <functional>
#include <string>
#include <vector>

struct Job {
    std::string name;
    std::function<bool()> run; ///< returns whether the job succeeded
};

/// Prints the names of the jobs that fail, crash or hang, and returns the number of these jobs.
int runInParallel(const std::vector<Job>& jobs);
