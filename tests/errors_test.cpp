// What is left of a run that ended badly.
#include "game/Base/errors.h"

#include <gtest/gtest.h>

#include <csignal>
#include <fstream>
#include <iterator>
#include <stdexcept>

#include "tests/folder.h"

static void fail() { throw std::runtime_error("the second"); }

static int fillStack(const volatile char* below) {
    volatile char room[4096];
    room[0] = *below;
    return *below ? fillStack(room) + room[0] : 0;
}

TEST(ErrorsDeathTest, AreAddedToTheLogOneBelowTheOther) {
    Folder folder;
    auto run = [&](auto fault) {
        EXPECT_EXIT(
            {
                watchForErrors(folder.path);
                fault();
            },
            testing::ExitedWithCode(1), "");
    };
    run([] { OnScriptError("the first"); });
    run([]() noexcept { fail(); });
    run([] { std::raise(SIGABRT); });
    run([] { fillStack("endless"); });
    std::ifstream in(folder.path / "Log" / "traceback_Msg.txt");
    std::string log(std::istreambuf_iterator<char>(in), {});
    auto first = log.find("error: the first\n"), second = log.find("error: the second\n"),
         third = log.find("error: ABRT\n"), fourth = log.find("error: SEGV\n");
    EXPECT_TRUE(first < second && second < third && third < fourth && fourth != log.npos) << log;
    EXPECT_EQ(log.substr(0, log.find('\n')), std::string(40, '-'));
}
