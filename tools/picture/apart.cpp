// Half of the cores: each game draws on several threads.
#include "tools/picture/apart.h"

#include <fmt/core.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstring>
#include <map>
#include <thread>

static constexpr unsigned patience = 120; ///< seconds after which one counts as hung

/// Waits for one of them to end, and tells whether it did so well.
static bool endsWell(std::map<pid_t, std::string>& running) {
    int status = 0;
    auto ended = running.extract(wait(&status));
    if (status == 0) return true;
    fmt::print("{}: {}\n", ended.mapped(),
               !WIFSIGNALED(status)          ? "a fault was found"
               : WTERMSIG(status) == SIGALRM ? "hangs"
                                             : strsignal(WTERMSIG(status)));
    return false;
}

int runApart(const std::vector<Errand>& errands) {
    std::map<pid_t, std::string> running;
    int bad = 0;
    for (const Errand& errand : errands) {
        if (running.size() >= std::max(1u, std::thread::hardware_concurrency() / 2))
            bad += !endsWell(running);
        std::fflush(stdout); // or the child would say it again
        pid_t child = fork();
        if (child == 0) alarm(patience), std::exit(errand.run() ? 0 : 1);
        if (child < 0)
            std::perror(errand.name.c_str()), ++bad;
        else
            running[child] = errand.name;
    }
    while (!running.empty()) bad += !endsWell(running);
    return bad;
}
