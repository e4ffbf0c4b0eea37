// One step of each part of the tutorial.
#include "tests/tutorial.h"

#include "tools/picture/shots.h"

namespace tutorial {

static void followTo(PlayedGame& game, std::string_view path, bool fromTheStart = false) {
    Newcomer newcomer{game};
    newcomer.enter();
    if (!fromTheStart) newcomer.lord().main.Guide = 1, game.enter();
    newcomer.followTo(path);
    game.pass(1.3);
}

static const Shots shots{
    {"tutorial-town", [](PlayedGame& game) { followTo(game, "Panel_town", true); }},
    {"tutorial-siege", [](PlayedGame& game) { followTo(game, "btn_fight", true); }},
    {"tutorial-guardian",
     [](PlayedGame& game) {
         playTo("tutorial-siege", game);
         Newcomer{game}.followUntil([&] { return game.find("NewGuideArrival"); });
         game.pass(1);
     }},
    {"tutorial-tavern", [](PlayedGame& game) { followTo(game, "#14008"); }},
    {"tutorial-formation", [](PlayedGame& game) { followTo(game, "MatrixLayer/Image_Head_02"); }},
    {"tutorial-ring", [](PlayedGame& game) { followTo(game, "Button_Item"); }},
    {"tutorial-mission", [](PlayedGame& game) { followTo(game, "ListView_MissionList/#3/place_claim"); }},
    {"tutorial-campaign", [](PlayedGame& game) { followTo(game, "DungeonLayer/chapter/#1"); }},
    {"tutorial-equipment", [](PlayedGame& game) { followTo(game, "EquipOperateLayer/btn_qh"); }},
};

} // namespace tutorial
