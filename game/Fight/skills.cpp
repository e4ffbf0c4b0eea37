// From the attack frame to the damage: immediate hits, projectiles and their arrival, and the knock-back. No
// dice are rolled here: the outcome of the attack is already decided.
#include "game/Fight/skills.h"

#include <algorithm>
#include <set>
#include <span>

#include "game/Fight/Battle.h"
#include "game/Fight/projectile.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace fight {

namespace {

using Carrier = Presentation::Carrier;
using Outcome = Presentation::Outcome;
using EngineBonus = Presentation::EngineBonus;

constexpr EffectId healEffect{15}, engineEffect{136};
constexpr double splashDamage = 200;

/// The positions of all fighters and guardians in a record.
std::vector<FightPos> everybody(const BattleData& record) {
    std::vector<FightPos> all;
    for (int side = ownSide; side <= MaxWaves; ++side) {
        for (FightPos pos : positionsOf(side))
            if (record.IsUser(pos)) all.push_back(pos);
        if (record.GetTeamData(guardianOf(side))) all.push_back(guardianOf(side));
    }
    return all;
}

} // namespace

/// A copy of the attack at its attack frame, and how it is shown.
struct Skills::Cast : Attack {
    Presentation shown;
    EffectTypeTarg ActType;
    EffectRow bullet, hit;
    EffectId buff;

    Effects::PlayOptions playOptions() const { return {.leftwards = IsNpc(m_FightPos)}; }
};

Skills::Skills(Battle& battle)
    : battle(battle),
      effects(battle, [&battle](int count) { battle.shaken.publish(count); }),
      lasting(battle, effects) {}

void Skills::prepare() {
    std::vector<Picture> needed;
    auto all = everybody(battle.record);
    for (FightPos caster : all)
        for (auto& skill : battle.record.GetTeamData(caster).m_SkillData)
            for (auto& row : SkillRow(skill.m_skillresid).effects()) {
                if (row.sharder == Look::Normal) continue;
                for (FightPos pos : all) {
                    bool meant =
                        selfSide(skill.m_site) ? sideOf(pos) == sideOf(caster) : IsNpc(pos) != IsNpc(caster);
                    if (auto* wearer = battle.fighter(pos); wearer && meant && !IsHufa(pos))
                        needed.push_back(wearer->prepare(row.sharder));
                }
            }
    looks = std::move(needed);
    // A story may add fighters later, whose looks have to be prepared too.
    joining = battle.joined.listen([this](Combatant&) { prepare(); });
}

void Skills::ClearEffectParm() {
    wave.restart();
    lasting.clear();
    for (int side : {ownSide, battle.GetCurTimes()})
        for (Combatant* one : battle.fighters(side))
            if (one->m_buff_state() == E_DamageState_jifei) {
                one->stop(Fight_jifeiMoveTagID);
                one->endControlState();
            }
}

void Skills::PlayEffectMage(Attack attack, Vec muzzle) {
    SkillRow skill(attack.m_iSkill);
    if (!skill.SkillType) return;
    auto cast = std::make_shared<const Cast>(Cast{
        std::move(attack), *skill.SkillType, skill.ActType, EffectRow(skill.Effectid_bullet),
        EffectRow(skill.Effectid_hit), skill.Effectid_Buff});
    Presentation shown = cast->shown;
    bool flies = shown.carrier != Carrier::None;
    battle.PlaySound((flies || shown.outcome != Outcome::Hit ? cast->bullet : cast->hit).Audio_Animation_0);
    if (flies) return shoot(cast, muzzle);

    if (cast->m_iParamDamage > 0) {
        if (shown.engineBonus == EngineBonus::Self) giveEngine(*cast, *battle.fighter(cast->m_FightPos));
        if (shown.engineBonus == EngineBonus::Side)
            for (Combatant* one : battle.living(sideOf(cast->m_FightPos))) giveEngine(*cast, *one);
    }
    auto targets = targetsOf(*cast);
    for (Combatant* target : targets) strike(*cast, *target, target == targets.front());
}

std::vector<Combatant*> Skills::targetsOf(const Cast& cast) const {
    std::vector<Combatant*> targets;
    bool single = cast.shown.reach == Presentation::Reach::Target;
    for (FightPos pos : single ? std::span(&cast.m_iTarpos, 1) : std::span(cast.m_HurtPos))
        if (Combatant* one = pos ? battle.fighter(pos) : nullptr) targets.push_back(one);
    return targets;
}

// Immediate hits.

