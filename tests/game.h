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
// A path is made of names, tags and rows of lists. What cannot be done (nothing of that name is to be seen,
// something else takes the touch) ends the test with the reason, and any line in the log fails it. `server`
// can be told to be silent or to cut the line: see server/server.h.
#pragma once

#include <gtest/gtest.h>

#include "engine/label.h"
#include "engine/scroll.h"
#include "game/client.h"
#include "game/serverDB/cache.h"
#include "server/channel.h"
#include "tests/log.h"
#include "tests/loopback.h"
#include "tests/stage.h"

class PlayedGame {
    Faults faults; // hears all the rest being made and taken down

public:
    static constexpr engine::Size widePhone{1386, 640};

    /// What client and server keep lies in the folder, if one is given.
    explicit PlayedGame(engine::Size window = engine::Stage::design, const std::filesystem::path& folder = {},
                        int sdk = 0);
    ~PlayedGame();

    // Where it begins.

    /// As for somebody who has just started the game.
    void start();
    /// On the login scene, when it has found the servers.
    void login();
    /// In the city, with the lord of an account.
    void enter(const std::string& account = "liubei1");
    /// Where an account without a lord makes one.
    void create(const std::string& account = "newcomer");

    // What the player does. He scrolls to what is out of sight; what a tap opens has opened when it returns.

    void tap(std::string_view path);
    void tap(engine::Node& node);
    /// The button, tab or row on which just these words stand.
    void tapText(std::string_view words);
    /// Where nothing should react: the widget has to be covered or disabled, or to take no touches.
    void tapInVain(std::string_view path);
    /// Whatever lies at a point of the stage.
    void tap(engine::Vec point);
    /// Puts the finger down and leaves it there for so long, and further until release().
    void hold(std::string_view path, double seconds = .5);
    void release();
    /// The finger rests before it is lifted, so that nothing swings on.
    void drag(std::string_view path, engine::Vec by);
    void drag(std::string_view path, std::string_view onto);
    void drag(engine::Vec from, engine::Vec to);
    void scrollTo(std::string_view path);
    /// Types into a field, in place of what stands there.
    void type(std::string_view path, std::string_view words);
    /// Taps and drags all over the screen for so many frames, 240 a second, and types whatever can be typed.
    void fumble(int frames, engine::Dice& chance);

    // Time.

    /// Lets time pass, at least a frame, for the clocks too.
    void pass(double seconds);
    /// Lets time pass until a widget or words are seen or something else holds, but no longer than given.
    void waitFor(std::string_view path, double atMost = 30);
    void waitForText(std::string_view words, double atMost = 30);
    void waitUntil(const std::function<bool()>& holds, double atMost = 30);
    /// Until nothing is on its way. No time passes.
    void settle();

    // What he sees.

    /// The node at a path, on the foremost screen that has it; nullptr when there is none or it is hidden.
    template <class T = engine::Node>
    T* find(std::string_view path) const {
        return static_cast<T*>(search(path, is<T>));
    }
    /// The same where there has to be one.
    template <class T = engine::Node>
    T* shown(std::string_view path) const {
        return static_cast<T*>(&require(path, is<T>));
    }
    /// What stands on a label, a field, a rich text or a button.
    std::string text(std::string_view path) const;
    /// All texts on a node, such as a row or a popup; without a path all on the screen.
    std::vector<std::string> texts(std::string_view path = {}) const;
    /// Whether these words stand on the screen, in a text of their own or as a part of one.
    bool says(std::string_view words) const;
    /// The short texts that are passing now, the oldest first.
    std::vector<std::string> toasts() const;
    std::filesystem::path look(const std::string& name) { return stage.look(name); }

    // The wire and the log.

    /// The arguments of every such request that has reached the server, as they travelled: "[1,11,3]".
    std::vector<std::string> sent(const AnyRequest& request) const;
    /// The next such request is refused with the code.
    void refuse(const AnyRequest& request, int code);
    /// A line with these words has to come in the log, or may.
    void expectFault(std::string words) { faults.expect(std::move(words)); }
    void allowFault(std::string words) { faults.allow(std::move(words)); }

    engine::Dice dice{7};
    TestStage stage;
    Server server;
    LocalChannel channel;
    std::unique_ptr<Transport> transport = openSockets();
    Client client;
    Session& session = client.session;
    Life life;

private:
    using Fits = bool (*)(engine::Node&);
    template <class T>
    static bool is(engine::Node& node) {
        if constexpr (std::is_same_v<T, engine::Node>)
            return true;
        else
            return dynamic_cast<T*>(&node) != nullptr;
    }
    engine::Node* search(std::string_view path, Fits fits) const;
    engine::Node& require(std::string_view path, Fits fits) const;
    /// Scrolls a node into view and tells where a finger reaches it.
    engine::Vec reach(engine::Node& node, std::string_view called);
    void enterAs(const std::string& account);

    struct Heard {
        int type, id;
        std::string arguments;
    };
    std::vector<Heard> requests;
    Clockwork clockwork;
    engine::Vec finger; ///< where it is held
};

struct Game : testing::Test, PlayedGame {};
/// The same on a wide phone.
struct WideGame : testing::Test, PlayedGame {
    WideGame() : PlayedGame(widePhone) {}
};
