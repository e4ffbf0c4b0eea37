// Connects the battle's signals to sounds, music and the result screen. A pause halts only the ground and the
// HUD, so the connection to the server, toasts and the pause dialog keep running.
#include "game/Fight/BaseScene.h"

#include <limits>

#include "game/Audio/AudioUtil.h"
#include "game/Base/services.h"
#include "game/Fight/Battle.h"
#include "game/Fight/FightPauseLayer.h"
#include "game/Fight/FightResultLayer.h"
#include "game/Fight/FightUILayer.h"
#include "game/Fight/ground.h"
#include "game/Fight/marks.h"
#include "game/Fight/skills.h"
#include "game/Login/LoadingNewLayer.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace fight {
namespace {

/// The HUD and the result screen are drawn above the ground, but below the statistics, the waiting overlay
/// and the tips. Both constants are used as tag and as z.
constexpr int UILayer_Z = 10, resultTag = 20;

/// The figures to load: fighters, skill effects, the lights around a fighter who casts, the HUD and
/// the result screen.
std::vector<std::string> filesOf(const BattleData& record) {
    std::vector<std::string> files = figuresOf(record);
    files.insert(files.end(), {"Fight_Skill_001_lq", "Fight_Win_001_lq"});
    files.insert(files.end(), castLights.begin(), castLights.end());
    return files;
}

} // namespace

BaseScene::BaseScene(BattleData given, std::unique_ptr<LoadingNewLayer> overlay, DuelResult duelResult,
                     Back left)
    : record(std::move(given)),
      loading(add(std::move(overlay), layerLoading_Tag, layerLoading_Tag)),
      duelResult(std::move(duelResult)),
      left(std::move(left)),
      music(Stage::current().sound.music()) {
    loading->load(filesOf(*record), [this] { build(); });
}

BaseScene::~BaseScene() = default;

void BaseScene::onSceneEvent(SceneEvent event) {
    Scene::onSceneEvent(event);
    if (event != SceneEvent::Cleanup) return;
    life.restart();
    restoreMusic();
}

void BaseScene::build() {
    auto seed = std::uint32_t(clientDice().roll(0, std::numeric_limits<std::uint32_t>::max()));
    ground = &add<Ground>(table("SceneData").getDataById(record->m_SceneID).text("ScenceFileName"));
    auto script = story::CreateSceneScript(*record, *this);
    fought = &ground->addBattle(std::make_unique<Battle>(std::move(*record), seed, std::move(script)));
    record.reset();
    hud = &replaceChild(std::make_unique<FightUILayer>(*fought, [this] { OnPause(); }), UILayer_Z);

    life.keep(fought->sound.listen([](std::string_view file) { AudioUtil::current().playEffect(file); }));
    life.keep(fought->entered.listen([this] {
        AudioUtil::current().playBgm("music/battle");
        if (loading) loading->open();
    }));
    life.keep(fought->finished.listen([this] { showResult(); }));
    fought->InitPlayAndNpc();
    fought->begin();
}

void BaseScene::OnPause() {
    auto halt = [this](bool halted) { ground->setTreePaused(halted), hud->setTreePaused(halted); };
    auto resume = [halt] { halt(false); };
    if (CreateFightPauseLayer(life, resume, [this] { LeaveScene(); })) halt(true);
}

void BaseScene::restoreMusic() {
    // Also if the player has turned the music off: otherwise he would hear the battle music when he turns it
    // on again.
    Sound& sound = Stage::current().sound;
    music.empty() ? sound.stopMusic() : sound.playMusic(music);
}

void BaseScene::showResult() {
    restoreMusic(); // otherwise the battle music would continue during the victory sound and the rewards
    const BattleData& ended = fought->record;
    auto leave = life.guard([this, result = ended.m_FightResult] { LeaveBaseScene(result); });
    std::unique_ptr<Node> screen;
    if (ended.IsCityWarSingleScene()) {
        if (duelResult) screen = duelResult(leave);
    } else if (!ended.IsCityWarScene() && !ended.IsCGScene()) {
        screen = createFightResultLayer(*fought, leave, life.guard([this] { LeaveScene(); }));
    }
    if (!screen) return leave();
    showHud(false);
    replaceChild(std::move(screen), resultTag);
}

void BaseScene::LeaveBaseScene(FightResult result) {
    if (!left) return; // already leaving
    life.restart();
    fought->EndFight();
    int stars = result == FightResult::Won ? fought->record.GetBattleFight_Star() : -1;
    std::exchange(left, {})({fought->record.origin, result, stars});
    Stage::current().pop();
}

Node& BaseScene::root() { return ground->root(); }

void BaseScene::showHud(bool shown) { hud->ShowFightLayer(shown); }

void BaseScene::UISetPauseEnabled(bool enabled) { hud->SetPauseEnabled(enabled); }

} // namespace fight