void Skills::strike(const Cast& cast, Combatant& target, bool first) {
    switch (cast.shown.outcome) {
        case Outcome::Hit:
            if (cast.shown.engineBonus != EngineBonus::None)
                PlayEffect_Prompt(cast, target, false);
            else if (cast.ActType == E_EffectType_OneTarget || cast.ActType == E_EffectType_combination_One ||
                     cast.ActType == E_EffectType_combination_All)
                PlayEffect_Prompt(cast, target,
                                  cast.ActType == E_EffectType_combination_All ||
                                      (cast.ActType == E_EffectType_combination_One && first));
            if (cast.shown.engineBonus == EngineBonus::Hit) giveEngine(cast, target);
            return;
        case Outcome::Wound: return PlayEffect_Prompt_buff(cast, target, cast.bullet);
        case Outcome::Gain: return lasting.PlayEffect_Prompt_buff_Gain(cast, target, cast.bullet);
        case Outcome::Engine: return PlayEffect_Prompt_Gain(cast, target);
        case Outcome::Shield: return lasting.PlayEffect_Prompt_buff_xishoudun(cast, target, cast.bullet);
        case Outcome::State:
            return PlayEffect_Prompt_buff_State(
                cast, target, cast.bullet, first || cast.ActType != E_EffectType_combination_One);
        case Outcome::Push: return PlayEffect_Prompt_buff_State_jitui(cast, target);
    }
}

void Skills::PlayEffect_Prompt(const Cast& cast, Combatant& target, bool layers, std::function<void()> done) {
    auto options = cast.playOptions();
    options.layers = layers;
    effects.play(cast.hit, bodyOf(target), options, std::move(done));
    OnDamage(cast, target, false);
}

void Skills::PlayEffect_Prompt_buff(const Cast& cast, Combatant& target, const EffectRow& worn) {
    lasting.wound(cast, target, worn);
    effects.play(cast.hit, bodyOf(target), cast.playOptions());
}

void Skills::PlayEffect_Prompt_buff_State(const Cast& cast, Combatant& target, const EffectRow& worn,
                                          bool showHit) {
    lasting.control(cast, target, worn);
    OnDamage(cast, target, false);
    if (showHit) effects.play(cast.hit, bodyOf(target), cast.playOptions());
}

void Skills::PlayEffect_Prompt_Gain(const Cast& cast, Combatant& target) {
    if (target.IsDie()) return;
    effects.play(cast.bullet, bodyOf(target), {});
    if (cast.bBuffGainType == E_GainType_engine && cast.bBuffGainVel > 0)
        battle.playEngine(target.m_FightPos, Count(cast.bBuffGainVel));
}

void Skills::giveEngine(const Attack& attack, Combatant& receiver) {
    if (attack.m_iParamDamageType != E_GainType_engine) return;
    battle.playEngine(receiver.m_FightPos, Count(attack.m_iParamDamage));
    EffectRow row(engineEffect);
    row.bindAnimation = true;
    effects.play(row, bodyOf(receiver), {});
}

void Skills::PlayEffect_Heal(Combatant& healed) {
    effects.play(EffectRow(healEffect), bodyOf(healed), {.leftwards = !healed.IsNpc()});
}

// The knock-back.

void Skills::PlayEffect_Prompt_buff_State_jitui(const Cast& cast, Combatant& target) {
    if (cast.m_State != E_DamageState_jifei) return PlayEffect_Prompt(cast, target, false);
    if (target.IsDie()) return;
    lasting.displace(target);
    // Do not set the state again if the fighter is already flying: that would stop the running push, and the
    // damage of its landing would be lost.
    if (target.m_buff_state() == E_DamageState_jifei)
        target.play(Ani_fly);
    else
        target.setControlState(E_DamageState_jifei);
    float left = waveOffset(battle.GetCurTimes()).x, x = target.position.x;
    float way =
        target.IsNpc() ? std::min(Ani_fly_Dis, left + MaxMoveDistance - x) : -std::min(Ani_fly_Dis, x - left);
    target.run(sequence(moveBy(Ani_fly_Time, {way, 0}), call([this, cast, &target] { land(cast, target); })),
               Fight_jifeiMoveTagID);
}

/// Ends the flight of a fighter who was knocked back: he takes the damage, and those near him are hurt and
/// stunned. His knock-back state ends when the hit effect does.
void Skills::land(Cast cast, Combatant& target) {
    cast.m_State = E_DamageState_xuanyun;
    PlayEffect_Prompt(cast, target, false, wave.guard([&target] {
        if (target.m_buff_state() == E_DamageState_jifei && !target.running(Fight_jifeiMoveTagID))
            target.endControlState();
    }));
    for (Combatant* other : battle.living(sideOf(target.m_FightPos))) {
        if (other == &target || (other->position - target.position).length() > Ani_fly_Damage_Dis) continue;
        cast.m_HurtPos = {other->m_FightPos};
        cast.m_Damage = {splashDamage};
        PlayEffect_Prompt_buff_State(cast, *other, cast.bullet, true);
    }
}

// Projectiles.

