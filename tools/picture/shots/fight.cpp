// Battles, their results, and story scenes.
#include "game/Scene/doors.h"
#include "tests/battles.h"
#include "tools/picture/shots.h"

namespace fight {

namespace {

/// Starts the next battle of the veteran's campaign. Every enemy in it drops an extra item.
Battle& nextPoint(PlayedGame& game) {
    game.enter();
    return startPoint(game, SceneId(10500), PointIndex(1), {}, [](BattleData& record) {
        ItemId item(205);
        for (auto& drops : record.m_dropList) drops.push_back({ItemId(++item.value), 2});
    });
}

void winAll(PlayedGame& game) {
    Battle& battle = *battleOf(game);
    int last = battle.record.m_AllTimes;
    winUntilWave(game, last);
    awaitWave(game, last);
    game.pass(4);
    killSide(battle, last);
}

void towardsBoss(PlayedGame& game, int point, double seconds) {
    game.enter();
    startTutorialBattle(game, point);
    winUntilWave(game, 3);
    game.pass(SceneEnterTime + seconds);
}

/// Plays a contest that ends with `result`, whatever the server has decided.
void contestEnding(PlayedGame& game, FightResult result) {
    game.enter();
    Battle& battle = challenge(game);
    battle.record.m_PKData.result = result;
    awaitWave(game, 1);
    game.pass(2);
    killSide(battle, result == FightResult::Won ? 1 : ownSide);
    game.waitFor("Button_next_level", 200);
    game.pass(2);
}

const Shots shots{
    {"battle",
     [](PlayedGame& game) {
         Battle& battle = nextPoint(game);
         for (Combatant* enemy : battle.fighters(1)) enemy->data.m_curblood = enemy->data.m_allblood *= 20;
         awaitWave(game, 1);
         game.tap("Image_enemy_click");
         game.waitFor("glow", 60);
         game.pass(1);
     }},
    {"battle-cast",
     [](PlayedGame& game) {
         playTo("battle", game);
         battleOf(game)->playEngine(FightPos(2), MaxEngine);
         battleOf(game)->UseEngineSkill(FightPos(2));
     }},
    {"battle-boxes",
     [](PlayedGame& game) {
         playTo("battle", game);
         for (FightPos enemy : {FightPos(6), FightPos(7)})
             battleOf(game)->PlayDamage(FightPos(1), enemy, 99999, false);
     }},
    {"battle-march", [](PlayedGame& game) { nextPoint(game), winUntilWave(game, 2), game.pass(2); }},
    {"battle-pause", [](PlayedGame& game) { playTo("battle", game), game.tap("CheckBox_Pause"); }},
    {"battle-win",
     [](PlayedGame& game) {
         nextPoint(game), winAll(game), game.waitFor("Button_next_level"), game.pass(4);
     }},
    {"battle-statistics",
     [](PlayedGame& game) { playTo("battle-win", game), game.tap("Button_see_data"), game.pass(1); }},
    {"battle-loss",
     [](PlayedGame& game) {
         Battle& battle = nextPoint(game);
         awaitWave(game, 1), killSide(battle, ownSide), game.waitFor("Button_next_level"), game.pass(1);
     }},
    {"battle-contest", [](PlayedGame& game) { game.enter(), challenge(game), game.pass(9); }},
    {"battle-contest-win", [](PlayedGame& game) { contestEnding(game, FightResult::Won); }},
    {"battle-contest-loss", [](PlayedGame& game) { contestEnding(game, FightResult::Lost); }},
    {"battle-tower",
     [](PlayedGame& game) { game.enter(), startPoint(game, SceneId(50100), PointIndex(8)), game.pass(4); }},
    {"battle-boss-machine", [](PlayedGame& game) { towardsBoss(game, 10803, .6); }},
    {"battle-boss-dragon", [](PlayedGame& game) { towardsBoss(game, 11109, .6); }},
    {"talk",
     [](PlayedGame& game) { game.enter(), story::createHeroTalkUI(game.life, TalkId(3000)), game.pass(1); }},
    {"talk-battle",
     [](PlayedGame& game) {
         game.enter(), startTutorialBattle(game, 2);
         game.waitFor("Panel_all"), game.tap("Image_dusk");
     }},
    {"talk-pointer",
     [](PlayedGame& game) {
         game.openLordCreation(), game.type("field_name", "云中君"), game.session.data.OPEN_GUIDE = false;
         game.tap("img_c3"), game.tap("btn_enter"), game.waitFor("Image_heroHead");
         startTutorialBattle(game, 2);
         while (!game.find("Panel_pointer")) tapThroughDialogue(game);
     }},
    {"film", [](PlayedGame& game) { game.enter(), story::playCg(game.life, {}, [] {}), game.pass(19); }},
    {"film-lord", [](PlayedGame& game) { playTo("film", game), game.pass(29); }},
};

} // namespace

} // namespace fight
