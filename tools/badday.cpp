// Opens the screens of `picture screen` while the server misbehaves, and then taps at random. The game may
// show any message, but must not crash or hang, and the player must be able to return to the city. Best run
// from the sanitized build:
//     badday all              every screen once
//     badday 'shop*' 1 50     these screens, once for each random seed from 1 to 50
//     badday 'shop*' refused  these screens repeatedly, refusing another kind of request each time
// Each run has its own process, so that a crash does not stop the others.
#include <fmt/ranges.h>

#include <algorithm>
#include <cstdlib>
#include <regex>
#include <set>

#include "game/Common/home.h"
#include "game/Common/tutorial.h"
#include "game/Network/PacketCmd.h"
#include "tests/sight.h"
#include "tools/picture/parallel.h"
#include "tools/picture/shots.h"

using namespace engine;

namespace {

enum class Trouble { BadData, Refusals, LostConnection, ForcedOut };
constexpr Trouble troubles[] = {Trouble::BadData,        Trouble::Refusals, Trouble::BadData,
                                Trouble::LostConnection, Trouble::BadData,  Trouble::ForcedOut};
constexpr double loginSeconds = .1; ///< requests before this time belong to the login and are not refused
constexpr int bursts = 32, maxStepsHome = 200;
constexpr auto lord = "liubei1", mapExit = "12000/259";

template <class List>
auto& randomItem(List& list, Dice& chance) {
    return list[chance.roll(0, int(std::size(list)) - 1)];
}

/// Changes one value or list inside `value` to something well-formed that no working server would send.
void falsify(Json& value, Dice& chance) {
    static constexpr std::int64_t odd[] = {0, -1, 1, 2, 7, 100, 255, 99999, -99999, INT32_MAX, INT32_MIN};
    if (value.list().empty()) {
        value =
            value.isText() && !value.integer() ? Json("|size|999|龙\n%s{}") : Json(randomItem(odd, chance));
        return;
    }
    Json::List& list = value.edit();
    switch (chance.roll(0, 19)) {
        case 0: return list.clear();
        case 1: return list.pop_back();
        case 2: return list.push_back(Json(list.front()));
        default: return falsify(randomItem(list, chance), chance);
    }
}

Vec middle(Node& node) { return node.toStage().boundingBoxOf(node.area()).middle(); }

void collectTouchable(Node& node, std::vector<Node*>& found) {
    if (!node.visible) return;
    if (node.touchable && Stage::current().visibleArea().contains(middle(node))) found.push_back(&node);
    for (auto& child : node.children()) collectTouchable(*child, found);
}

/// Taps a random touchable node. If `wanted` is true for some of the nodes, taps one of these. Nodes in front
/// are last in the list, and more likely to be chosen.
void tapSomething(PlayedGame& game, Dice& chance, bool (*wanted)(Node*) = nullptr) {
    std::vector<Node*> nodes;
    collectTouchable(*game.stage.scene(), nodes);
    if (wanted && std::ranges::any_of(nodes, wanted)) std::erase_if(nodes, std::not_fn(wanted));
    if (nodes.empty()) return;
    int last = int(nodes.size()) - 1;
    game.tap(middle(*nodes[chance.roll(chance.roll(0, last), last)]));
}

bool reachable(Node* node) { return node && sight::pointThatReaches(*node); }

bool isBackButton(Node* node) {
    static const std::regex names("back|_ret|close|cancel|exit", std::regex::icase);
    return std::regex_search(node->name, names) && reachable(node);
}

/// Whether nothing covers the city or the legion's town. Also true in the tutorial, in the developer's menu
/// and before the login.
bool atHome(PlayedGame& game) {
    return !HomeScene::host() || GetBGuide() || game.find("NewGuideLayer") || game.find("TestMenu") ||
           reachable(game.find("Image_heroHead")) || reachable(game.find("Image_CorpsIcon"));
}

/// Whether random taps, mostly on back buttons, lead back to the city or the legion's town once the server
/// behaves again.
bool canReturnHome(PlayedGame& game, Dice& chance) {
    game.server.tamper = {};
    for (int step = 0; step < maxStepsHome; ++step) {
        if (atHome(game)) return true;
        if (game.find(mapExit)) game.scrollTo(mapExit);
        if (reachable(game.find(mapExit)))
            game.tap(mapExit);
        else
            tapSomething(game, chance, chance.roll(0, 3) > 0 ? isBackButton : reachable);
        game.pass(1);
    }
    fmt::print("cannot return to the city; texts on the screen: {}\n", fmt::join(game.texts(), " | "));
    return false;
}

void openScreen(const std::string& shot, PlayedGame& game) {
    game.allowFault("");
    try {
        playTo(shot, game);
    } catch (const std::runtime_error&) { // the screen was not reached: the test continues on the current one
    }
}

bool isLogin(const PlayedGame& game, int id) {
    return id == MS_C_LOGIN_RETURN || game.stage.scheduler.now() <= loginSeconds;
}

/// Opens the screen repeatedly, each time refusing one kind of request that has not been refused before.
bool refuseInTurn(const std::string& shot) {
    std::set<int> refused;
    for (bool found = true; std::exchange(found, false);) {
        Dice chance(refused.size());
        PlayedGame game;
        game.server.tamper = [&](int id, Json::List& body) {
            if (!found && !isLogin(game, id) && refused.insert(id).second) found = true, body = {0, 1};
        };
        openScreen(shot, game);
        if (!canReturnHome(game, chance)) return false;
    }
    return true;
}

bool playWithFaults(const std::string& shot, int seed) {
    Dice chance(std::hash<std::string>()(shot) + seed);
    Trouble trouble = randomItem(troubles, chance);
    PlayedGame game;
    game.server.tamper = [&](int id, Json::List& body) {
        if (id == MS_C_LOGIN_RETURN || body.size() < 2 || chance.roll(0, 3) > 0) return;
        if (trouble == Trouble::Refusals && !isLogin(game, id)) body = {0, chance.roll(0, 1) ? 1004 : 1};
        if (trouble == Trouble::BadData)
            for (int changes = chance.roll(1, 4); changes > 0; --changes)
                falsify(body[chance.roll(1, int(body.size()) - 1)], chance);
    };
    openScreen(shot, game);

    for (int burst = 0; burst < bursts; ++burst) {
        if (burst == 1 && trouble == Trouble::LostConnection) game.server.breakConnections();
        if (burst == 1 && trouble == Trouble::ForcedOut)
            game.server.lord(lord).pushBody(MS_C_FORCE_OFFLINE, {0, 45});
        tapSomething(game, chance);
        if (burst % 8 == 7) game.touchRandomly(4, chance);
    }
    if (!canReturnHome(game, chance)) return false;
    game.enter("sunquan2");
    game.pass(1);
    return true;
}

} // namespace

int main(int count, char** words) {
    auto shots = shotsNamed(count > 1 ? words[1] : "");
    bool refused = count > 2 && words[2] == std::string_view("refused");
    int first = count > 2 ? std::atoi(words[2]) : 1, last = count > 3 ? std::atoi(words[3]) : first;
    if (shots.empty() || (!refused && (first < 1 || last < first)))
        return std::puts("badday NAMES [refused | FIRST_SEED [LAST_SEED]]"), 2;
    std::vector<Job> runs;
    for (const std::string& shot : shots) {
        if (refused) {
            runs.push_back({fmt::format("badday {} refused", shot), [=] { return refuseInTurn(shot); }});
            continue;
        }
        for (int seed = first; seed <= last; ++seed)
            runs.push_back(
                {fmt::format("badday {} {}", shot, seed), [=] { return playWithFaults(shot, seed); }});
    }
    if (runs.size() == 1) return !runs[0].run(); // a single run stays in this process, for debuggers
    int bad = runInParallel(runs);
    fmt::print("{} runs, {} failed\n", runs.size(), bad);
    return bad > 0;
}
