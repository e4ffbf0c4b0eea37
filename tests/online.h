// The whole client without UI, connected to the built-in server by a real socket. Time passes only in pass(),
// after all messages that are on their way have arrived.
//
//     TEST_F(Online, BuyingCostsGold) {
//         server->lord("guanyu").main.gold = 100;       // before the login
//         enter("guanyu");
//         Packet_BuyItem.ask(life, {…}, [&] { … });
//         settle();
//     }
#pragma once

#include <gtest/gtest.h>

#include "game/Session/session.h"
#include "game/serverDB/cache.h"
#include "tests/loopback.h"

/// Records the messages that the player would see, and the current scene.
struct ShownScreens : Prompts, Scenes {
    void tip(TipId tip, std::vector<std::string>, std::function<void(bool)> answered) override {
        said.push_back(std::to_string(tip.value));
        if (answered) answer = std::move(answered);
    }
    void toast(const std::string& text) override { said.push_back(text); }
    void waiting(bool shown) override { overlay = shown; }

    void showLogin(bool forcedOut) override { scene = forcedOut ? "forced out" : "login"; }
    void showLordCreation() override { scene = "creation"; }
    void showCity() override { scene = "city", ++cities; }
    void showLoading(const std::string& versions, bool update) override {
        scene = (update ? "update " : "loading ") + versions;
    }
    void quit() override { scene = "end"; }

    std::vector<std::string> said;
    std::function<void(bool)> answer; ///< presses a button of the last tip that has a callback
    bool overlay = false;
    std::string scene;
    int cities = 0;
};

/// A channel whose login ends when the test calls `then`.
struct TestSdk : ChannelSdk {
    void SdkLogin(std::function<void(std::string, std::string)> callback) override {
        then = std::move(callback);
    }
    void SdkPay(const Payment& payment) override { paid = payment; }
    std::function<void(std::string, std::string)> then;
    Payment paid;
};

struct Online : testing::Test {
    explicit Online(int sdk = 0) : sdk(sdk) { restart({}); }
    ~Online() {
        session.reset();
        resetCaches();
    }

    /// Restarts client and server. They save their files in `folder`; if it is empty, nothing is saved.
    void restart(const std::filesystem::path& folder) {
        session.reset();
        server.reset();
        store = std::make_unique<engine::Store>(folder.empty() ? folder : folder / "values.json");
        server = std::make_unique<Server>(clock, dice, folder.empty() ? folder : folder / "server.json");
        session = std::make_unique<Session>(
            SessionDependencies{
                scheduler, clock, dice, *store, password, *transport, screens, screens, sdkStandIn, folder},
            settingsFor(*server, sdk));
    }

    /// Logs in and enters the city. An account without a lord gets a veteran.
    void enter(const std::string& account = "liubei1") {
        server->lord(account);
        session->login.SaveUserInfo(account, "taoyuan3");
        session->login.handleToMainLayer();
        settle();
        ASSERT_EQ(screens.scene, "city");
    }

    /// Delivers all messages that are on their way. No time passes.
    void settle() { ::settle(*server, *transport); }
    /// Advances the scheduler and the clock frame by frame.
    void pass(double seconds) {
        settle();
        for (double frame = 1.0 / 60; seconds > frame / 2; seconds -= frame) {
            scheduler.advance(frame);
            clockwork.follow(clock, scheduler);
            settle();
        }
    }

    const int sdk;
    engine::Scheduler scheduler;
    engine::Clock clock = firstMorning;
    Clockwork clockwork;
    engine::Dice dice{7};
    std::unique_ptr<engine::Store> store;
    engine::Secret password;
    ShownScreens screens;
    TestSdk sdkStandIn;
    std::unique_ptr<Server> server;
    std::unique_ptr<Transport> transport = openSockets();
    std::unique_ptr<Session> session;
    Life life;
};
