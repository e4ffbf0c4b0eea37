// The default script of a battle. It belongs to the battle, not to the scene, because everything it does can
// change the outcome.
#include "game/Fight/script.h"

#include <cmath>

#include "game/Fight/Battle.h"

using namespace engine;

namespace fight {

bool SceneScript::EndFight(int) {
    TeamPlayRecovery();
    battle().TakeAllBox.publish();
    return false;
}

void SceneScript::BasePlayerEnterScene() {
    constexpr double seconds = SceneEnterTime / 2;
    for (int side : {ownSide, 1})
        for (Combatant* one : battle().living(side)) {
            Vec way{(one->IsNpc() ? -MaxMoveDistance : MaxMoveDistance) / 2, 0};
            one->position -= way;
            one->play(Ani_run);
            one->run(sequence(moveBy(seconds, way), call([one] { one->play(Ani_stand); })));
        }
    battle().run(sequence(wait(seconds), call([this] { battle().StarFight_SenenSprite(); })));
}

void SceneScript::StopPlayerEnterScene() {
    constexpr double moment = .5;
    battle().run(sequence(wait(moment), call([this] { battle().StarFight_SenenSprite(); })));
}

void SceneScript::TeamPlayRecovery() {
    for (Combatant* one : battle().living(ownSide)) {
        double heal = std::floor(one->data.m_allblood * double(one->data.m_blood_back) * 0.01);
        battle().PlayDamage(one->m_FightPos, one->m_FightPos, 0 - heal, false);
        battle().playEngine(one->m_FightPos, one->data.m_engine_back);
    }
}

void SceneScript::PlayDropItem(FightPos dead, FightPos killer) {
    if (!IsNpc(dead)) return;
    payForKill(killer);
    Vec place = battle().fighter(dead)->position - waveOffset(battle().GetCurTimes());
    for (ItemAmount drop : battle().record.GetFightDropList(dead)) {
        battle().AddDropData(drop);
        battle().dropped.publish(place, drop.id);
    }
}

void SceneScript::payForKill(FightPos killer) {
    if (!battle().record.IsDie(killer)) battle().playEngine(killer, Kill_Engine_Back);
}

} // namespace fight
