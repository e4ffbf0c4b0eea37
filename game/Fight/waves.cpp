// The sequence of a battle: a wave starts and is decided by deaths or by the countdown; then comes the march
// to the next wave, or the cheers and the result.
#include <cmath>
#include <utility>

#include "engine/log.h"
#include "game/Fight/Battle.h"
#include "game/Fight/skills.h"

using namespace engine;

namespace fight {

namespace {
constexpr double enterTime = .2;
constexpr int marchTag = 2;
constexpr int movementsToCheer = 9; ///< figures with fewer movements cannot cheer

void march(Combatant& one, Vec goal) {
    if (!one.playing(Ani_run)) one.play(Ani_run);
    one.scale.x = std::copysign(one.scale.x, one.IsNpc() ? -1.f : 1.f);
    double seconds = (goal - one.position).length() / double(MaxPlayMoveSpeed);
    one.run(sequence(moveTo(seconds, goal), call([&one] { one.play(Ani_stand); })), marchTag);
}
} // namespace

void Battle::begin() { SetFightTimer(enterTime, &Battle::PlayerEnterScene); }

void Battle::SetFightTimer(double delay, void (Battle::*step)()) {
    nextStep = scheduler.after(delay, [this, step] { (this->*step)(); });
}

void Battle::PlayerEnterScene() {
    entered.publish();
    script->PlayerEnterScene();
}

void Battle::SetUi_EnemyInfo(int wave) {
    waveShown.publish(wave);
    aim(GetFightTarPos(record, fighterAt(ownSide, 1)));
}

/// The fighters and guardians of this wave, in the order of their turns.
std::vector<Combatant*> Battle::engaged() const {
    std::vector<Combatant*> all;
    for (int side : {ownSide, GetCurTimes()}) {
        for (Combatant* one : fighters(side)) all.push_back(one);
        if (Combatant* guardian = fighter(guardianOf(side))) all.push_back(guardian);
    }
    return all;
}

// A wave.

void Battle::StarFight_SenenSprite() {
    if (!script->StarFight(GetCurTimes())) StarFight();
}

void Battle::StarFight() {
    if (closed) return;
    // A fighter who was knocked far back may still be marching when the wave starts. He stops, and walks on
    // in his first turn.
    for (Combatant* one : living(ownSide))
        if (one->running(marchTag)) {
            one->stop(marchTag);
            one->play(Ani_stand);
        }
    record.m_bFightEnd = false;
    waveStarted.publish();
    countdown.publish(secondsLeft = FightTimeMax);
    ContinueFight();
    // If one side is empty from the start, no death will ever decide the wave, so the result is checked now.
    CheckFightResult(ownSide);
    CheckFightResult(GetCurTimes());
}

void Battle::ContinueFight() {
    if (GetFightEnd()) return;
    clock = scheduler.every(1, [this] { countDown(); });
    for (Combatant* one : engaged()) {
        one->stopTurns();
        one->SetFight(IsHufa(one->m_FightPos) ? Fight_hufa_Time : FightStarTimeinterval);
    }
}

void Battle::PauseFight() {
    clock.cancel();
    for (Combatant* one : engaged()) one->stopTurns();
    stopped.publish();
}

void Battle::countDown() {
    if (IsShowBlackLayer()) return;
    if (secondsLeft == 0)
        OnTimeOver();
    else
        countdown.publish(--secondsLeft);
}

void Battle::OnTimeOver() {
    SetFightResult(FightResult::Lost);
    EndFight();
}

void Battle::CheckFightResult(int side) {
    if (GetFightEnd() || !record.living(side).empty()) return;
    SetFightResult(side == ownSide ? FightResult::Lost : FightResult::Won);
    EndFight_SenenSprite();
}

void Battle::SetFightResult(FightResult result) {
    FightResult decided = record.m_PKData.result;
    if (decided != FightResult::None && decided != result) {
        engine::log("PK 战斗结果和服务器的不匹配");
        result = decided;
    }
    record.m_FightResult = result;
}

void Battle::EndFight_SenenSprite() {
    if (GetFightEnd()) return;
    record.m_bFightEnd = true;
    PauseFight();
    if (!script->EndFight(GetCurTimes())) EndFight();
}

void Battle::EndFight() {
    if (std::exchange(closed, true)) return;
    record.m_bFightEnd = true;
    PauseFight();
    waveEnded.publish();
    if (record.m_FightResult == FightResult::None) return;
    bool won = record.m_FightResult == FightResult::Won;
    if (won && record.m_curTimes < record.m_AllTimes)
        SetFightTimer(ApplyFightTime, &Battle::ApplicationFight);
    else if (won || record.IsPKScene())
        SetFightTimer(ShowCheersTime, &Battle::PlayCheers);
    else
        SetFightTimer(ShowFightResoutTime, &Battle::showResult);
}

// After a wave.

void Battle::ApplicationFight() {
    if (IsShowBlackLayer()) return SetFightTimer(ApplyFightTime, &Battle::ApplicationFight);
    skills->ClearEffectParm();
    closed = false;
    PlaySceneEnter(record.m_curTimes++);
}

void Battle::PlaySceneEnter(int won) {
    int next = won + 1;
    for (Combatant* one : living(ownSide)) {
        one->stopActions();
        one->endControlState();
        march(*one, GetiPosPosition(one->m_FightPos) + waveOffset(next));
    }
    for (Combatant* one : living(next)) {
        Vec goal = one->position;
        one->position.x += MaxMoveDistance;
        march(*one, goal);
    }
    // This wait is as long as a normal march. It has to be started after the marches, so that they end before
    // the wave starts.
    run(sequence(wait(SceneEnterTime), call([this] { StarFight_SenenSprite(); })));
    marching.publish(won);
    SetUi_EnemyInfo(next);
}

void Battle::PlayCheers() {
    for (Combatant* one : living(record.m_FightResult == FightResult::Won ? ownSide : GetCurTimes())) {
        if (one->movementCount() >= movementsToCheer)
            one->play(Ani_cheers);
        else
            engine::log("角色动画缺少动作");
    }
    SetFightTimer(ShowFightResoutTime - ShowCheersTime, &Battle::showResult);
}

} // namespace fight
