// Battles are opened as in the game: with the built-in server's replies, except for the tutorial's battle,
// which needs none.
#include "tests/battles.h"

#include "game/Common/layers.h"
#include "game/Fight/BaseScene.h"
#include "game/Fight/FightServer.h"
#include "game/Network/packet/arena.h"
#include "game/Network/packet/dungeon.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/arena.h"

using namespace fight;

Battle* battleOf(PlayedGame& game) {
    auto* scene = dynamic_cast<BaseScene*>(game.stage.scene());
    return scene ? scene->battle() : nullptr;
}

Battle& awaitField(PlayedGame& game) {
    // Files load in real time, which can take many of the test's frames on a busy machine.
    game.waitUntil([&] { return battleOf(game) && !game.stage.scene()->child(layerLoading_Tag); }, 3600);
    return *battleOf(game);
}

Battle& startPoint(PlayedGame& game, SceneId scene, PointIndex point, Back back,
                   const std::function<void(BattleData&)>& change) {
    Packet_BattleBegin.ask(game.life, {scene, point}, [&](const BattleBegin& begin) {
        if (!change) return void(EnterBaseScene(game.life, begin, back));
        auto record = InitServerFightData(begin);
        if (record) change(*record);
        EnterBaseScene(game.life, std::move(record), back);
    });
    return awaitField(game);
}

Battle& challenge(PlayedGame& game, Back back) {
    Packet_GetCompetitionData.ask(game.life, {});
    game.waitUntil([] { return !server_biwuDB->opponents.empty(); });
    auto rival = server_biwuDB->opponents.front();
    Packet_GetPvpInfo.ask(
        game.life, {SceneId(globalParameter("BiWu", 1)), PointIndex(1), rival.pID, rival.pRank},
        [&](const ServerBattle& decided) { EnterBaseScene(game.life, decided, BattleKind::Contest, back); });
    return awaitField(game);
}

Battle& startTutorialBattle(PlayedGame& game, std::int64_t point, int scene, Back back) {
    auto record = InitCGFightData(PointId(point), getMatrixForFight());
    if (scene) record.value().m_SceneID = scene;
    EnterBaseScene(game.life, std::move(record), std::move(back));
    return awaitField(game);
}

void awaitWave(PlayedGame& game, int wave) {
    Battle& battle = *battleOf(game);
    game.waitUntil([&] { return battle.GetCurTimes() == wave && !battle.GetFightEnd(); });
}

void killSide(Battle& battle, int side) {
    for (Combatant* one : battle.living(side)) {
        auto facing = battle.record.living(battle.record.opposite(one->m_FightPos));
        battle.PlayDamage(facing.empty() ? one->m_FightPos : facing.front(), one->m_FightPos,
                          one->data.m_curblood + one->data.m_xishoudun, false);
    }
}

void winUntilWave(PlayedGame& game, int wave) {
    Battle& battle = *battleOf(game);
    for (int now = battle.GetCurTimes(); now < wave; ++now) {
        awaitWave(game, now);
        killSide(battle, now);
        game.waitUntil([&] { return battle.GetCurTimes() > now; });
    }
}

void fightToTheEnd(PlayedGame& game, const std::function<void(Battle&)>& change) {
    Battle& battle = awaitField(game);
    if (change) awaitWave(game, 1), change(battle);
    game.waitFor("Button_next_level", 300);
    game.pass(5);
    game.tap("Button_next_level");
}

std::string tapThroughDialogue(PlayedGame& game) {
    game.waitFor("Panel_all", 120);
    std::string said;
    while (game.find("Panel_all")) {
        for (const std::string& words : game.texts("Panel_all")) said += words;
        game.tap("Image_dusk");
    }
    game.pass(.2);
    return said;
}
