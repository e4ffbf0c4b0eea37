// A test scene for the older HUD, which no battle uses any more. It runs a real battle, passes the battle's
// values to the HUD, and shows the older result dialog at the end.
#include <fmt/format.h>

#include <algorithm>

#include "game/Audio/AudioUtil.h"
#include "game/Base/services.h"
#include "game/Fight/Battle.h"
#include "game/Fight/FightPauseLayer.h"
#include "game/Fight/cards.h"
#include "game/Fight/ground.h"
#include "game/Fight_New/rules.h"
#include "game/Retired/FightLayer.h"
#include "game/Retired/FightResult.h"
#include "game/Test/scenes.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace developer {
namespace {

constexpr int hudTag = 10;
constexpr ItemId sampleDrop{208};

class OlderHudScene : public Scene {
public:
    explicit OlderHudScene(fight::BattleData record)
        : ground(add<fight::Ground>(table("SceneData").getDataById(record.m_SceneID).text("ScenceFileName"))),
          battle(ground.addBattle(
              std::make_unique<fight::Battle>(std::move(record), clientDice().roll(0, 9999)))),
          hud(replaceChild(std::make_unique<retired::FightLayer>(battle, [this] { pause(); }), hudTag)) {
        for (auto* signal : {&battle.joined, &battle.UpFighterBlood, &battle.UpFighterEngine})
            life.keep(signal->listen([this](fight::Combatant& one) { report(one); }));
        life.keep(battle.waveShown.listen([this](int wave) {
            hud.SetFightTitleAround(fmt::format("{}/{}", wave, battle.record.m_AllTimes));
        }));
        life.keep(battle.countdown.listen([this](int seconds) {
            // The battle's countdown pauses during skills, but the HUD has a countdown of its own, which does
            // not. So the HUD's is restarted whenever the battle's changes.
            hud.StopFightDelayTime();
            hud.SetFightDelayTime(seconds);
        }));
        life.keep(battle.stopped.listen([this] { hud.StopFightDelayTime(); }));
        life.keep(battle.dropped.listen([this](Vec point, ItemId item) { hud.AddBox(point, item); }));
        life.keep(battle.TakeAllBox.listen([this] { hud.TakeAllBox(); }));
        life.keep(battle.sound.listen([](std::string_view file) { AudioUtil::current().playEffect(file); }));
        life.keep(battle.finished.listen([this] {
            retired::ShowResultDly(life, battle.record.m_FightResult == fight::FightResult::Won, leave);
        }));
        hud.SetFightTitleMoney("0");
        hud.SetFightTitleBox(0);
        battle.InitPlayAndNpc();
        battle.begin();
    }

private:
    static void leave() { Stage::current().pop(); }

    void onSceneEvent(SceneEvent event) override {
        Scene::onSceneEvent(event);
        if (event != SceneEvent::Cleanup) return;
        life.restart();
        hud.StopFightDelayTime();
    }

    void report(const fight::Combatant& one) {
        if (one.IsNpc() || fight::IsHufa(one.m_FightPos)) return;
        hud.SetFightPower(one.m_FightPos, float(std::min(one.data.m_engine, fight::MaxEngine)),
                          fight::headOf(one.data).picture);
        hud.SetFightHp(one.m_FightPos, float(100 * one.data.share()));
    }

    void pause() {
        hud.StopFightDelayTime();
        ground.setTreePaused(
            fight::CreateFightPauseLayer(life, [this] { ground.setTreePaused(false); }, leave));
    }

    fight::Ground& ground;
    fight::Battle& battle;
    retired::FightLayer& hud;
    Life life;
};

} // namespace

void createTestOlderHud(Life&) {
    auto record = cardfight::Fun_InitTestFightData(cardfight::fullTeam);
    if (!record) return;
    record->m_dropList.assign(fight::MaxTeamPlayCount * fight::MaxWaves, {{sampleDrop, 1}});
    Stage::current().push(std::make_unique<OlderHudScene>(std::move(*record)));
}

} // namespace developer
