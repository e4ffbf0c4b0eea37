// Each fighter repeats one sequence: target the nearest enemy, cast the oldest queued card (or use the plain
// attack if there is none), play its animation, wait. Unlike in the real battle, targets and damage are
// decided only when the blow lands.
#include "game/Fight_New/Scene_BaseLogic.h"

#include <algorithm>
#include <cmath>

#include "engine/log.h"
#include "engine/stage.h"
#include "game/Fight_New/skills.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace cardfight {
namespace {

using fight::ownSide, fight::MaxMoveDistance, fight::SceneEnterTime;
using enum fight::Ani_Def_Key;

constexpr double retryTime = .1, cardRollTime = 1;
constexpr int cardRoll = 1; ///< tag of the action that offers cards
constexpr float furthestTarget = 10000;
constexpr int frontRowZ = 10, EffectLayer_Z = 1001;
constexpr fight::EffectId healEffect{15};

bool isSkill(SkillSlot slot) { return slot >= SkillSlot::Attack && slot <= SkillSlot::Engine; }

} // namespace

Scene_BaseLogic::Scene_BaseLogic(BattleData given, std::uint32_t seed)
    : record(std::move(given)),
      m_SkillGroup(Fun_SetSkillGroup(record)),
      effects(*this, [this](int) { shaken.publish(); }),
      dice(record, seed),
      m_DamageLayer(add(std::make_unique<Node>(), EffectLayer_Z, -1)) {
    for (int side = ownSide; side <= record.m_AllTimes; ++side) {
        for (FightPos pos : fight::positionsOf(side)) addFighter(pos);
        addFighter(fight::guardianOf(side));
    }
}

void Scene_BaseLogic::addFighter(FightPos pos) {
    if (!record.GetTeamData(pos)) return;
    auto& one = add<Scene_PlayObj>(pos, record.GetTeamData(pos));
    figures[pos] = &one;
    if (fight::IsHufa(pos)) { // guardians take no part
        one.z = fight::Fight_hufa_Z;
        one.position = {Stage::design.width / 2, Stage::design.height / 2};
        one.visible = false;
        return;
    }
    int slot = fight::slotOf(pos);
    one.z = (slot % 2 == 0 ? frontRowZ : 0) + slot + (one.Fun_IsNpc() ? 0 : 1);
    one.position = fight::GetiPosPosition(pos) + fight::waveOffset(std::max(1, fight::sideOf(pos)));
    if (one.Fun_IsNpc()) one.scale.x = -1;
    one.onBlow = [this, &one](std::optional<Vec> muzzle) { OnDamageLogic(one, muzzle); };
    one.onCastOver = [this, &one] { ObjUseStackSkill(one); };
    one.onShake = [this] { shaken.publish(); };
}

std::vector<Scene_PlayObj*> Scene_BaseLogic::living(int side) const {
    std::vector<Scene_PlayObj*> found;
    for (FightPos pos : record.living(side)) found.push_back(&fighter(pos));
    return found;
}

// Waves.

void Scene_BaseLogic::BasePlayerEnterScene() {
    for (int side : {ownSide, record.m_curTimes})
        for (Scene_PlayObj* one : living(side)) {
            Vec goal = one->position;
            one->position.x += MaxMoveDistance * (one->Fun_IsNpc() ? .5f : -.5f);
            runTo(*one, goal, SceneEnterTime / 2);
        }
    Fun_SetFightTimer(SceneEnterTime / 2, [this] { StarFight(); });
}

void Scene_BaseLogic::runTo(Scene_PlayObj& runner, Vec goal, double seconds) {
    runner.Fun_play_Key(Ani_run);
    runner.run(sequence(moveTo(seconds, goal), call([&runner] {
                            // A fighter who was knocked back arrives late. If he is already attacking, do not
                            // interrupt his animation.
                            if (runner.playing(Ani_run)) runner.Fun_play_Key(Ani_stand);
                        })));
}

void Scene_BaseLogic::Fun_SetFightTimer(double delay, std::function<void()> step) {
    run(sequence(wait(delay), call(std::move(step))));
}

