// No server starts these battles, so the client chooses at random what the monsters drop.
#include "game/Retired/unused/battle.h"

#include <utility>

#include "game/Base/services.h"
#include "game/Fight/Battle.h"
#include "game/Fight/FightServer.h"
#include "game/Fight/doors.h"
#include "game/Rules/rewards.h"
#include "game/serverDB/DataTable.h"

namespace fight {
namespace {

constexpr int usualChapter = 1, usualPoint = 5, mostPoints = 15;
constexpr int contest = 1000, contestPoints = 5;

SceneId sceneOf(int row) { return table("scence").getDataById(row).id<SceneId>("ID"); }

void drawDrops(BattleData& record) {
    for (int wave = 1; wave <= record.m_AllTimes; ++wave)
        for (FightPos pos : positionsOf(wave)) {
            auto& drops = record.m_dropList.emplace_back();
            if (auto list = record.GetTeamData(pos).m_DropItemID; list > 0)
                drops = getItemTableByDropId(list, clientDice());
        }
}

} // namespace

bool Trials::InitTestFightData(int scene, PointIndex point) {
    if (scene <= 0 || point.value < 1 || point.value > mostPoints) {
        scene = usualChapter;
        point = PointIndex(usualPoint);
    }
    auto record = fight::InitTestFightData(sceneOf(scene), point, getMatrixForFight());
    if (record) drawDrops(*record);
    return EnterBaseScene(life, std::move(record));
}

bool Trials::InitTestPKData(int scene, PointIndex point) {
    if (scene <= 0 || !point) {
        scene = contest;
        point = PointIndex(contests++ % contestPoints + 1);
    }
    return EnterBaseScene(life, fight::InitTestPKData(sceneOf(scene), point));
}

} // namespace fight

namespace story {

using namespace fight;

Step StopTeamPlay(int side) {
    return [side](Sequencer& play, Next next) {
        for (Combatant* one : play.battle().living(side)) {
            one->stopActions();
            one->play(Ani_stand);
        }
        next();
    };
}

Step CreatPlayerEffectEnter_NotFight(FightPos where, std::int64_t who, Light light, bool mirrored) {
    return [=](Sequencer& play, Next next) {
        engine::Figure& actor = CreatPlayer_NotFight(play, where, who);
        createEnterEffect(play, light, mirrored, GetiPosPosition(where), actor, std::move(next));
    };
}

} // namespace story
