// Half of the cores: each game draws on several threads.
#include "tools/picture/apart.h"

#include <fmt/core.h>
#include <sys/time.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstring>
#include <map>
#include <thread>

static constexpr int mostWork = 300, mostWait = 1200; ///< seconds after which one counts as hung

/// Ends this process if it hangs. On a busy machine it may have to wait long for its turn, so that first of
/// all its own work counts.
static void endInTime() {
    itimerval work{{}, {mostWork, 0}};
    setitimer(ITIMER_PROF, &work, nullptr);
    alarm(mostWait);
}

/// Waits for one of them to end, and tells whether it did so well.
static bool endsWell(std::map<pid_t, std::string>& running) {
    int status = 0;
    auto ended = running.extract(wait(&status));
    if (status == 0) return true;
    int signal = WIFSIGNALED(status) ? WTERMSIG(status) : 0;
    bool hangs = signal == SIGPROF || signal == SIGALRM;
    fmt::print("{}: {}\n", ended.mapped(), hangs ? "hangs" : signal ? strsignal(signal) : "failed");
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
        if (child == 0) endInTime(), std::exit(errand.run() ? 0 : 1);
        if (child < 0)
            std::perror(errand.name.c_str()), ++bad;
        else
            running[child] = errand.name;
    }
    while (!running.empty()) bad += !endsWell(running);
    return bad;
}
