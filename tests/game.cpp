// If a test attempts something impossible, such as tapping a covered button, an exception ends it with the
// reason. Otherwise the test would go on and check the wrong screen.
#include "tests/game.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <cmath>
#include <ranges>
#include <stdexcept>

#include "engine/widget.h"
#include "tests/sight.h"

using namespace engine;

namespace {

constexpr double opening = .4; ///< seconds until a tap has opened its screen

[[noreturn]] void impossible(const PlayedGame& game, std::source_location line, const std::string& why) {
    throw std::runtime_error(fmt::format("{}:{}: {}\nTexts on the screen: {}", line.file_name(), line.line(),
                                         why, fmt::join(game.texts(), " | ")));
}

bool waited(PlayedGame& game, const std::function<bool()>& holds, double atMost) {
    game.settle();
    for (double left = atMost; !holds(); left -= Stage::frameTime) {
        if (left <= 0) return false;
        game.pass(0);
    }
    return true;
}

} // namespace

PlayedGame::PlayedGame(Size window, const std::filesystem::path& folder, int sdk)
    : stage(window, firstMorning),
      server(stage.clock, dice, folder.empty() ? folder : folder / "server.json"),
      channel(stage.scheduler, &server),
      client(stage, {*transport, channel, dice, folder, {}}, settingsFor(server, sdk)) {
    server.onRequest = [this](int type, int id, const Json::List& body) {
        auto signature = std::min<std::ptrdiff_t>(2, std::ssize(body)); // the token and the player id
        requests.push_back({type, id, Json(Json::List(body.begin() + signature, body.end())).serialized()});
    };
}

PlayedGame::~PlayedGame() {
    server.onRequest = {};
    resetCaches();
}

void PlayedGame::start() {
    client.start();
    pass(0);
}

void PlayedGame::openLogin() {
    session.network.leave();
    session.scenes.showLogin(false);
    pass(1);
}

void PlayedGame::enter(const std::string& account) {
    server.lord(account);
    session.store.set("server_name", {}); // the first server, where the lord was created
    enterAs(account);
}

void PlayedGame::openLordCreation(const std::string& account) { enterAs(account); }

void PlayedGame::enterAs(const std::string& account) {
    session.network.leave();
    stage.replaceAll(std::make_unique<Scene>());
    session.login.SaveUserInfo(account, "taoyuan3");
    session.login.handleToMainLayer();
    pass(.1);
}

Vec PlayedGame::reach(Node& node, Sought called) {
    Handle<Node> alive = node;
    sight::scrollIntoView(node);
    if (!alive) impossible(*this, called.line, fmt::format("{} disappeared while scrolling to it", called));
    if (auto point = sight::pointThatReaches(node)) return *point;
    auto middle = sight::middleOf(node);
    if (!middle) impossible(*this, called.line, fmt::format("{} is out of sight", called));
    impossible(*this, called.line,
               fmt::format("a touch on {} goes to {}", called, sight::pathOf(stage.touches.at(*middle))));
}

void PlayedGame::tap(Sought path) { tap(reach(*shown(path), path)); }

void PlayedGame::tap(Node& node, std::source_location line) {
    tap(reach(node, {sight::pathOf(&node), line}));
}

void PlayedGame::tapText(Sought words) {
    auto all = sight::wordsOn(*stage.scene());
    std::erase_if(all, [&](auto& one) { return one.text != words; });
    if (all.empty()) impossible(*this, words.line, fmt::format("no text is exactly {}", words));
    // A title can have the same text as a button: tap the foremost one that reacts.
    auto open = std::find_if(
        all.rbegin(), all.rend(), [](auto& one) { return sight::pointThatReaches(*one.node).has_value(); });
    tap(reach(*(open == all.rend() ? all.back() : *open).node, words));
}

void PlayedGame::tapQuickly(Sought path, int times) {
    Vec point = reach(*shown(path), path);
    for (; times > 0; --times) {
        stage.tap(point);
        pass(.15);
    }
    pass(opening);
}

void PlayedGame::tapWithoutEffect(Sought path) {
    scrollTo(path);
    Node& node = *shown(path);
    auto middle = sight::middleOf(node);
    if (!middle) impossible(*this, path.line, fmt::format("{} is out of sight", path));
    auto* button = dynamic_cast<Button*>(&node);
    if (sight::pointThatReaches(node) && (!button || button->enabled()))
        impossible(*this, path.line, fmt::format("{} can be tapped", path));
    tap(*middle);
}

void PlayedGame::tap(Vec point) {
    // A player looks at what has just appeared before he taps it.
    while (stage.touches.ignores(point)) pass(0);
    stage.tap(point);
    pass(opening);
}

void PlayedGame::hold(Sought path, double seconds) {
    stage.press(finger = reach(*shown(path), path));
    pass(seconds);
}

void PlayedGame::release() {
    stage.release(finger);
    pass(opening);
}

