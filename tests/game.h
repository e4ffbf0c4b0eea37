// The whole game as a player meets it: the real client, drawn into memory, against the local server, with
// taps and time by hand. Everything that is on its way arrives before time passes. A test says where it
// begins:
//
//     TEST_F(Game, SellingBringsSilver) {
//         server.lord("liubei1").main.silver = 100;   // prepared before he logs in; otherwise a veteran
//         enter();                                    // he stands in the city; or start(), login(), create()
//         tap("btn_bag");                             // a widget by its name
//         tap("listView_goods/3/btn_sell");           // one on the fourth row of a list
//         EXPECT_EQ(text("Label_silver"), "120");
//         look("bag");                                // writes build/pictures/bag.png: look at it
//     }
//
// `server` can be told to refuse, to be silent or to cut the line: see server/server.h.
#pragma once

#include <stdexcept>

#include "engine/label.h"
#include "engine/scroll.h"
#include "game/client.h"
#include "server/channel.h"
#include "tests/online.h"
#include "tests/stage.h"

class PlayedGame {
public:
    /// What client and server keep lies in the folder, if one is given.
    explicit PlayedGame(engine::Size window = engine::Stage::design, const std::filesystem::path& folder = {},
                        int sdk = 0)
        : stage(window, {1704070800, 8 * 3600}), // 2024-01-01 09:00 in China
          server(stage.clock, dice, folder.empty() ? folder : folder / "server.json"),
          channel(stage.scheduler, &server),
          client(stage, {*transport, channel, dice, folder, {}}, settingsFor(server, sdk)) {}
    ~PlayedGame() { resetCaches(); }

    // Where it begins.

    /// As for somebody who has just started the game.
    void start() { client.start(), pass(0); }
    /// On the login scene, when it has found the servers.
    void login() {
        session.network.giveUp();
        pass(1);
    }
    /// In the city, with the lord of an account.
    void enter(const std::string& account = "liubei1") {
        server.lord(account);
        session.store.set("server_name", {}); // he lives on the first one
        enterAs(account);
    }
    /// Where an account without a lord makes one.
    void create(const std::string& account = "newcomer") { enterAs(account); }

    // What the player does.

    /// What a tap opens has opened when this returns.
    void tap(std::string_view path) { tap(TestStage::middle(*shown(path))); }
    void tap(engine::Vec point) { stage.tap(point), pass(.4); }
    /// Types into a field, in place of what stands there.
    void type(std::string_view path, std::string_view words) {
        tap(path);
        auto& field = *shown<engine::TextField>(path);
        field.setText("");
        field.typed(words);
        field.pressed(engine::Key::Enter);
    }
    /// Taps and drags all over the screen for so many frames, 240 a second, and types whatever can be typed.
    void fumble(int frames, engine::Dice& chance) {
        using enum engine::TouchPhase;
        auto anywhere = [&] { return engine::Vec{float(chance.roll(0, 1139)), float(chance.roll(0, 639))}; };
        for (; frames > 0; --frames) {
            for (int finger = 0; finger < 4; ++finger) {
                engine::Vec point = anywhere();
                stage.touches.finger(Began, point, finger);
                if (chance.roll(0, 3) == 0) stage.touches.finger(Moved, point = anywhere(), finger);
                if (chance.roll(0, 9) > 0) stage.touches.finger(Ended, point, finger);
            }
            if (auto* typist = stage.typist()) typist->typed(chance.roll(0, 1) ? "a7" : "龙 ");
            pass(0);
        }
        stage.touches.cancel();
    }
    /// Lets time pass, at least a frame, for the clocks too.
    void pass(double seconds) {
        settle();
        double start = double(stage.clock.now()) - stage.scheduler.now();
        for (int left = std::max(1, int(std::lround(seconds / engine::Stage::frameTime))); left > 0; --left) {
            stage.frame();
            stage.clock.set(std::int64_t(std::round(start + stage.scheduler.now())));
            settle();
        }
    }
    void settle() { ::settle(server, *transport); }

    // What he sees.

    /// The node at a path of names, tags and rows of lists, on the foremost screen that has it; nullptr when
    /// there is none or it is hidden.
    template <class T = engine::Node>
    T* find(std::string_view path) const {
        auto& screens = stage.scene()->children();
        for (auto screen = screens.rbegin(); screen != screens.rend(); ++screen)
            if (auto* node = dynamic_cast<T*>(follow(screen->get(), path)); node && visible(*node))
                return node;
        return nullptr;
    }
    /// The same where there has to be one.
    template <class T = engine::Node>
    T* shown(std::string_view path) const {
        if (T* node = find<T>(path)) return node;
        throw std::runtime_error("there is no " + std::string(path) + " to be seen");
    }
    std::string text(std::string_view path) const { return shown<engine::Label>(path)->text(); }
    /// Whether these words stand on the screen, in a text of their own or as a part of one.
    bool says(std::string_view words) const { return says(*stage.scene(), words); }
    std::filesystem::path look(const std::string& name) { return stage.look(name); }

    engine::Dice dice{7};
    TestStage stage;
    Server server;
    LocalChannel channel;
    std::unique_ptr<Transport> transport = openSockets();
    Client client;
    Session& session = client.session;
    Life life;

private:
    void enterAs(const std::string& account) {
        session.network.leave();
        stage.run(std::make_unique<engine::Scene>());
        session.login.SaveUserInfo(account, "taoyuan3");
        session.login.handleToMainLayer();
        pass(.1);
    }

    static engine::Node* follow(engine::Node* node, std::string_view path) {
        while (node && !path.empty()) {
            auto slash = std::min(path.find('/'), path.size());
            std::string step(path.substr(0, slash));
            path.remove_prefix(std::min(slash + 1, path.size()));
            bool number = !step.empty() && step.find_first_not_of("0123456789") == step.npos;
            auto* list = dynamic_cast<engine::ListView*>(node);
            if (!number)
                node = node->name == step ? node : node->find(step);
            else
                node = list ? list->row(std::stoi(step)) : tagged(*node, std::stoi(step));
        }
        return node;
    }
    static engine::Node* tagged(engine::Node& node, int tag) {
        if (auto* child = node.child(tag)) return child;
        for (auto& child : node.children())
            if (auto* found = tagged(*child, tag)) return found;
        return nullptr;
    }
    static bool visible(const engine::Node& node) {
        for (auto* up = &node; up; up = up->parent())
            if (!up->visible) return false;
        return true;
    }
    static bool says(const engine::Node& node, std::string_view words) {
        if (!node.visible) return false;
        auto* label = dynamic_cast<const engine::Label*>(&node);
        if (label && label->text().find(words) != std::string::npos) return true;
        return std::any_of(node.children().begin(), node.children().end(),
                           [&](auto& child) { return says(*child, words); });
    }
};

struct Game : testing::Test, PlayedGame {};
/// The same on a wide phone.
struct WideGame : testing::Test, PlayedGame {
    WideGame() : PlayedGame({1386, 640}) {}
};
