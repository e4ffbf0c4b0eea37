// The generals: their list, each page of their details, and the popups for summoning, new jobs and levels.
#include "game/Main/HeroUpgrade/doors.h"
#include "game/Main/Wujiang/doors.h"
#include "tools/picture/shots.h"

namespace generals {

namespace {

void list(PlayedGame& game) {
    game.server.lord("liubei1").addItem(ItemId(36014), 200);
    game.enter();
    generals::ShowGeneralList();
    game.pass(.4);
}

/// Gives one of the lord's generals some training and opens his details. `which` is his index.
void pages(PlayedGame& game, std::size_t which, std::initializer_list<const char*> taps = {}) {
    Player& lord = game.server.lord("liubei1");
    GeneralRecord& general = lord.generals.at(which);
    general.Star = 3;
    general.danyaoindex = 4;
    general.fate[1][0] = 9999;
    game.enter();
    generals::ShowGeneralOpt(general.Grid);
    game.pass(.4);
    for (const char* path : taps) game.tap(path);
}

void jobs(PlayedGame& game, std::initializer_list<const char*> taps = {}) { pages(game, 0, taps); }

/// A lord with a long name, all pills and all destiny stars.
void mastered(PlayedGame& game) {
    Player& lord = game.server.lord("liubei1");
    lord.main.name = "诸葛孔明卧龙先生";
    lord.main.level = 100;
    lord.generals[0].Star = 6;
    lord.generals[0].danyaoLv = lord.generals[0].danyaoindex = 9;
    game.enter();
    generals::ShowGeneralOpt(generals::lordsGrid);
    game.pass(.4);
    game.tap("box_danyao");
    game.tap("Button_JinJie");
}

void rise(PlayedGame& game, int level) {
    game.enter();
    heroupgrade::showUpLayer(level);
    game.waitFor("HeroUpGrade/Button_return");
    game.pass(.3);
}

void enable(PlayedGame& game) {
    jobs(game, {"ListView_Job/1", "Button_Activite"});
    game.waitFor("Label_Close");
    game.tap("HeroArmatureLayer/Panel_Armature");
    game.tap("Button_StartUp");
    game.waitFor("Button_OK");
}

const Shots shots{
    {"generals", list},
    {"generals-guardians", [](PlayedGame& game) { list(game), game.tap("box_wujianglist_hufa"); }},
    {"generals-summon", [](PlayedGame& game) { list(game), game.tap("img_item0_wj"); }},
    {"generals-summoned",
     [](PlayedGame& game) {
         playTo("generals-summon", game), game.tap("Button_Confrim"), game.waitFor("Button_OK");
     }},
    {"general", [](PlayedGame& game) { pages(game, 6, {"box_attr"}); }},
    {"general-guardian", [](PlayedGame& game) { pages(game, 12); }},
    {"general-tallest",
     [](PlayedGame& game) { game.server.lord("liubei1").addGeneral(GeneralId(7004)), pages(game, 13); }},
    {"general-mastered", mastered},
    {"general-relations", [](PlayedGame& game) { pages(game, 1, {"box_yf"}); }},
    {"general-level", [](PlayedGame& game) { pages(game, 3); }},
    {"general-level-up", [](PlayedGame& game) { pages(game, 3, {"Button_Lv5"}); }},
    {"general-pills", [](PlayedGame& game) { pages(game, 2, {"box_danyao"}), game.hold("Image_DanYao_2"); }},
    {"general-pill", [](PlayedGame& game) { pages(game, 2, {"box_danyao", "Image_DanYao_5"}); }},
    {"general-destiny", [](PlayedGame& game) { pages(game, 4, {"box_tm"}), game.hold("Image_Fate_Blue_6"); }},
    {"jobs", [](PlayedGame& game) { jobs(game); }},
    {"jobs-dormant", [](PlayedGame& game) { jobs(game, {"ListView_Job/2"}); }},
    {"jobs-explain", [](PlayedGame& game) { jobs(game, {"Button_JobExplain"}); }},
    {"jobs-activate",
     [](PlayedGame& game) { jobs(game, {"ListView_Job/1", "Button_Activite"}), game.pass(.4); }},
    {"jobs-enable", enable},
    {"jobs-advance", [](PlayedGame& game) { jobs(game, {"Button_Upgrade"}), game.pass(.4); }},
    {"lord-level", [](PlayedGame& game) { rise(game, 10); }},
    {"lord-level-small", [](PlayedGame& game) { rise(game, 99); }},
};

} // namespace

} // namespace generals
