// Runs one process per core.
#include "tools/picture/parallel.h"

#include <fmt/format.h>
#include <sys/time.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstring>
#include <map>
#include <thread>

/// Limits in seconds. A game that exceeds one of them, in CPU time or in real time, counts as hanging.
static constexpr int maxCpuSeconds = 300, maxRealSeconds = 1200;

/// Sets timers that end this process if it hangs. Real time has the higher limit, because on a busy machine a
/// process may wait long for its turn.
static void limitTime() {
    itimerval work{{}, {maxCpuSeconds, 0}};
    setitimer(ITIMER_PROF, &work, nullptr);
    alarm(maxRealSeconds);
}

/// Waits until one of the processes ends. Returns whether that process succeeded; if not, prints its name.
static bool waitForNext(std::map<pid_t, std::string>& running) {
    int status = 0;
    auto ended = running.extract(wait(&status));
    if (status == 0) return true;
    int signal = WIFSIGNALED(status) ? WTERMSIG(status) : 0;
    bool hangs = signal == SIGPROF || signal == SIGALRM;
    fmt::print("{}: {}\n", ended.mapped(), hangs ? "hangs" : signal ? strsignal(signal) : "failed");
    return false;
}

int runInParallel(const std::vector<Job>& jobs) {
    std::map<pid_t, std::string> running;
    int bad = 0;
    for (const Job& job : jobs) {
        if (running.size() >= std::max(1u, std::thread::hardware_concurrency())) bad += !waitForNext(running);
        std::fflush(stdout); // otherwise the child process would print the same text again
        pid_t child = fork();
        if (child == 0) limitTime(), std::exit(job.run() ? 0 : 1);
        if (child < 0)
            std::perror(job.name.c_str()), ++bad;
        else
            running[child] = job.name;
    }
    while (!running.empty()) bad += !waitForNext(running);
    return bad;
}
