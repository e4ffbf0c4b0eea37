// The campaign: early and late chapters, the elite map, the activity dungeons, and their dialogs.
#include "game/Main/Dungeon/doors.h"
#include "server/world/progress.h"
#include "tools/picture/shots.h"

namespace campaign {

/// Opens the campaign of a lord who has won the first `chapters` chapters, and the first `points` battles of
/// the next chapter.
static void visit(PlayedGame& game, int chapters, int points, DungeonsType tab = DungeonsType::Normal) {
    Player& lord = game.server.lord("liubei1");
    Progress& progress = Progress::of(lord);
    for (int chapter = 0; chapter < std::ssize(progress.normal); ++chapter) {
        auto& all = progress.normal[chapter].Point;
        for (int i = 0; i < std::ssize(all); ++i)
            all[i].Stars = chapter < chapters || (chapter == chapters && i < points) ? 3 - i / 3 % 3 : -1;
    }
    if (chapters == 0) lord.main.level = 1;
    for (int i = 0; i < chapters - 4; ++i) progress.elite[0].Point[i].Stars = 3 - i % 3;
    game.enter();
    campaign::ShowDungeon(tab);
    game.pass(1);
}

static void sweep(PlayedGame& game) {
    playTo("campaign-point", game);
    game.tap("Button_Fight_10");
    game.waitFor("Image_Done");
    game.pass(.5);
}

static const Shots shots{
    {"campaign", [](PlayedGame& game) { visit(game, 4, 7); }},
    {"campaign-first", [](PlayedGame& game) { visit(game, 0, 0); }},
    {"campaign-snow", [](PlayedGame& game) { visit(game, 5, 11); }},
    {"campaign-fire", [](PlayedGame& game) { visit(game, 10, 13); }},
    {"campaign-point",
     [](PlayedGame& game) { visit(game, 4, 7), game.tap("point_3/pointImg"), game.pass(2); }},
    {"campaign-point-once", [](PlayedGame& game) { visit(game, 0, 0), game.tap("point_1/pointImg"); }},
    {"campaign-sweep", sweep},
    {"campaign-elite", [](PlayedGame& game) { visit(game, 6, 0, DungeonsType::Elite); }},
    {"campaign-elite-point",
     [](PlayedGame& game) { playTo("campaign-elite", game), game.tap("point_2/pointImg"), game.pass(2); }},
    {"campaign-activities", [](PlayedGame& game) { visit(game, 4, 0, DungeonsType::Activity); }},
    {"campaign-difficulties",
     [](PlayedGame& game) { playTo("campaign-activities", game), game.tap("Image_Act_4"); }},
};

} // namespace campaign