void Scene_BaseLogic::StarFight() {
    record.m_bFightEnd = false;
    for (int slot = 1; slot <= fight::MaxTeamPlayCount; ++slot)
        for (int side : {ownSide, record.m_curTimes})
            if (FightPos pos = fight::fighterAt(side, slot); !record.IsDie(pos))
                SetFight(fighter(pos), fight::FightStarTimeinterval);
    StarSkillTimer();
    CheckFightResult(ownSide); // damage over time may have killed the last general during the march
}

void Scene_BaseLogic::StarSkillTimer() {
    auto roll = [this] { return int(dice.pick(100)) + 1; };
    auto offer = [this, roll] {
        int groupRoll = roll();
        for (SkillGroupCard* card : Skilltick(m_SkillGroup, groupRoll, roll())) offered.publish(*card);
    };
    run(every(cardRollTime, offer), cardRoll);
}

void Scene_BaseLogic::CheckFightResult(int side) {
    if (record.m_bFightEnd || !record.living(side).empty()) return;
    record.m_FightResult = side == ownSide ? fight::FightResult::Lost : fight::FightResult::Won;
    EndFight();
}

void Scene_BaseLogic::EndFight() {
    record.m_bFightEnd = true;
    for (int side : {ownSide, record.m_curTimes})
        for (Scene_PlayObj* one : living(side)) {
            one->stop(fight::FightTimeIagID);
            one->lifeBar.SetAnimationUiVisible(false);
        }
    stop(cardRoll);
    bool won = record.m_FightResult == fight::FightResult::Won;
    if (won && record.m_curTimes < record.m_AllTimes) {
        Fun_SetFightTimer(fight::ApplyFightTime, [this] { Fun_PlaySceneEnter(); });
        return;
    }
    if (won || Fun_IsPKScene()) Fun_SetFightTimer(fight::ShowCheersTime, [this] { Fun_PlayCheers(); });
    Fun_SetFightTimer(fight::ShowFightResoutTime, [this] { finished.publish(); });
}

void Scene_BaseLogic::Fun_PlaySceneEnter() {
    int wave = ++record.m_curTimes;
    for (Scene_PlayObj* one : living(ownSide)) {
        Vec goal = fight::GetiPosPosition(one->pos) + fight::waveOffset(wave);
        runTo(*one, goal, std::abs(goal.x - one->position.x) / fight::MaxPlayMoveSpeed);
    }
    for (Scene_PlayObj* one : living(wave)) {
        Vec goal = one->position;
        one->position.x += MaxMoveDistance;
        runTo(*one, goal, SceneEnterTime);
    }
    marching.publish();
    Fun_SetFightTimer(SceneEnterTime, [this] { StarFight(); });
}

void Scene_BaseLogic::Fun_PlayCheers() {
    for (Scene_PlayObj* one : living(ownSide)) one->Fun_play_Key(Ani_cheers);
}

// Steps and cards.

void Scene_BaseLogic::SetFight(Scene_PlayObj& one, double delay) {
    auto step = [this, &one] {
        if (!one.Fun_IsDie()) one.Fun_ISCanUseSkill() ? OnFightLogic(one) : SetFight(one, retryTime);
    };
    one.stop(fight::FightTimeIagID);
    one.run(sequence(wait(delay), call(step)), fight::FightTimeIagID);
}

void Scene_BaseLogic::OnFightLogic(Scene_PlayObj& one) {
    if (record.m_bFightEnd) return;
    one.Fun_ClearDamageLogic();
    Attack& attack = one.m_FightDataParm;
    attack.m_iTarpos = GetFightTarObj(one.pos);
    if (!attack.m_iTarpos) return;
    if (!one.Fun_GetskillFromStack()) attack.m_iSkillIndex = SkillSlot::Attack;
    startMovement(one);
    SetFight(
        one, isSkill(attack.m_iSkillIndex) ? one.m_baseDB.skill(attack.m_iSkillIndex).m_timecd : retryTime);
}

bool Scene_BaseLogic::Fun_UI_UseSkill(SkillGroupCard& card, int merged) {
    if (merged >= Type_SingleClear && merged <= Type_TripleClear) card.m_iCount = merged;
    if (record.m_bFightEnd) return false;
    if (record.IsDie(card.m_pObj)) return true;
    Scene_PlayObj& general = fighter(card.m_pObj);
    general.Fun_AddskillToStack(card);
    if (general.Fun_ISCanUseSkill()) OnFightLogic(general);
    return true;
}