void Skills::shoot(const SharedCast& cast, Vec muzzle) {
    auto targets = targetsOf(*cast);
    if (targets.empty()) return;
    Shot shot{.row = cast->bullet,
              .shooter = *battle.fighter(cast->m_FightPos),
              .muzzle = muzzle,
              .leftwards = !targets.front()->IsNpc(),
              .inFront = cast->m_bUseingEngineSkill,
              .edge = waveOffset(battle.GetCurTimes()).x};
    bool oneForAll = cast->ActType == E_EffectType_combination_One;
    if (cast->shown.carrier == Carrier::Hops) return PlayEffect_Bullet_Sequence(cast, shot, targets);
    if (cast->shown.carrier == Carrier::Arc) oneForAll = cast->shown.reach == Presentation::Reach::Target;
    if (oneForAll) targets.resize(1);
    for (Combatant* target : targets)
        if (cast->shown.outcome == Outcome::State)
            PlayEffect_Bullet_buff_State(cast, shot, *target, oneForAll);
        else
            PlayEffect_Bullet(cast, shot, *target, oneForAll);
}

void Skills::PlayEffect_Bullet(const SharedCast& cast, const Shot& shot, Combatant& target, bool bMusHit) {
    auto launch = cast->shown.carrier == Carrier::Arc ? PlayEffect_Bullet_parabolic : Create_Bullet_Armature;
    launch(effects, shot, bodyOf(target), wave.guard([this, cast, &target, bMusHit] {
        OnDamage(*cast, target, bMusHit);
        OnBulletEffectArrive(*cast, target);
    }));
}

/// Shoots a projectile that can cause a stun or damage over time. If the attack has no state, it is an
/// ordinary projectile.
void Skills::PlayEffect_Bullet_buff_State(const SharedCast& cast, const Shot& shot, Combatant& target,
                                          bool all) {
    if (!all && cast->ActType != E_EffectType_OneTarget) return;
    if (cast->m_State == E_DamageState_None) return PlayEffect_Bullet(cast, shot, target, all);
    if (cast->m_State != E_DamageState_xuanyun && cast->m_State != E_DamageState_Dot) return;
    Create_Bullet_Armature(effects, shot, bodyOf(target), wave.guard([this, cast, &target, all] {
        OnBulletDamageState(*cast, target, all);
        OnBulletEffectArrive(*cast, target);
    }));
}

void Skills::PlayEffect_Bullet_Sequence(const SharedCast& cast, const Shot& shot,
                                        const std::vector<Combatant*>& targets) {
    std::vector<EffectTarget> bodies;
    for (Combatant* target : targets) bodies.push_back(bodyOf(*target));
    Create_Bullet_Sequence_Armature(effects, shot, bodies, wave.guard([this, cast, targets](std::size_t i) {
        OnBulletEffectArrive(*cast, *targets[i]);
        OnDamage(*cast, *targets[i], false);
    }));
}

/// If `bMusHit` is set, everybody whom the attack hits takes the damage that was calculated for `target`.
void Skills::OnDamage(const Cast& cast, const Combatant& target, bool bMusHit) {
    double amount = cast.GetHurtDamagebyHitPos(target.m_FightPos);
    for (FightPos pos : bMusHit ? std::span(cast.m_HurtPos) : std::span(&target.m_FightPos, 1))
        if (pos) battle.PlayDamage(cast.m_FightPos, pos, amount, cast.m_bUseingEngineSkill);
}

void Skills::OnBulletDamageState(const Cast& cast, Combatant& target, bool all) {
    EffectRow worn(cast.buff);
    for (Combatant* one : all ? targetsOf(cast) : std::vector{&target})
        if (cast.m_State == E_DamageState_Dot)
            PlayEffect_Prompt_buff(cast, *one, worn);
        else
            PlayEffect_Prompt_buff_State(cast, *one, worn, false);
}

void Skills::OnBulletEffectArrive(const Cast& cast, Combatant& target) {
    auto options = cast.playOptions();
    options.layers = true;
    options.inFront = cast.m_bUseingEngineSkill;
    effects.play(cast.hit, bodyOf(target), options);
}

std::vector<std::string> effectFigures(const BattleData& record) {
    std::set<std::string_view> names{
        EffectRow(healEffect).main.EffectName, EffectRow(engineEffect).main.EffectName};
    for (FightPos pos : everybody(record))
        for (auto& skill : record.GetTeamData(pos).m_SkillData)
            for (auto& row : SkillRow(skill.m_skillresid).effects())
                names.insert({row.main.EffectName, row.extra[0].EffectName, row.extra[1].EffectName});
    names.erase("");
    return {names.begin(), names.end()};
}

std::vector<std::string> figuresOf(const BattleData& record) {
    std::vector<std::string> names = effectFigures(record);
    for (FightPos pos : everybody(record))
        names.emplace_back(
            table("AnimationData").getDataById(record.GetTeamData(pos).m_TempResid).text("AnimationName"));
    return names;
}

} // namespace fight
