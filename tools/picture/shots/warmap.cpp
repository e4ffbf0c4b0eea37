// The map of the country war.
#include "tests/warmap.h"
#include "tools/picture/shots.h"

namespace warmap {

static void toMap(PlayedGame& game, CityId city = {}) {
    game.enter();
    goToWar(game, city);
    fillTeams(game);
    game.pass(.5);
}

static const Shots shots{
    {"warmap", [](PlayedGame& game) { toMap(game); }},
    {"warmap-march",
     [](PlayedGame& game) {
         toMap(game, CityId(103));
         for (auto [team, city] : {std::pair{0, 158}, {1, 98}, {2, 102}})
             warMap().PlayerMove(TeamId(team), CityId(city));
         game.pass(3.5);
     }},
    {"warmap-lock", [](PlayedGame& game) { toMap(game, CityId(145)); }},
    {"warmap-wei", [](PlayedGame& game) { toMap(game, CityId(34)); }},
    {"warmap-wu", [](PlayedGame& game) { toMap(game, CityId(190)); }},
    {"warmap-fog", [](PlayedGame& game) { toMap(game), tapCity(game, CityId(105)); }},
    {"warmap-radar", [](PlayedGame& game) { toMap(game), game.tap("Button_Radar"), game.pass(.5); }},
    {"warmap-blessings",
     [](PlayedGame& game) {
         toMap(game);
         for (auto widget : {"Button_Radar", "Button_Show", "Panel_CiFu/Image_Teamer2"}) game.tap(widget);
     }},
    {"warmap-pages",
     [](PlayedGame& game) {
         toMap(game);
         for (auto widget : {"Button_Radar", "Button_Show", "Image_Btn_YZ"}) game.tap(widget);
     }},
    {"warmap-tour",
     [](PlayedGame& game) {
         game.enter();
         war::Fun_CameraMoveByMainCity(game.life, [] {});
         game.pass(1);
     }},
};

} // namespace warmap
