// A turn: find the target, walk until the target is in reach, choose the attack and play its movement. The
// attack takes effect at the movement's attack frame, and a cast ends at that frame. If the movement ends or
// is replaced before its attack frame, the cast ends at once, so the field cannot stay dark.
#include "game/Fight/Combatant.h"

#include <cmath>
#include <utility>

#include "game/Fight/Battle.h"
#include "game/Fight/skills.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace fight {

namespace {
constexpr double retryTime = .1; ///< seconds until a stunned, frozen or flying fighter tries his turn again
constexpr double fadeTime = 3;   ///< seconds in which a dead fighter fades out
/// Where the guardians of the two sides appear. The places differ, because both guardians often cast at once.
/// They are high enough for the guardians' projectiles to be seen, but below the HUD's title.
constexpr Vec ownGuardianPosition{470, 365}, enemyGuardianPosition{670, 365};
constexpr int stepAsideTag = 1;
} // namespace

Combatant::Combatant(Battle& battle, FightPos pos)
    : Figure(table("AnimationData")
                 .getDataById(battle.record.GetTeamData(pos).m_TempResid)
                 .text("AnimationName")),
      m_FightPos(pos),
      data(battle.record.GetTeamData(pos)),
      battle(battle),
      ObjFightDataParm{.m_FightPos = pos} {
    for (std::size_t i = 0; i < names.size(); ++i)
        names[i] = IsHufa(pos) ? GetAniName_Def(Ani_Def_Key(i))
                               : GetAniName_Res_ID(data.m_TempResid, Ani_Def_Key(i));
    if (!IsHufa(pos)) play(Ani_stand);
    Rect covered = area();
    m_Mode_Width = covered.width;
    m_Mode_Height = covered.height;
    onEvent = [this](const std::string& event, const std::string& bone) { onFrameEvent(event, bone); };
    onMovement = [this](MovementEvent what, const std::string&) { onMovementEvent(what); };
}

// Turns.

void Combatant::SetFight(double delay) {
    stop(FightTimeIagID);
    run(sequence(wait(delay), call([this] { IsHufa(m_FightPos) ? OnFightHufaLogic() : OnFight(); })),
        FightTimeIagID);
}

/// Stops taking turns. A walk is stopped too, since its end would start a turn.
void Combatant::stopTurns() {
    stop(FightTimeIagID);
    endWalk();
}

void Combatant::OnFight() {
    if (IsDie()) return;
    if (control != E_DamageState_None) return SetFight(retryTime);
    if (!FightCheckDis()) OnFightLogic();
}

void Combatant::OnFightLogic() {
    const BattleData& record = battle.record;
    if (record.m_bFightEnd || IsDie()) return;
    FightPos& target = ObjFightDataParm.m_iTarpos;
    if (record.IsDie(target)) target = GetFightTarPos(record, m_FightPos);
    if (!target) return;
    if (data.m_engine >= MaxEngine && battle.GetFightAuto() && (record.IsPKScene() || !IsNpc()))
        return UseEngineSkill();
    OnFightDamageLogic(chooseSkill(battle.record, m_FightPos, false));
    SetFight(ObjFightDataParm.m_CdTime);
}

void Combatant::UseEngineSkill() {
    const BattleData& record = battle.record;
    FightPos target = record.m_Team_EngineSkill_Tar;
    if (record.IsPKScene() || !target) target = GetFightTarPos(record, m_FightPos);
    if (record.m_bFightEnd || IsDie() || !target) return;
    stopTurns();
    ObjFightDataParm.m_iTarpos = target;
    OnFightDamageLogic(chooseSkill(battle.record, m_FightPos, true));
    battle.PAuseAllAnimation(*this);
    SetFight(ObjFightDataParm.m_CdTime);
}

/// Determines the attack's targets and damage, and starts its movement.
void Combatant::OnFightDamageLogic(Choice choice) {
    battle.ResumeAllAnimation(*this); // ends an earlier cast that was interrupted before its hit
    Attack& attack = ObjFightDataParm;
    attack.ClearDamageLogic();
    auto places = [this](FightPos pos) { return battle.fighter(pos)->position; };
    OnFightDamageLogic_0(attack, battle.record, choice.slot, places, battle.chance);
    OnFightDamageLogic_1(attack, battle.record, choice.level, battle.chance);
    battle.UpFighterEngine.publish(*this);
    PlayAttack();
    if (choice.slot == SkillSlot::Engine) battle.casting.publish(*this, choice.level);
}

void Combatant::PlayAttack() {
    TableRow skill = table("SkillData").getDataById(ObjFightDataParm.m_iSkill);
    play(skill.text("ActName"));
    battle.PlaySound(skill.text("Audio_Skill"));
}

void Combatant::OnFightHufaLogic() {
    if (battle.GetFightEnd()) return;
    if (data.m_engine < Fight_hufa_EngMax) {
        if (!battle.IsShowBlackLayer()) data.m_engine += data.m_engine_back;
    } else if (IsNpc() || battle.GetFightAuto()) {
        UseHufaSkill();
    }
    battle.UpFighterEngine.publish(*this);
    SetFight(Fight_hufa_Time);
}

void Combatant::UseHufaSkill() {
    data.m_engine = 0;
    ObjFightDataParm.m_iTarpos = GetFightTarPos(battle.record, m_FightPos);
    if (!ObjFightDataParm.m_iTarpos) return battle.UpFighterEngine.publish(*this);
    position = waveOffset(battle.GetCurTimes()) + (IsNpc() ? enemyGuardianPosition : ownGuardianPosition);
    visible = true;
    OnFightDamageLogic({SkillSlot::Engine});
    battle.PAuseAllAnimation(*this);
}

