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
struct Skills::ShownAttack : Attack {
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
    auto copy = std::make_shared<const ShownAttack>(ShownAttack{
        std::move(attack), *skill.SkillType, skill.ActType, EffectRow(skill.Effectid_bullet),
        EffectRow(skill.Effectid_hit), skill.Effectid_Buff});
    Presentation shown = copy->shown;
    bool flies = shown.carrier != Carrier::None;
    battle.PlaySound((flies || shown.outcome != Outcome::Hit ? copy->bullet : copy->hit).Audio_Animation_0);
    if (flies) return shoot(copy, muzzle);

    if (copy->m_iParamDamage > 0) {
        if (shown.engineBonus == EngineBonus::Self) giveEngine(*copy, *battle.fighter(copy->m_FightPos));
        if (shown.engineBonus == EngineBonus::Side)
            for (Combatant* one : battle.living(sideOf(copy->m_FightPos))) giveEngine(*copy, *one);
    }
    auto targets = targetsOf(*copy);
    for (Combatant* target : targets) strike(*copy, *target, target == targets.front());
}

std::vector<Combatant*> Skills::targetsOf(const ShownAttack& attack) const {
    std::vector<Combatant*> targets;
    bool single = attack.shown.reach == Presentation::Reach::Target;
    for (FightPos pos : single ? std::span(&attack.m_iTarpos, 1) : std::span(attack.m_HurtPos))
        if (Combatant* one = pos ? battle.fighter(pos) : nullptr) targets.push_back(one);
    return targets;
}

// Immediate hits.

void Skills::strike(const ShownAttack& attack, Combatant& target, bool first) {
    switch (attack.shown.outcome) {
        case Outcome::Hit:
            if (attack.shown.engineBonus != EngineBonus::None)
                PlayEffect_Prompt(attack, target, false);
            else if (attack.ActType == E_EffectType_OneTarget ||
                     attack.ActType == E_EffectType_combination_One ||
                     attack.ActType == E_EffectType_combination_All)
                PlayEffect_Prompt(attack, target,
                                  attack.ActType == E_EffectType_combination_All ||
                                      (attack.ActType == E_EffectType_combination_One && first));
            if (attack.shown.engineBonus == EngineBonus::Hit) giveEngine(attack, target);
            return;
        case Outcome::Wound: return PlayEffect_Prompt_buff(attack, target, attack.bullet);
        case Outcome::Gain: return lasting.PlayEffect_Prompt_buff_Gain(attack, target, attack.bullet);
        case Outcome::Engine: return PlayEffect_Prompt_Gain(attack, target);
        case Outcome::Shield: return lasting.PlayEffect_Prompt_buff_xishoudun(attack, target, attack.bullet);
        case Outcome::State:
            return PlayEffect_Prompt_buff_State(
                attack, target, attack.bullet, first || attack.ActType != E_EffectType_combination_One);
        case Outcome::Push: return PlayEffect_Prompt_buff_State_jitui(attack, target);
    }
}

void Skills::PlayEffect_Prompt(const ShownAttack& attack, Combatant& target, bool layers,
                               std::function<void()> done) {
    auto options = attack.playOptions();
    options.layers = layers;
    effects.play(attack.hit, bodyOf(target), options, std::move(done));
    OnDamage(attack, target, false);
}

void Skills::PlayEffect_Prompt_buff(const ShownAttack& attack, Combatant& target, const EffectRow& worn) {
    lasting.wound(attack, target, worn);
    effects.play(attack.hit, bodyOf(target), attack.playOptions());
}

void Skills::PlayEffect_Prompt_buff_State(const ShownAttack& attack, Combatant& target, const EffectRow& worn,
                                          bool showHit) {
    lasting.control(attack, target, worn);
    OnDamage(attack, target, false);
    if (showHit) effects.play(attack.hit, bodyOf(target), attack.playOptions());
}

