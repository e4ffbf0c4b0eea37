// Plays the whole game: the real client, drawn into memory, with the built-in server. Tests tap the screen
// and advance the time. Before time advances, all messages that are on their way are delivered.
//
//     TEST_F(Game, SellingBringsSilver) {
//         server.lord("liubei1").main.silver = 100;   // before the login; by default he is a veteran
//         enter();                                    // to the city; other beginnings are below
//         tap("Button_Item");                         // a widget by its name
//         tap("scrollview_bi/3/cell_2");              // a widget in the fourth row of a list
//         tap("btn_sell"), tap("Button_OK");
//         EXPECT_EQ(text("label_amount2"), "120");
//         look("bag");                                // writes build/pictures/bag.png
//     }
//
// A path consists of names, tags and row numbers of lists. Screens are found by their names, but not by their
// tags: see openScreen(). If a widget is not visible or something covers it, the test ends with the reason.
// Any unexpected line in the log fails it. `server` can delay replies and break connections: see
// server/server.h.
#pragma once

#include <gtest/gtest.h>

#include <source_location>

#include "engine/label.h"
#include "engine/scroll.h"
#include "game/client.h"
#include "game/serverDB/cache.h"
#include "server/channel.h"
#include "tests/log.h"
#include "tests/loopback.h"
#include "tests/stage.h"

/// The path of a widget, or words on the screen, with the line of the test that asks for them: if the test
/// fails there, the error names this line.
struct Sought : std::string_view {
    template <std::convertible_to<std::string_view> Text>
    Sought(const Text& text, std::source_location line = std::source_location::current())
        : std::string_view(text), line(line) {}
    std::source_location line;
};

class PlayedGame {
    Faults faults; // first, to catch what the other members log when they are created and destroyed

public:
    static constexpr engine::Size widePhone{1386, 640};

    /// Client and server save their files in `folder`; if it is empty, nothing is saved.
    explicit PlayedGame(engine::Size window = engine::Stage::design, const std::filesystem::path& folder = {},
                        int sdk = 0);
    ~PlayedGame();

    // Where a test begins.

    /// Starts the program.
    void start();
    /// Logs out if necessary, and opens the login scene with the server list loaded.
    void openLogin();
    /// Logs in and opens the city. An account without a lord gets a veteran (see makeVeteran()).
    void enter(const std::string& account = "liubei1");
    /// Logs in with an account that has no lord, and opens the screen that creates one.
    void openLordCreation(const std::string& account = "newcomer");

    // What the player does. Widgets that are out of sight are scrolled into view. When tap() returns, the
    // screen that it opened is ready.

    void tap(Sought path);
    void tap(engine::Node& node, std::source_location line = std::source_location::current());
    /// Taps the button, tab or row with exactly this text.
    void tapText(Sought words);
    /// Taps the place of a widget several times, like an impatient player: the later taps may hit what has
    /// appeared there since.
    void tapQuickly(Sought path, int times = 4);
    /// Taps a widget that must not react: it has to be covered, disabled or not touchable.
    void tapWithoutEffect(Sought path);
    /// Taps a point of the stage.
    void tap(engine::Vec point);
    /// Puts the finger on a widget and waits. It stays down until release().
    void hold(Sought path, double seconds = .5);
    void release();
    /// Drags stop before the finger is lifted, so that lists do not scroll on.
    void drag(Sought path, engine::Vec by);
    void drag(Sought path, Sought onto);
    void drag(engine::Vec from, engine::Vec to);
    void scrollTo(Sought path);
    /// Replaces the text of a field and presses Enter.
    void type(Sought path, std::string_view words);
    /// Taps, drags and types at random for this number of frames, with four touches per frame.
    void touchRandomly(int frames, engine::Dice& chance);

    // Time.

    /// Advances the game and its clocks, by at least one frame.
    void pass(double seconds);
    /// Lets time pass until a widget or text is visible or a condition holds. Fails after `atMost` seconds.
    void waitFor(Sought path, double atMost = 30);
    void waitForText(Sought words, double atMost = 30);
    void waitUntil(const std::function<bool()>& holds, double atMost = 30,
                   std::source_location line = std::source_location::current());
    /// Delivers all messages that are on their way. No game time passes.
    void settle();

    // What the player sees.

    /// The visible node at a path, on the foremost screen that has one, or nullptr.
    template <class T = engine::Node>
    T* find(std::string_view path) const {
        return static_cast<T*>(search(path, is<T>));
    }
    /// Like find(), but the test ends if there is no such node.
    template <class T = engine::Node>
    T* shown(Sought path) const {
        return static_cast<T*>(&require(path, is<T>));
    }
    /// The text of a label, field, rich text or button.
    std::string text(Sought path) const;
    /// All texts in a node, such as a row or a popup; without a path, all on the screen.
    std::vector<std::string> texts(Sought path = "") const;
    /// Whether a text on the screen contains these words.
    bool says(std::string_view words) const;
    /// The toasts that are visible now, the oldest first.
    std::vector<std::string> toasts() const;
    std::filesystem::path look(const std::string& name) { return stage.look(name); }

    // Requests and the log.

    /// The arguments of every request of this kind that has reached the server, in JSON: "[1,11,3]".
    std::vector<std::string> sent(const AnyRequest& request) const;
    /// The server refuses the next request of this kind with this error code.
    void refuse(const AnyRequest& request, int code);
    /// The test fails unless a line with these words is logged; allowFault() only permits it.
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
    engine::Node& require(Sought path, Fits fits) const;
    /// Scrolls a node into view and returns a point where a touch reaches it. `called` is its name in errors.
    engine::Vec reach(engine::Node& node, Sought called);
    void enterAs(const std::string& account);

    struct RecordedRequest {
        int type, id;
        std::string arguments;
    };
    std::vector<RecordedRequest> requests;
    Clockwork clockwork;
    engine::Vec finger; ///< where hold() has put the finger down
};

struct Game : testing::Test, PlayedGame {};
/// Like Game, but on a wide phone.
struct WideGame : testing::Test, PlayedGame {
    WideGame() : PlayedGame(widePhone) {}
};
