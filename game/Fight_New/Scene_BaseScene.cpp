// Everything that runs in the battle belongs to this scene, so leaving the scene ends it all.
#include "game/Fight_New/Scene_BaseScene.h"

#include <limits>

#include "game/Audio/AudioUtil.h"
#include "game/Base/services.h"
#include "game/Fight/ground.h"
#include "game/Fight/skills.h"
#include "game/Fight_New/Scene_BaseLogic.h"
#include "game/Fight_New/Scene_SkillUIObj.h"
#include "game/Login/LoadingNewLayer.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace cardfight {

static constexpr int UILayer_Z = 10; ///< below the loading screen and the tips
static constexpr double entranceDelay = .2;

void Scene_BaseScene::onSceneEvent(SceneEvent event) {
    Scene::onSceneEvent(event);
    if (event != SceneEvent::Enter || !m_baseDB || child(layerLoading_Tag)) return;
    auto files = fight::figuresOf(*m_baseDB);
    files.emplace_back(cardLights);
    auto& loading =
        replaceChild(std::make_unique<LoadingNewLayer>(LoadingNewLayer::TYPELOADING_BAR), layerLoading_Tag);
    loading.load(std::move(files), [this, &loading] { build(loading); });
}

void Scene_BaseScene::build(LoadingNewLayer& loading) {
    auto seed = std::uint32_t(clientDice().roll(0, std::numeric_limits<std::uint32_t>::max()));
    auto& ground =
        add<fight::Ground>(table("SceneData").getDataById(m_baseDB->m_SceneID).text("ScenceFileName"));
    logic = &ground.addNode(std::make_unique<Scene_BaseLogic>(std::move(*m_baseDB), seed));
    m_baseDB.reset();
    life.keep(logic->marching.listen([&ground] { ground.PlaySceneEnter(); }));
    life.keep(logic->shaken.listen([&ground] { fight::VibrationSceen(ground, fight::blowShakes); }));
    life.keep(logic->sound.listen([](std::string_view file) { AudioUtil::current().playEffect(file); }));
    life.keep(logic->finished.listen([this] {
        if (logic->record.IsCityWarScene()) Fun_LeaveScene();
    }));
    if (m_UIInterface) Fun_SetUIInterface(replaceChild(std::move(m_UIInterface), UILayer_Z));
    run(sequence(wait(entranceDelay), call([this, &loading] {
                     logic->BasePlayerEnterScene();
                     loading.open();
                 })));
}

void Scene_BaseScene::Fun_SetUIInterface(Scene_FightUIObj& bar) {
    bar.onCast = [this](SkillGroupCard& card, int merged) { logic->Fun_UI_UseSkill(card, merged); };
    bar.onLeave = [this] { Fun_LeaveScene(); };
    life.keep(logic->offered.listen([&bar](SkillGroupCard& card) { bar.Fun_AddSkill(card); }));
    life.keep(logic->generalDied.listen([&bar](GeneralId general) { bar.Fun_CheckListLife(general); }));
}

void Scene_BaseScene::Fun_LeaveScene() {
    if (onStage()) Stage::current().pop();
}

} // namespace cardfight
