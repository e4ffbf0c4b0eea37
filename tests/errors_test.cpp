// The error log that remains after a crash.
#include "game/Base/errors.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <csignal>
#include <cstdint>
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <stdexcept>
#include <string>
#include <thread>

#include "engine/log.h"
#include "engine/store.h"
#include "tests/folder.h"

/// Logs to a full disk, and to a pipe that nobody reads any more.
static void logToBrokenOutputs() {
    int ends[2] = {};
    if (pipe(ends) == 0) close(ends[0]);
    for (int refusing : {open("/dev/full", O_WRONLY), ends[1]}) {
        dup2(refusing, STDERR_FILENO);
        engine::log("nobody reads this");
    }
}

static void fail() { throw std::runtime_error("the second"); }

static int fillStack(const volatile char* below) {
    volatile char room[4096];
    room[0] = *below;
    return *below ? fillStack(room) + room[0] : 0;
}

/// Crashes at its first instruction.
[[gnu::noipa]] static int readFrom(const volatile int* place) { return *place; }

[[gnu::noipa]] static int callPlace(std::uintptr_t place) { return reinterpret_cast<int (*)()>(place)() + 1; }

/// Returns to a wrong address. The next address on the stack is wrong too, so unwinding the stack
/// crashes as well.
[[gnu::noipa]] static void breakStack() {
    auto frame = static_cast<volatile std::uintptr_t*>(__builtin_frame_address(0));
    for (int i : {1, 2}) frame[i] = 8;
}

TEST(ErrorsDeathTest, EveryCrashIsAppendedToTheErrorLog) {
    Folder folder;
    // Looking up the names of functions takes a second, so only three crashes have its tool in their PATH.
    auto run = [&](auto fault, const char* tools = "") {
        EXPECT_EXIT(
            {
                setenv("PATH", tools, 1);
                watchForErrors(folder.path);
                fault();
            },
            testing::ExitedWithCode(1), "");
    };
    run([] { OnScriptError("the first"); });
    run([]() noexcept { fail(); });
    run([] { std::raise(SIGABRT); });
    run([] { __builtin_trap(); });
    run([] { fillStack("endless"); }, std::getenv("PATH"));
    run([] { readFrom(reinterpret_cast<int*>(8)); }, std::getenv("PATH")); // sanitizers intercept null
    run([] { callPlace(8); }, std::getenv("PATH"));
    run([] { breakStack(); });
    run([] { logToBrokenOutputs(), OnScriptError("the last"); });
    std::ifstream in(folder.path / "Log" / "traceback_Msg.txt");
    std::string log(std::istreambuf_iterator<char>(in), {});
    auto first = log.find("error: the first\n"), second = log.find("error: the second\n"),
         third = log.find("error: ABRT\n"), fourth = log.find("error: SEGV\n"),
         last = log.find("error: the last\n");
    EXPECT_TRUE(first < second && second < third && third < fourth && fourth < last && last != log.npos)
        << log;
    EXPECT_EQ(log.substr(0, log.find('\n')), std::string(40, '-'));
    // Each report is between two lines of dashes, even if the names could not be looked up.
    std::size_t dashes = 0;
    for (auto at = log.find("---\n"); at != log.npos; at = log.find("---\n", at + 1)) ++dashes;
    EXPECT_EQ(dashes, 18) << log;
    for (auto crashed :
         {"fillStack(char const volatile*)", "readFrom(int const volatile*)", "callPlace(unsigned long)"})
        EXPECT_NE(log.find(crashed + std::string(" at errors_test.cpp:")), log.npos) << log;
}

TEST(ErrorsDeathTest, ExceptionsAndExitLetASaveFinish) {
    Folder folder;
    auto saved = folder.path / "values.json";
    const std::string text(10'000'000, 'x'); // so long that the program could end before it is saved
    for (bool throws : {true, false}) {
        EXPECT_EXIT(
            {
                setenv("PATH", "", 1);
                watchForErrors(folder.path);
                engine::Store store(saved);
                store.set("text", text);
                store.save();
                if (throws) []() noexcept { fail(); }();
                std::exit(1);
            },
            testing::ExitedWithCode(1), "");
        EXPECT_TRUE(engine::Store(saved).text("text") == text);
        std::filesystem::remove(saved);
    }
}

/// Looking up the names of functions takes a second. The main loop could save a broken state in that time.
TEST(ErrorsDeathTest, ACrashInTheBackgroundEndsTheMainLoopBeforeNamesAreLookedUp) {
    Folder folder;
    auto lookup = folder.path / "addr2line", started = folder.path / "started", saved = folder.path / "saved";
    std::ofstream(lookup) << "#!/bin/sh\n: >" << started << "; sleep .2; echo the names";
    std::filesystem::permissions(lookup, std::filesystem::perms::owner_all);
    EXPECT_EXIT(
        {
            setenv("PATH", (folder.path.string() + ":" + std::getenv("PATH")).c_str(), 1);
            watchForErrors(folder.path);
            engine::Hush(); // silences standard error for a moment, as when the window opens
            std::thread background([] { OnScriptError("in the background"); });
            while (!exists(started)) std::this_thread::yield();
            std::ofstream(saved) << "broken";
            background.join();
        },
        testing::ExitedWithCode(1), "the names");
    EXPECT_TRUE(exists(started));
    EXPECT_FALSE(exists(saved));
}