void PlayedGame::drag(Sought path, Vec by) {
    // A scroll view can be dragged by its contents too: it takes over drags that begin there.
    scrollTo(path);
    Node& node = *shown(path);
    auto from = dynamic_cast<ScrollView*>(&node) ? sight::middleOf(node) : std::nullopt;
    Node* taker = from ? stage.touches.at(*from) : nullptr;
    while (taker && taker != &node) taker = taker->parent();
    if (!taker) from = reach(node, path);
    drag(*from, *from + by);
}

void PlayedGame::drag(Sought path, Sought onto) {
    Vec from = reach(*shown(path), path);
    auto to = sight::middleOf(*shown(onto));
    if (!to) impossible(*this, onto.line, fmt::format("{} is out of sight", onto));
    drag(from, *to);
}

void PlayedGame::drag(Vec from, Vec to) {
    stage.drag(from, to);
    pass(opening);
}

void PlayedGame::scrollTo(Sought path) { sight::scrollIntoView(*shown(path)); }

void PlayedGame::type(Sought path, std::string_view words) {
    tap(path);
    auto& field = *shown<TextField>(path);
    field.setText("");
    field.typed(words);
    field.pressed(Key::Enter);
}

void PlayedGame::touchRandomly(int frames, Dice& chance) {
    using enum TouchPhase;
    allowFault("was refused with code");
    auto anywhere = [&] { return Vec{float(chance.roll(0, 1139)), float(chance.roll(0, 639))}; };
    for (; frames > 0; --frames) {
        for (int number = 0; number < 4; ++number) {
            Vec point = anywhere();
            stage.touches.finger(Began, point, number);
            if (chance.roll(0, 3) == 0) stage.touches.finger(Moved, point = anywhere(), number);
            if (chance.roll(0, 9) > 0) stage.touches.finger(Ended, point, number);
        }
        if (auto* typist = stage.typist()) typist->typed(chance.roll(0, 1) ? "a7" : "龙 ");
        pass(0);
    }
    stage.touches.cancel();
}

void PlayedGame::pass(double seconds) {
    settle();
    for (long left = std::max(1L, std::lround(seconds / Stage::frameTime)); left > 0; --left) {
        stage.frame();
        clockwork.follow(stage.clock, stage.scheduler);
        settle();
    }
}

void PlayedGame::waitFor(Sought path, double atMost) {
    if (!waited(*this, [&] { return find(path) != nullptr; }, atMost))
        impossible(*this, path.line, fmt::format("no {} within {} seconds", path, atMost));
}

void PlayedGame::waitForText(Sought words, double atMost) {
    if (!waited(*this, [&] { return says(words); }, atMost))
        impossible(*this, words.line, fmt::format("no text contains {} within {} seconds", words, atMost));
}

void PlayedGame::waitUntil(const std::function<bool()>& holds, double atMost, std::source_location line) {
    if (!waited(*this, holds, atMost))
        impossible(*this, line, fmt::format("the condition did not hold within {} seconds", atMost));
}

void PlayedGame::settle() { ::settle(server, *transport); }

Node* PlayedGame::search(std::string_view path, Fits fits) const {
    if (!stage.scene()) return nullptr;
    auto& screens = stage.scene()->children();
    for (auto screen = screens.rbegin(); screen != screens.rend(); ++screen)
        if (Node* node = sight::follow(**screen, path, fits)) return node;
    return nullptr;
}

Node& PlayedGame::require(Sought path, Fits fits) const {
    if (Node* node = search(path, fits)) return *node;
    impossible(*this, path.line,
               find(path) ? fmt::format("{} is another type of node", path)
                          : fmt::format("there is no {} on the screen", path));
}

std::string PlayedGame::text(Sought path) const { return fmt::format("{}", fmt::join(texts(path), " ")); }

std::vector<std::string> PlayedGame::texts(Sought path) const {
    std::vector<std::string> all;
    if (Node* node = path.empty() ? stage.scene() : shown(path))
        for (auto& words : sight::wordsOn(*node)) all.push_back(std::move(words.text));
    return all;
}

bool PlayedGame::says(std::string_view words) const {
    return std::ranges::any_of(texts(), [&](auto& text) { return text.find(words) != text.npos; });
}

std::vector<std::string> PlayedGame::toasts() const {
    std::vector<std::string> all;
    for (auto& node : stage.scene()->children())
        if (node->name == "strip")
            for (auto& words : sight::wordsOn(*node)) all.push_back(std::move(words.text));
    return all;
}

std::vector<std::string> PlayedGame::sent(const AnyRequest& request) const {
    std::vector<std::string> all;
    for (const RecordedRequest& one : requests)
        if (one.type == request.type && one.id == request.id) all.push_back(one.arguments);
    return all;
}

void PlayedGame::refuse(const AnyRequest& request, int code) {
    server.refuse(request, code);
    allowFault(fmt::format("the request {} was refused with code {}", request.id, code));
}
