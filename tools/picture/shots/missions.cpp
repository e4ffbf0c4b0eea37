// The five tabs of the missions, and a chest for the daily score.
#include "game/Main/MissionNormal/doors.h"
#include "game/Network/PacketCmd.h"
#include "tools/picture/shots.h"

namespace missions {

static void visit(PlayedGame& game, MissionKind tab) {
    game.enter();
    missions::ShowMissions(tab);
    game.pass(.4);
}

static void daily(PlayedGame& game) {
    visit(game, Mission_Daily);
    Player& lord = game.server.lord("liubei1");
    lord.push(MS_C_NOTIFY_TASK_UPDATE, 0, Mission_Daily, 3, FinishedNotReceived, 501, 1, 0, 0);
    lord.push(MS_C_NOTIFY_TASK_UPDATE, 0, Mission_Daily, 4, HaveReceived, 104, 1, 0, 0);
    lord.push(MS_C_DALIY_TREASURE_STATE_CHANGE, 0, HaveReceived, 45);
    lord.push(MS_C_DALIY_TREASURE_STATE_CHANGE, 1, FinishedNotReceived, 45);
    game.pass(.4);
}

static void lowLord(PlayedGame& game) {
    game.server.lord("liubei1").main.level = 9;
    visit(game, Mission_MainLine);
    game.shown<engine::ListView>("ListView_MissionList_MainLine")->toEnd();
    game.pass(.4);
}

static void noLegion(PlayedGame& game) {
    game.server.lord("liubei1").main.nCorps = {};
    visit(game, Mission_Corps);
}

static const Shots shots{
    {"missions", daily},
    {"missions-chest", [](PlayedGame& game) { daily(game), game.tap("Image_Box_2"); }},
    {"missions-main", [](PlayedGame& game) { visit(game, Mission_MainLine); }},
    {"missions-locked", lowLord},
    {"missions-war", [](PlayedGame& game) { visit(game, Mission_CountryWar); }},
    {"missions-legion", [](PlayedGame& game) { visit(game, Mission_Corps); }},
    {"missions-no-legion", noLegion},
    {"missions-special", [](PlayedGame& game) { visit(game, Mission_Special); }},
};

} // namespace missions
