// The war's operations: the HUD with its dialogs, a city's button ring, and watching a siege.
#include "tests/warops.h"
#include "game/Network/PacketCmd.h"
#include "tools/picture/shots.h"

namespace warops {

static void troubled(PlayedGame& game) {
    openWarWithTeams(game);
    changeTeam(game, 0, [](TeamRecord& team) { team.TeamBloodCur = 45; });
    jail(game, 2, 425);
}

static void order(PlayedGame& game) {
    troubled(game);
    setCity(game, hanjiaTown, COUNTRY_TYPE_WEI, COUNTRYWAR_CITY_PEACE);
    openRing(game, hanjiaTown);
    game.tap("btn_js");
}

static void contested(PlayedGame& game) {
    openWarWithTeams(game);
    defendTown(game, 2, 14);
    openRing(game, guangduTown);
}

static void siege(PlayedGame& game) {
    contested(game);
    game.tap("btn_gz");
    game.pass(2);
}

static const Shots shots{
    {"war-hud", troubled},
    {"war-heal", [](PlayedGame& game) { troubled(game), game.tap("Image_Teamer1/Button_RecoveryBtn"); }},
    {"war-rewards", [](PlayedGame& game) { openWarWithTeams(game), game.tap("Button_Reward"); }},
    {"war-ring", contested},
    {"war-ring-peace", [](PlayedGame& game) { openWarWithTeams(game), openRing(game, hanjiaTown); }},
    {"war-retreat", [](PlayedGame& game) { contested(game), game.tap("btn_ct"); }},
    {"war-order", order},
    {"war-order-running", [](PlayedGame& game) { order(game), game.tap("Button_1"), game.pass(2); }},
    {"war-order-over",
     [](PlayedGame& game) {
         order(game);
         game.tap("Button_1"), game.pass(.6);
         addBattleResult(War::of(warLord(game)).order, {1, 3, 240, 60, {{CoinId(1), 5000}}});
         game.tap("Button_1");
         game.pass(.5);
     }},
    {"siege", siege},
    {"siege-crowded",
     [](PlayedGame& game) {
         openWarWithTeams(game);
         setCity(game, guangduTown, COUNTRY_TYPE_QUN, COUNTRYWAR_CITY_BURN);
         watchTown(game);
         std::vector<CityForce> attackers{
             {COUNTRY_TYPE_WEI, 128}, {COUNTRY_TYPE_SHU, 1024}, {COUNTRY_TYPE_WU, 36}};
         warLord(game).push(MS_C_LOOK_CITY_CORPS_NUM, attackers, COUNTRY_TYPE_QUN, 2048);
         game.pass(2);
     }},
    {"siege-duel",
     [](PlayedGame& game) {
         siege(game);
         for (auto widget : {"btn_3", "btn_back", "Image_Teamer2"}) game.tap(widget);
         game.waitFor("img_bg_result", 200);
         game.pass(1.5);
     }},
    {"siege-army", [](PlayedGame& game) { siege(game), game.tap("img_red"); }},
    {"siege-clone", [](PlayedGame& game) { siege(game), game.tap("btn_4"); }},
    {"siege-result",
     [](PlayedGame& game) {
         siege(game);
         pushResult(game, {1, 4, 380, 52, {{CoinId(1), 10000}, {CoinId(17), 40}}, {{ItemId(208), 2}}});
         game.pass(1.5);
     }},
    {"siege-tutorial",
     [](PlayedGame& game) {
         game.enter();
         war::CreateGuideGuanZhan(game.life, {}, {});
         game.pass(5.5);
     }},
};

} // namespace warops