void Skills::PlayEffect_Prompt_Gain(const ShownAttack& attack, Combatant& target) {
    if (target.IsDie()) return;
    effects.play(attack.bullet, bodyOf(target), {});
    if (attack.bBuffGainType == E_GainType_engine && attack.bBuffGainVel > 0)
        battle.playEngine(target.m_FightPos, Count(attack.bBuffGainVel));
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

void Skills::PlayEffect_Prompt_buff_State_jitui(const ShownAttack& attack, Combatant& target) {
    if (attack.m_State != E_DamageState_jifei) return PlayEffect_Prompt(attack, target, false);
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
    target.run(
        sequence(moveBy(Ani_fly_Time, {way, 0}), call([this, attack, &target] { land(attack, target); })),
        Fight_jifeiMoveTagID);
}

/// Ends the flight of a fighter who was knocked back: he takes the damage, and the fighters of his own side
/// who are near him are hurt and stunned. His knock-back state ends when the hit effect does.
void Skills::land(ShownAttack attack, Combatant& target) {
    attack.m_State = E_DamageState_xuanyun;
    PlayEffect_Prompt(attack, target, false, wave.guard([&target] {
        if (target.m_buff_state() == E_DamageState_jifei && !target.running(Fight_jifeiMoveTagID))
            target.endControlState();
    }));
    for (Combatant* other : battle.living(sideOf(target.m_FightPos))) {
        if (other == &target || (other->position - target.position).length() > Ani_fly_Damage_Dis) continue;
        attack.m_HurtPos = {other->m_FightPos};
        attack.m_Damage = {splashDamage};
        PlayEffect_Prompt_buff_State(attack, *other, attack.bullet, true);
    }
}

// Projectiles.

void Skills::shoot(const SharedAttack& attack, Vec muzzle) {
    auto targets = targetsOf(*attack);
    if (targets.empty()) return;
    Shot shot{.row = attack->bullet,
              .shooter = *battle.fighter(attack->m_FightPos),
              .muzzle = muzzle,
              .leftwards = !targets.front()->IsNpc(),
              .inFront = attack->m_bUseingEngineSkill,
              .edge = waveOffset(battle.GetCurTimes()).x};
    bool oneForAll = attack->ActType == E_EffectType_combination_One;
    if (attack->shown.carrier == Carrier::Hops) return PlayEffect_Bullet_Sequence(attack, shot, targets);
    if (attack->shown.carrier == Carrier::Arc) oneForAll = attack->shown.reach == Presentation::Reach::Target;
    if (oneForAll) targets.resize(1);
    for (Combatant* target : targets)
        if (attack->shown.outcome == Outcome::State)
            PlayEffect_Bullet_buff_State(attack, shot, *target, oneForAll);
        else
            PlayEffect_Bullet(attack, shot, *target, oneForAll);
}

void Skills::PlayEffect_Bullet(const SharedAttack& attack, const Shot& shot, Combatant& target,
                               bool bMusHit) {
    auto launch =
        attack->shown.carrier == Carrier::Arc ? PlayEffect_Bullet_parabolic : Create_Bullet_Armature;
    launch(effects, shot, bodyOf(target), wave.guard([this, attack, &target, bMusHit] {
        OnDamage(*attack, target, bMusHit);
        OnBulletEffectArrive(*attack, target);
    }));
}

/// Shoots a projectile that can cause a stun or damage over time. If the attack has no state, it is an
/// ordinary projectile. Nothing is shot for other states, nor for E_EffectType_combination_All.
void Skills::PlayEffect_Bullet_buff_State(const SharedAttack& attack, const Shot& shot, Combatant& target,
                                          bool all) {
    if (!all && attack->ActType != E_EffectType_OneTarget) return;
    if (attack->m_State == E_DamageState_None) return PlayEffect_Bullet(attack, shot, target, all);
    if (attack->m_State != E_DamageState_xuanyun && attack->m_State != E_DamageState_Dot) return;
    Create_Bullet_Armature(effects, shot, bodyOf(target), wave.guard([this, attack, &target, all] {
        OnBulletDamageState(*attack, target, all);
        OnBulletEffectArrive(*attack, target);
    }));
}

void Skills::PlayEffect_Bullet_Sequence(const SharedAttack& attack, const Shot& shot,
                                        const std::vector<Combatant*>& targets) {
    std::vector<EffectTarget> bodies;
    for (Combatant* target : targets) bodies.push_back(bodyOf(*target));
    Create_Bullet_Sequence_Armature(effects, shot, bodies, wave.guard([this, attack, targets](std::size_t i) {
        OnBulletEffectArrive(*attack, *targets[i]);
        OnDamage(*attack, *targets[i], false);
    }));
}

/// If `bMusHit` is set, everybody whom the attack hits takes the damage that was calculated for `target`.
void Skills::OnDamage(const ShownAttack& attack, const Combatant& target, bool bMusHit) {
    double amount = attack.GetHurtDamagebyHitPos(target.m_FightPos);
    for (FightPos pos : bMusHit ? std::span(attack.m_HurtPos) : std::span(&target.m_FightPos, 1))
        if (pos) battle.PlayDamage(attack.m_FightPos, pos, amount, attack.m_bUseingEngineSkill);
}

void Skills::OnBulletDamageState(const ShownAttack& attack, Combatant& target, bool all) {
    EffectRow worn(attack.buff);
    for (Combatant* one : all ? targetsOf(attack) : std::vector{&target})
        if (attack.m_State == E_DamageState_Dot)
            PlayEffect_Prompt_buff(attack, *one, worn);
        else
            PlayEffect_Prompt_buff_State(attack, *one, worn, false);
}

void Skills::OnBulletEffectArrive(const ShownAttack& attack, Combatant& target) {
    auto options = attack.playOptions();
    options.layers = true;
    options.inFront = attack.m_bUseingEngineSkill;
    effects.play(attack.hit, bodyOf(target), options);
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
