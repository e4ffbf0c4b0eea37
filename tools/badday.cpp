// Goes the ways of `picture screen` on a bad day, and then taps about. The game may say and show what it
// likes, but it must neither crash nor hang. Best run from the sanitized build:
//     badday all            every screen on one day each
//     badday 'shop*' 1 50   these on the days 1 to 50; the same number is the same day again
// Each day is a process of its own, so that one run tells all that end badly.
#include <fmt/core.h>

#include <cstdlib>

#include "game/Network/PacketCmd.h"
#include "tools/picture/apart.h"
#include "tools/picture/shots.h"

using namespace engine;

namespace {

enum class Trouble { Lies, Refusals, CutLine, ForcedOut };
constexpr Trouble troubles[] = {Trouble::Lies,    Trouble::Refusals, Trouble::Lies,
                                Trouble::CutLine, Trouble::Lies,     Trouble::ForcedOut};
constexpr double loginSeconds = .1; ///< a refused login would end the day before it began
constexpr int bursts = 32;
constexpr auto lord = "liubei1";

template <class List>
auto& anyOf(List& list, Dice& chance) {
    return list[chance.roll(0, int(std::size(list)) - 1)];
}

/// Well-formed, but not what a sane server would say.
void falsify(Json& value, Dice& chance) {
    static constexpr std::int64_t odd[] = {0, -1, 1, 2, 7, 100, 255, 99999, -99999, INT32_MAX, INT32_MIN};
    if (value.list().empty()) {
        value = value.isText() && !value.whole() ? Json("|size|999|龙\n%s{}") : Json(anyOf(odd, chance));
        return;
    }
    Json::List& list = value.edit();
    switch (chance.roll(0, 19)) {
        case 0: return list.clear();
        case 1: return list.pop_back();
        case 2: return list.push_back(Json(list.front()));
        default: return falsify(anyOf(list, chance), chance);
    }
}

void collectTouchable(Node& node, std::vector<Vec>& places) {
    if (!node.visible) return;
    Vec place = node.toStage().around(node.area()).middle();
    if (node.touchable && Stage::current().screen().contains(place)) places.push_back(place);
    for (auto& child : node.children()) collectTouchable(*child, places);
}

/// Aimed taps get further than blind ones. What lies in front is collected last, and is tried most.
void tapSomething(PlayedGame& game, Dice& chance) {
    std::vector<Vec> places;
    collectTouchable(*game.stage.scene(), places);
    if (places.empty()) return;
    int last = int(places.size()) - 1;
    game.tap(places[chance.roll(chance.roll(0, last), last)]);
}

void live(const std::string& shot, int day) {
    Dice chance(std::hash<std::string>()(shot) + day);
    Trouble trouble = anyOf(troubles, chance);
    PlayedGame game;
    game.allowFault("");
    game.server.tamper = [&](int id, Json::List& body) {
        if (id == MS_C_LOGIN_RETURN || body.size() < 2 || chance.roll(0, 3) > 0) return;
        if (trouble == Trouble::Refusals && game.stage.scheduler.now() > loginSeconds)
            body = {0, chance.roll(0, 1) ? 1004 : 1};
        if (trouble == Trouble::Lies)
            for (int lies = chance.roll(1, 4); lies > 0; --lies)
                falsify(body[chance.roll(1, int(body.size()) - 1)], chance);
    };
    try {
        playTo(shot, game);
    } catch (const std::runtime_error&) { // the driver found no way on: the day goes on from where it is
    }

    for (int burst = 0; burst < bursts; ++burst) {
        if (burst == 1 && trouble == Trouble::CutLine) game.server.cut();
        if (burst == 1 && trouble == Trouble::ForcedOut)
            game.server.lord(lord).pushBody(MS_C_FORCE_OFFLINE, {0, 45});
        tapSomething(game, chance);
        if (burst % 8 == 7) game.fumble(4, chance);
    }
    game.server.tamper = {};
    game.enter("sunquan2");
    game.pass(1);
}

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::puts("badday NAMES [FIRST DAY [LAST DAY]]"), 2;
    auto shots = shotsNamed(words[1]);
    int first = count > 2 ? std::atoi(words[2]) : 1, last = count > 3 ? std::atoi(words[3]) : first;
    if (shots.size() == 1 && first == last) return live(shots[0], first), 0; // for a debugger

    std::vector<Errand> days;
    for (int day = first; day <= last; ++day)
        for (const std::string& shot : shots)
            days.push_back({fmt::format("badday {} {}", shot, day), [=] { return live(shot, day), true; }});
    int bad = runApart(days);
    fmt::print("{} days, {} ended badly\n", days.size(), bad);
    return bad > 0 || days.empty();
}
