// Announcements over the city, and the guide to the sources of items.
#include "game/Common/sources.h"
#include "game/Network/PacketCmd.h"
#include "tools/picture/shots.h"

namespace notices {

static void announce(PlayedGame& game) {
    game.enter();
    Player& lord = game.server.lord("liubei1");
    lord.push(MS_C_SYSTEM_NOTICE, 1, std::string("云中君"), 1, 10105);
    game.pass(3.5);
    lord.push(MS_C_CUSTOM_NOTICE, 23, std::string("新的国战任务已经发布，请各位主公为国出征！"));
    game.pass(1.5);
}

static void ask(PlayedGame& game, Source thing) {
    game.enter();
    sourcesWanted.publish(thing);
    game.pass(.4);
}

static const Shots shots{
    {"notices", announce},
    {"sources", [](PlayedGame& game) { ask(game, CoinId(10)), game.tap("ListView_g/1/img_item"); }},
    {"sources-copies", [](PlayedGame& game) { ask(game, CoinId(6)); }},
    {"sources-soul", [](PlayedGame& game) { ask(game, ItemId(36009)); }},
    {"sources-none", [](PlayedGame& game) { ask(game, CoinId(8)); }},
};

} // namespace notices