// Walking.

/// How far the target is out of reach, in x only; 0 or less if he is in reach.
float Combatant::beyondReach() const {
    const Combatant* target = battle.fighter(ObjFightDataParm.m_iTarpos);
    if (!target) return 0;
    float gap =
        std::floor(std::abs(position.x - target->position.x) - (m_Mode_Width + target->m_Mode_Width) / 2);
    return gap - float(data.m_Dis);
}

/// Walks to the target if the target is out of reach. Returns whether the fighter walks.
bool Combatant::FightCheckDis() {
    FightPos target = GetFightTarPos(battle.record, m_FightPos);
    if (!target) return false;
    ObjFightDataParm.m_iTarpos = target;
    // Turn towards the target. Otherwise fighters who have passed each other would walk ever further apart.
    scale.x = std::copysign(scale.x, battle.fighter(target)->position.x - position.x);
    if (CheckDis_Stop()) return false;
    float way = beyondReach();
    play(Ani_run);
    run(sequence(moveBy(way / MaxPlayMoveSpeed, {std::copysign(way, scale.x), 0}),
                 call([this] { DisActArriveTo(); })),
        FightMoveIagID);
    return true;
}

void Combatant::frame(double seconds) {
    Figure::frame(seconds);
    // The distance is checked in every frame: both sides walk at once, and would otherwise run into each
    // other.
    if (!paused && walking() && CheckDis_Stop()) DisActArriveTo();
}

void Combatant::DisActArriveTo() {
    endWalk();
    OnFightLogic();
}

void Combatant::endWalk() {
    if (!walking()) return;
    stop(FightMoveIagID);
    if (playing(Ani_run)) play(Ani_stand);
}

void Combatant::CheckArmature_Overlap() {
    if (battle.GetFightEnd() || running(stepAsideTag) || position.y - MaxOverlap < fieldBottom - .5f) return;
    for (int side : {ownSide, battle.GetCurTimes()})
        for (const Combatant* other : battle.living(side)) {
            if (other->z >= z || (other->position - position).length() >= MaxOverlap) continue;
            auto stand = [this] {
                if (playing(Ani_run) && !walking()) play(Ani_stand);
            };
            play(Ani_run);
            return run(
                sequence(moveBy(MaxOverlap / MaxPlayMoveSpeed, {0, -MaxOverlap}), call(stand)), stepAsideTag);
        }
}

// States and looks.

void Combatant::setControlState(DamageState state) {
    if (walking()) {
        endWalk();
        SetFight(retryTime);
    }
    stop(Fight_jifeiMoveTagID);
    control = state;
    if (!IsDie())
        play(state == E_DamageState_xuanyun ? Ani_vertigo
             : state == E_DamageState_jifei ? Ani_fly
                                            : Ani_stand);
    updatePaused();
}

void Combatant::endControlState() {
    control = E_DamageState_None;
    if (playing(Ani_vertigo) || playing(Ani_fly)) play(Ani_stand);
    updatePaused();
}

/// Pauses and darkens the figure while somebody else casts; also pauses it while the fighter is frozen.
void Combatant::updatePaused() {
    bool held = battle.pausedByCast(*this);
    tint = held ? BlackLayerColour3 : BlackLayerColourNor3;
    paused = held || control == E_DamageState_bingdong;
}

void Combatant::setEffectLook(Look look) {
    worn = look;
    if (!bUseSharder) setLook(look);
}

void Combatant::blur(bool on) {
    if (std::exchange(bUseSharder, on) != on) setLook(on ? Look::Blur : worn);
}

// Events of the figure's movements.

void Combatant::onFrameEvent(std::string_view event, std::string_view bone) {
    using namespace FrameEvent_Key;
    if (event == Event_attack) strike(bone);
    if (event == Event_Vibration) battle.shaken.publish(blowShakes);
    if (event == Event_Blur || event == Event_Normal) blur(event == Event_Blur);
}

void Combatant::strike(std::string_view from) {
    Attack& attack = ObjFightDataParm;
    const BattleData& record = battle.record;
    // A guardian's cast ends before his hit takes effect, a fighter's cast after his hit.
    if (IsHufa(m_FightPos))
        battle.ResumeAllAnimation(*this);
    else if (FightPos next = GetFightTarPos(record, m_FightPos); next && record.IsDie(attack.m_iTarpos))
        attack.m_iTarpos = next;
    battle.history.SetBattleData(battle.GetCurTimes(), attack);
    battle.skills->PlayEffectMage(attack, bone(from).value_or(Vec()));
    battle.ResumeAllAnimation(*this);
}

void Combatant::onMovementEvent(MovementEvent what) {
    blur(false);
    battle.ResumeAllAnimation(*this);
    if (what == MovementEvent::Start) return;
    if (what == MovementEvent::LoopComplete) {
        if (playing(Ani_stand)) battle.idle.publish(*this);
        return;
    }
    if (IsHufa(m_FightPos)) {
        visible = false;
    } else if (IsDie()) {
        run(fadeOut(fadeTime));
        battle.idle.publish(*this);
    } else {
        play(Ani_stand);
        CheckArmature_Overlap();
    }
}

} // namespace fight
