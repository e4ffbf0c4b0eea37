// The contest, before and after a challenge, and its popups.
#include "game/Main/Arena/doors.h"
#include "game/Network/packet/arena.h"
#include "game/serverDB/arena.h"
#include "server/answers.h"
#include "server/world/standing.h"
#include "tests/battles.h"
#include "tools/picture/shots.h"

namespace contest {

static void visit(PlayedGame& game) {
    game.enter();
    contest::ShowCompetition();
    game.pass(.4);
}

static void fought(PlayedGame& game) {
    visit(game);
    game.tap("Panel_1/btn_role_compete");
    fightToTheEnd(game);
}

static void lost(PlayedGame& game) {
    Standing::of(game.server.lord("liubei1")).rank = 20;
    fought(game);
    game.tap("btn_mid_record");
}

/// Shows opponents with the longest names and numbers that must fit.
static void crowded(PlayedGame& game) {
    visit(game);
    Contest standing = *server_biwuDB;
    standing.EndTime = 3600;
    for (ContestOpponentRecord& rival : standing.opponents)
        rival.pName = "常山赵子龙在此", rival.pLevel = 100, rival.pFight = 99'999'999, rival.pRank += 100'000;
    game.server.refuseWith(Packet_GetCompetitionData, replyFields(standing).body);
    game.tap("btn_change");
}

static void share(PlayedGame& game) {
    playTo("contest-records", game);
    game.tap("btn_shared");
}

static const Shots shots{
    {"contest", visit},
    {"contest-risen", fought},
    {"contest-lost", lost},
    {"contest-crowded", crowded},
    {"contest-card", [](PlayedGame& game) { visit(game), game.tap("Panel_2/Panel_figure"); }},
    {"contest-own-card", [](PlayedGame& game) { visit(game), game.tap("img_general"); }},
    {"contest-rules", [](PlayedGame& game) { visit(game), game.tap("btn_mid_info"); }},
    {"contest-records", [](PlayedGame& game) { fought(game), game.pass(2), game.tap("btn_mid_record"); }},
    {"contest-share", share},
    {"contest-share-world", [](PlayedGame& game) { share(game), game.tap("btn_2"); }},
};

} // namespace contest
