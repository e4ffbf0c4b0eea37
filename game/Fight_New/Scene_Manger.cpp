// Once a scene is entered, the stage owns it and deletes it when the player leaves.
#include "game/Fight_New/Scene_Manger.h"

#include "engine/log.h"

namespace cardfight {

void Scene_Manger::CreateScene(Scene_Type type, std::unique_ptr<Scene_FightUIObj> bar) {
    if (type != Scene_Type::Type_Base) return;
    LeaveBaseScene();
    created = std::make_unique<Scene_BaseScene>(std::move(bar));
}

void Scene_Manger::InitScenceData(const Team& team) {
    if (!created) return engine::log("InitScenceData:没有创建场景！！！");
    created->m_baseDB = Fun_InitTestFightData(team);
}

void Scene_Manger::EnterBaseScene() {
    if (!created || !created->m_baseDB) return engine::log("EnterBaseScene:没有创建场景！！！");
    entered = *created;
    engine::Stage::current().push(std::move(created));
}

void Scene_Manger::LeaveBaseScene() {
    if (entered) entered->Fun_LeaveScene();
}

} // namespace cardfight
