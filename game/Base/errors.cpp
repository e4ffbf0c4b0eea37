// After a crash only the simplest calls are safe. So the report is prepared at startup, and written straight
// to its file.
#include "game/Base/errors.h"

#include <execinfo.h>
#include <fcntl.h>
#include <sys/prctl.h>
#include <unistd.h>

#include <csignal>
#include <cstring>
#include <exception>

static char file[4096] = "Log/traceback_Msg.txt";

static void write(int to, const char* text) {
    [[maybe_unused]] auto done = ::write(to, text, std::strlen(text));
}

static void writeEntry(int to, const char* message) {
    static constexpr char dashes[] = "----------------------------------------\n";
    write(to, dashes);
    write(to, "error: ");
    write(to, message);
    write(to, "\n");
    void* calls[64];
    backtrace_symbols_fd(calls, backtrace(calls, 64), to);
    write(to, "\n");
    write(to, dashes);
}

void OnScriptError(const char* message) {
    if (int log = open(file, O_WRONLY | O_CREAT | O_APPEND, 0600); log >= 0) writeEntry(log, message);
    writeEntry(STDERR_FILENO, message);
    _exit(1);
}

void watchForErrors(const std::filesystem::path& folder) {
    std::error_code error;
    std::filesystem::create_directories(folder / "Log", error);
    std::string path = (folder / "Log" / "traceback_Msg.txt").string();
    if (path.size() < sizeof file) std::strcpy(file, path.c_str());

    std::signal(SIGPIPE, SIG_IGN); // a write to a closed pipe, such as the log's, must not end the game
    prctl(PR_SET_DUMPABLE, 0);
    void* first;
    backtrace(&first, 1); // the first call loads a library, which would not be safe after a crash
    std::set_terminate([] {
        try {
            if (auto thrown = std::current_exception()) std::rethrow_exception(thrown);
        } catch (const std::exception& thrown) {
            OnScriptError(thrown.what());
        } catch (...) {
        }
        OnScriptError("unknown error");
    });
    // After a stack overflow the handler needs a stack of its own.
    static char room[65536];
    stack_t spare{};
    spare.ss_sp = room;
    spare.ss_size = sizeof room;
    sigaltstack(&spare, nullptr);
    struct sigaction action {};
    action.sa_handler = [](int signal) { OnScriptError(sigabbrev_np(signal)); };
    action.sa_flags = SA_ONSTACK;
    for (int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) sigaction(signal, &action, nullptr);
}