void Scene_BaseLogic::ObjUseStackSkill(Scene_PlayObj& one) {
    if (!record.m_bFightEnd && one.Fun_GetskillFromStack()) startMovement(one);
}

void Scene_BaseLogic::startMovement(Scene_PlayObj& one) {
    SkillSlot slot = one.m_FightDataParm.m_iSkillIndex;
    if (!isSkill(slot)) return log("card battle: {} has no skill {}", one.m_baseDB.m_TempID, int(slot));
    int shown = one.m_baseDB.skill(slot).m_skillresid;
    if (shown <= 0) return;
    TableRow row = table("SkillData").getDataById(shown);
    if (!row) return log("card battle: no presentation {} for {}", shown, one.m_baseDB.m_TempID);
    one.play(row.text("ActName"));
    PlaySound(row.text("Audio_Skill"));
}

fight::Places Scene_BaseLogic::places() const {
    return [this](FightPos pos) { return fighter(pos).position; };
}

FightPos Scene_BaseLogic::GetFightTarObj(FightPos pos) const {
    if (Fun_IsPKScene()) return fight::GetFightTarPos(record, pos);
    FightPos nearest = fight::GetFightTarPosByDis(record, pos, places());
    bool inSight = nearest && (fighter(nearest).position - fighter(pos).position).length() < furthestTarget;
    return inSight ? nearest : FightPos();
}

// Blows.

void Scene_BaseLogic::OnDamageLogic(Scene_PlayObj& one, std::optional<Vec> muzzle) {
    Attack& attack = one.m_FightDataParm;
    SkillSlot slot = attack.m_iSkillIndex;
    if (record.m_bFightEnd) return;
    if (!isSkill(slot)) return log("card battle: {} has no skill {}", one.m_baseDB.m_TempID, int(slot));
    settleAngerAndEngine(one.m_baseDB, slot);
    fight::OnFightDamageLogic_0(attack, record, slot, places(), dice);
    rollDamage(attack, record, one.m_iSkillRate, dice);
    if (FightPos next = GetFightTarObj(one.pos); next && record.IsDie(attack.m_iTarpos))
        attack.m_iTarpos = next;
    playSkill(*this, attack, muzzle);
}

void Scene_BaseLogic::PlayDamage(Scene_PlayObj& target, double amount) {
    if (target.Fun_IsDie()) return;
    FighterData& data = target.m_baseDB;
    double absorbed = std::clamp(amount, 0., data.m_xishoudun);
    data.m_xishoudun -= absorbed;
    amount -= absorbed;
    data.m_curblood = std::clamp(data.m_curblood - amount, 0., data.m_allblood);
    if (!record.m_bFightEnd) target.lifeBar.SetAnimationUiVisible(true);
    target.lifeBar.UpFighterBlood();
    fight::addNumber(m_DamageLayer, fight::hitNumber(target.body(), target.Fun_IsNpc(), amount),
                     target.Fun_IsNpc(), target.z);

    if (target.Fun_IsDie()) {
        target.die();
        PlaySound(table("AnimationData").getDataById(data.m_TempResid).text("Audio_Die"));
        if (!target.Fun_IsNpc()) generalDied.publish(GeneralId(data.m_TempID));
        CheckFightResult(fight::sideOf(target.pos));
    } else if (amount < 0) {
        effects.play(fight::EffectRow(healEffect), target.body(), {.layers = true});
    } else if (target.playing(Ani_stand) && !target.Fun_IsBuff_State()) {
        target.Fun_play_Key(Ani_hitted);
    }
}

void Scene_BaseLogic::Fun_PalyBuffGain(FightPos pos, BuffGainType kind, double amount, bool apply) {
    if (kind == E_BuffGainType_xishoudun) record.GetTeamData(pos).m_xishoudun = 0; // shields do not stack
    record.PalyBuffGain_TeamData(pos, kind, amount, apply);
}

void Scene_BaseLogic::playEngine(Scene_PlayObj& receiver, double amount) {
    Fun_PalyBuffGain(receiver.pos, E_GainType_engine, amount);
    fight::addNumber(
        m_DamageLayer, fight::engineNumber(receiver.body(), Count(amount)), receiver.Fun_IsNpc(), receiver.z);
}

void Scene_BaseLogic::PlaySound(std::string_view file) {
    if (!file.empty()) sound.publish(file);
}

} // namespace cardfight
