// Runs a session without a window, to try gateways and settings: logs in, creates a lord if there is none,
// enters the city and prints what happens.
//
//     session g_GSIP=gateway.example zhangfei     with an account; reads its password from standard input
//     session                                     on the built-in server, through the local channel
#include <fmt/format.h>

#include <iostream>
#include <thread>

#include "game/Session/session.h"
#include "server/channel.h"

namespace {

struct Console : Prompts, Scenes {
    void tip(TipId tip, std::vector<std::string>, std::function<void(bool)> answered) override {
        fmt::print("tip {}\n", tip.value);
        if (answered) answered(true);
    }
    void toast(const std::string& text) override { fmt::print("{}\n", text); }
    void waiting(bool) override {}

    void showLogin(bool forcedOut) override {
        fmt::print("{}\n", forcedOut ? "logged out: the account is in use elsewhere" : "login");
        auto& session = Session::current();
        if (session.data.g_SDK_Version != 0) return session.login.SdkLogin();
        if (forcedOut || std::exchange(tried, true)) return quit();
        session.login.handleToMainLayer({}, [this] { quit(); });
    }
    void showLordCreation() override {
        fmt::print("creating a lord\n");
        Packet_RandName.ask(life, {1}, [this](std::string name, int code, int country) {
            Packet_CreateCharacter.ask(life, {1, ImageId(1001), name, code, country}, [] {
                Session::current().login.HandelRoleLogin();
            });
        });
    }
    void showCity() override {
        const auto& lord = *server_mainDB;
        fmt::print("{} is in the city: level {}, {} gold, {} silver\n", lord.name, lord.level, lord.gold,
                   lord.silver);
        tried = false;
    }
    void showLoading(const std::string& versions, bool update) override {
        if (update) fmt::print("updates: {}\n", versions);
        showLogin(false);
    }
    void quit() override { over = true; }

    Life life;
    bool tried = false, over = false;
};

} // namespace

int main(int count, char** words) {
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    Settings settings;
    auto rest = settings.read({words + 1, words + count});
    if (rest.size() > 1 || (rest.size() == 1 && rest[0].find_first_of("-=") != std::string::npos))
        return std::puts("session [SETTING=VALUE ...] [ACCOUNT]"), 2;

    engine::Scheduler scheduler;
    engine::Clock clock;
    engine::Dice dice;
    engine::Store store;
    engine::Secret password;
    Console console;
    Server server(clock, dice);
    LocalChannel channel(scheduler, &server);
    auto sockets = openSockets({settings.authorities});
    if (settings.g_GSIP.empty()) {
        settings.g_GSIP = "127.0.0.1";
        settings.g_GSPort = server.port();
    }
    if (!settings.g_SDK_Version) settings.g_SDK_Version = rest.empty();
    Session session(
        {scheduler, clock, dice, store, password, *sockets, console, console, channel, {}}, settings);
    if (std::string password; rest.size() == 1 && std::getline(std::cin, password))
        session.login.SaveUserInfo(rest[0], password);

    session.updates.CheckBNeedUpdate();
    while (!console.over) {
        std::this_thread::sleep_for(std::chrono::milliseconds(16));
        server.pump();
        scheduler.advance(0.016);
    }
    return 1; // a session that works ends only when it is interrupted
}
