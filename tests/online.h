// The whole client without its window, against the local server on a real socket. Time stands until a test
// lets it pass, and everything on its way arrives before it does.
//
//     TEST_F(Online, BuyingCostsGold) {
//         server->lord("guanyu").main.gold = 100;       // prepared before he logs in
//         enter("guanyu");
//         Packet_BuyItem.ask(life, {…}, [&] { … });
//         settle();
//     }
#pragma once

#include <gtest/gtest.h>

#include <cmath>
#include <thread>

#include "game/Session/session.h"
#include "game/serverDB/all.h"
#include "server/server.h"

/// Notes what the player would see and where he would be.
struct Screens : Prompts, Scenes {
    void tip(TipId tip, std::vector<std::string>, std::function<void(bool)> answered) override {
        said.push_back(std::to_string(tip.value));
        if (answered) answer = std::move(answered);
    }
    void toast(const std::string& text, double) override { said.push_back(text); }
    void waiting(bool shown) override { overlay = shown; }

    void login(bool forcedOut) override { scene = forcedOut ? "forced out" : "login"; }
    void lordCreation() override { scene = "creation"; }
    void city() override { scene = "city", ++cities; }
    void loading(const std::string& versions, bool update) override {
        scene = (update ? "update " : "loading ") + versions;
    }
    void quit() override { scene = "end"; }

    std::vector<std::string> said;
    std::function<void(bool)> answer; ///< presses a button of the last tip
    bool overlay = false;
    std::string scene;
    int cities = 0;
};

/// A channel that knows the player at once.
struct TestSdk : ChannelSdk {
    void SdkLogin(std::function<void(std::string, std::string)> callback) override {
        then = std::move(callback);
    }
    void SdkPay(const Payment& payment) override { paid = payment; }
    std::function<void(std::string, std::string)> then;
    Payment paid;
};

/// Until nothing is on its way between client and server. No time passes.
inline void settle(Server& server, Transport& transport) {
    for (int still = 0; still < 3; ++still)
        if (bool busy = server.pump() | transport.UpNetWork(); busy || !server.quiet() || !transport.quiet())
            still = -1;
}

/// Until a download is over, which takes real time but no time of the game.
inline void download(Server& server, Transport& transport, engine::Scheduler& scheduler) {
    for (int i = 0; i < 200; ++i) {
        settle(server, transport);
        scheduler.advance(0);
        std::this_thread::sleep_for(std::chrono::microseconds(300));
    }
}

/// What a client is told that plays on this server.
inline Settings settingsFor(const Server& server, int sdk) {
    Settings settings;
    settings.g_GSIP = "127.0.0.1";
    settings.g_GSPort = server.port();
    settings.g_SDK_Version = sdk;
    settings.g_szFtpUrl = server.updates();
    settings.updateKeys = {server.updateKey()};
    return settings;
}

struct Online : testing::Test {
    explicit Online(int sdk = 0) : sdk(sdk) { restart({}); }
    ~Online() {
        session.reset();
        resetCaches();
    }

    /// Ends client and server and starts them again. What they store lies in the folder, if one is given.
    void restart(const std::filesystem::path& folder) {
        session.reset();
        server.reset();
        store = std::make_unique<engine::Store>(folder.empty() ? folder : folder / "values.json");
        server = std::make_unique<Server>(clock, dice, folder.empty() ? folder : folder / "server.json");
        session = std::make_unique<Session>(Surroundings{scheduler, clock, dice, *store, password, *transport,
                                                         screens, screens, sdkStandIn, folder},
                                            settingsFor(*server, sdk));
    }

    /// Logs an account in until its lord stands in the city.
    void enter(const std::string& account = "liubei1") {
        server->lord(account);
        session->login.SaveUserInfo(account, "taoyuan3");
        session->login.handleToMainLayer();
        settle();
        ASSERT_EQ(screens.scene, "city");
    }

    /// Until nothing is on its way. No time passes.
    void settle() { ::settle(*server, *transport); }
    void download() { ::download(*server, *transport, scheduler); }
    /// Lets time pass, in frames, for the clocks too.
    void pass(double seconds) {
        settle();
        double start = clock.now() - scheduler.now();
        for (double frame = 1.0 / 60; seconds > frame / 2; seconds -= frame) {
            scheduler.advance(frame);
            clock.set(std::int64_t(std::round(start + scheduler.now())));
            settle();
        }
    }

    const int sdk;
    engine::Scheduler scheduler;
    engine::Clock clock{1704070800, 8 * 3600}; ///< 2024-01-01 09:00 in China
    engine::Dice dice{7};
    std::unique_ptr<engine::Store> store;
    engine::Secret password;
    Screens screens;
    TestSdk sdkStandIn;
    std::unique_ptr<Server> server;
    std::unique_ptr<Transport> transport = openSockets();
    std::unique_ptr<Session> session;
    Life life;
};
