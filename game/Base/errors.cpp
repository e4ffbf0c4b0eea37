// After a crash only the simplest calls are safe. So the report is prepared at startup, and written straight
// to its file.
#include "game/Base/errors.h"

#include <execinfo.h>
#include <fcntl.h>
#include <link.h>
#include <sys/prctl.h>
#include <sys/resource.h>
#include <unistd.h>
#include <unwind.h>

#include <charconv>
#include <csignal>
#include <cstdint>
#include <cstdlib>
#include <cstring>
#include <exception>

#include "engine/store.h"

static char file[4096] = "Log/traceback_Msg.txt";
static constexpr char dashes[] = "----------------------------------------\n";
static constexpr int maxCalls = 64;

static void write(int to, const char* text) {
    [[maybe_unused]] auto done = ::write(to, text, std::strlen(text));
}

struct Calls {
    void* places[maxCalls]; ///< innermost first
    int count = 0;
};

static _Unwind_Reason_Code addCall(_Unwind_Context* context, void* to) {
    auto& calls = *static_cast<Calls*>(to);
    int crashed = 0;
    auto place = _Unwind_GetIPInfo(context, &crashed);
    if (place == 0 || calls.count == maxCalls) return _URC_END_OF_STACK;
    // A return address follows its call, so 1 is subtracted. The address of a crash is exact.
    calls.places[calls.count++] = reinterpret_cast<void*>(crashed ? place : place - 1);
    return _URC_NO_REASON;
}

/// Ends the program, and adds the functions and lines of the calls to `log` and the standard error.
/// addr2line needs a second or more to find them in the debug information, so a shell that runs it replaces
/// the program: the window closes at once, and no other thread goes on and saves a broken state.
[[noreturn]] static void endAndNameCalls(int log, const Calls& calls) {
    static constexpr char script[] = R"(dashes=$1; shift
names=$(addr2line -Cfipse /dev/stdin "$@" 2>&1)
for report in 1 2; do printf '%s\n\n%s' "$names" "$dashes" >&$report; done
exit 1)";
    char places[maxCalls][17] = {};
    const char* command[maxCalls + 6] = {"sh", "-c", script, "crash report", dashes};
    for (int i = 0; i < calls.count; ++i) {
        auto place = std::uintptr_t(calls.places[i]) - _r_debug.r_map->l_addr; // in the program's file
        std::to_chars(places[i], places[i] + 16, place, 16);
        command[5 + i] = places[i];
    }
    dup2(log, STDOUT_FILENO); // first: the next line replaces file descriptor 0, which may be `log`
    dup2(open("/proc/self/exe", O_RDONLY), STDIN_FILENO);
    execv("/bin/sh", const_cast<char**>(command));
    _exit(1);
}

void OnScriptError(const char* message) {
    static thread_local Calls calls;
    static thread_local int step = 0;
    int log = open(file, O_WRONLY | O_CREAT | O_APPEND, 0600);
    if (log < 0) log = open("/dev/null", O_WRONLY); // otherwise the standard output would get the names
    // If the stack is damaged, unwinding it may crash too. If other memory is damaged, printing the calls may
    // crash. Each such crash calls this function again, which then continues with the next step.
    if (step < 1) {
        step = 1;
        for (int report : {log, STDERR_FILENO})
            for (auto text : {dashes, "error: ", message, "\n"}) write(report, text);
        _Unwind_Backtrace(addCall, &calls);
    }
    if (step < 2) {
        step = 2;
        for (int report : {log, STDERR_FILENO}) backtrace_symbols_fd(calls.places, calls.count, report);
    }
    endAndNameCalls(log, calls);
}

static void reportCrash(int signal, siginfo_t* fault, void* context) {
#ifdef __x86_64__
    // If the program called a wrong address, no function is there, and unwinding the stack would crash. So it
    // begins at the caller, whose address is on top of the stack.
    auto& registers = static_cast<ucontext_t*>(context)->uc_mcontext.gregs;
    if (signal == SIGSEGV && registers[REG_RIP] == greg_t(fault->si_addr)) {
        registers[REG_RIP] = *reinterpret_cast<greg_t*>(registers[REG_RSP]) - 1;
        registers[REG_RSP] += 8;
    }
#elif defined __aarch64__
    // The same on ARM, where the caller's address is in register 30. There, calling an address that is not a
    // multiple of 4 raises SIGBUS.
    auto& registers = static_cast<ucontext_t*>(context)->uc_mcontext;
    if ((signal == SIGSEGV || signal == SIGBUS) && registers.pc == std::uintptr_t(fault->si_addr))
        registers.pc = registers.regs[30] - 1;
#endif
    OnScriptError(sigabbrev_np(signal));
}

void watchForErrors(const std::filesystem::path& folder) {
    std::error_code error;
    std::filesystem::create_directories(folder / "Log", error);
    std::string path = (folder / "Log" / "traceback_Msg.txt").string();
    if (path.size() < sizeof file) std::strcpy(file, path.c_str());

    std::signal(SIGPIPE, SIG_IGN); // a write to a closed pipe, such as the log's, must not end the game
    // Prevents core dumps. With a limit of 0, the kernel would still pass them to a program that collects
    // them. If the limit is already 0 and cannot be raised, prctl() prevents them, but also keeps debuggers
    // from attaching.
    rlimit least{1, 1};
    if (setrlimit(RLIMIT_CORE, &least) != 0) prctl(PR_SET_DUMPABLE, 0);
    std::atexit(engine::finishSaves);
    std::set_terminate([] {
        engine::finishSaves();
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
    struct sigaction action{};
    action.sa_sigaction = reportCrash;
    // The handler itself may crash, see OnScriptError(), so its signal is not blocked.
    action.sa_flags = SA_SIGINFO | SA_ONSTACK | SA_NODEFER;
    // Where the compiler recognises invalid code, it inserts a trap: SIGILL on x86, SIGTRAP on ARM.
    for (int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGTRAP, SIGABRT})
        sigaction(signal, &action, nullptr);
}
