// Skills are shown in the same fifteen ways as in the real battle, but more simply: a stun or freeze ends
// after the effect's first period, damage over time begins with an immediate hit, and effects continue
// into the next wave.
#include "game/Fight_New/skills.h"

#include <algorithm>
#include <limits>

#include "game/Fight/presentation.h"
#include "game/Fight/projectile.h"
#include "game/Fight_New/Scene_BaseLogic.h"
#include "game/Fight_New/Scene_EffectObj.h"

using namespace engine;

namespace cardfight {
namespace {

using fight::EffectRow, fight::Launch, fight::Presentation;
using enum fight::EffectTypeTarg;
using Carrier = Presentation::Carrier;
using Outcome = Presentation::Outcome;
using EngineBonus = Presentation::EngineBonus;

constexpr double splashDamage = 200;

/// A target of the attack, and the damage to it.
struct Entry {
    Scene_PlayObj& fighter;
    double damage;
};

/// An attack, as it was when the blow landed. Callbacks that run later capture a copy of this.
class Cast {
public:
    Cast(Scene_BaseLogic& field, const Attack& attack, const fight::SkillRow& row, std::optional<Vec> muzzle)
        : field(field),
          caster(field.fighter(attack.m_FightPos)),
          skill(caster.m_baseDB.skill(attack.m_iSkillIndex)),
          attack(attack),
          row(row),
          shown(*row.SkillType),
          muzzle(muzzle) {
        for (std::size_t i = 0; i < attack.m_HurtPos.size(); ++i)
            entries.push_back({field.fighter(attack.m_HurtPos[i]), attack.m_Damage[i]});
    }

    void play() const {
        bool immediate = shown.carrier == Carrier::None && shown.outcome == Outcome::Hit;
        field.PlaySound(EffectRow(immediate ? row.Effectid_hit : row.Effectid_bullet).Audio_Animation_0);
        if (entries.empty()) return;
        if (shown.carrier == Carrier::Hops) return PlayEffect_Bullet_Sequence(caster, 0);
        if (shown.carrier != Carrier::None) return shoot();
        if (shown.reach == Presentation::Reach::Target)
            return applyTo({field.fighter(attack.m_iTarpos), entries.front().damage}, true);
        giveEngine();
        for (const Entry& entry : entries) applyTo(entry, &entry == &entries.front());
    }

private:
    void applyTo(Entry entry, bool first) const {
        switch (shown.outcome) {
            case Outcome::Hit: return strike(entry, first);
            case Outcome::Wound: return wound(entry);
            case Outcome::Gain: return addTimedGain(entry.fighter);
            case Outcome::Engine: return gainAtOnce(entry.fighter);
            case Outcome::Shield: return shield(entry.fighter);
            case Outcome::State:
                return applyState(
                    entry, row.Effectid_bullet, first || row.ActType != E_EffectType_combination_One);
            case Outcome::Push: return knockUp(entry);
        }
    }

    // Immediate effects.

    void show(fight::EffectId effect, Scene_PlayObj& on, bool extras) const {
        field.effects.play(EffectRow(effect), on.body(), {.leftwards = caster.Fun_IsNpc(), .layers = extras});
    }

    void hit(Entry entry, bool extras = true) const {
        show(row.Effectid_hit, entry.fighter, extras);
        field.PlayDamage(entry.fighter, entry.damage);
    }

    void strike(Entry entry, bool first) const {
        if (shown.engineBonus != EngineBonus::None || row.ActType == E_EffectType_combination_All)
            hit(entry);
        else if (row.ActType == E_EffectType_OneTarget || row.ActType == E_EffectType_combination_One)
            hit(entry, first && row.ActType == E_EffectType_combination_One);
        if (shown.engineBonus == EngineBonus::Hit && carriesEngine())
            field.playEngine(entry.fighter, attack.m_iParamDamage);
    }

    bool carriesEngine() const { return attack.m_iParamDamageType == E_GainType_engine; }

    void giveEngine() const {
        if (!carriesEngine() || attack.m_iParamDamage <= 0) return;
        if (shown.engineBonus == EngineBonus::Self) field.playEngine(caster, attack.m_iParamDamage);
        if (shown.engineBonus == EngineBonus::Side)
            for (Scene_PlayObj* one : field.living(fight::sideOf(caster.pos)))
                field.playEngine(*one, attack.m_iParamDamage);
    }

    void gain(const Scene_PlayObj& one, bool apply) const {
        if (attack.bBuffGainType)
            field.Fun_PalyBuffGain(one.pos, *attack.bBuffGainType, attack.bBuffGainVel, apply);
    }

    void gainAtOnce(Scene_PlayObj& one) const {
        show(row.Effectid_bullet, one, true);
        if (attack.bBuffGainType == E_GainType_engine && attack.bBuffGainVel > 0)
            field.playEngine(one, attack.bBuffGainVel);
        else
            gain(one, true);
    }

    // Lasting effects.

    Buff timed() const { return {.periods = skill.m_bufftimes, .seconds = skill.m_buffcd}; }

    void addBuff(fight::EffectId effect, Scene_PlayObj& one, Buff buff) const {
        field.add<Scene_EffectObj>(field.effects, EffectRow(effect), one, std::move(buff));
    }

    void wound(Entry entry) const {
        Buff buff = timed();
        buff.period = [*this, entry] { return hit(entry), true; };
        addBuff(row.Effectid_bullet, entry.fighter, std::move(buff));
        hit(entry);
    }

    void addTimedGain(Scene_PlayObj& one) const {
        Buff buff = timed();
        buff.ended = [*this, &one] { gain(one, false); };
        addBuff(row.Effectid_bullet, one, std::move(buff));
        gain(one, true);
    }

    void shield(Scene_PlayObj& one) const {
        auto holds = [&one] { return one.m_baseDB.m_xishoudun > 0; };
        if (!holds())
            addBuff(row.Effectid_bullet, one, {.periods = std::numeric_limits<int>::max(), .period = holds});
        gain(one, true);
    }

    void applyState(Entry entry, fight::EffectId worn, bool showHit) const {
        Buff buff = timed();
        buff.m_State = attack.m_State;
        auto clear = [&one = entry.fighter, state = attack.m_State] { one.Fun_ClearBuffState(state); };
        buff.period = [clear] { return clear(), true; };
        // Normally the state ends after the buff's first period. If the buff has no periods, the state ends
        // with the buff.
        if (buff.periods <= 0) buff.ended = clear;
        addBuff(worn, entry.fighter, std::move(buff));
        entry.fighter.Fun_PalyBuffState(attack.m_State);
        showHit ? hit(entry) : field.PlayDamage(entry.fighter, entry.damage);
    }

    void knockUp(Entry entry) const {
        Scene_PlayObj& target = entry.fighter;
        if (attack.m_State != E_DamageState_jifei) return hit(entry);
        if (target.Fun_IsDie()) return;
        Vec goal = target.position;
        goal.x = target.Fun_IsNpc() ? std::min(goal.x + fight::Ani_fly_Dis, edge() + fight::MaxMoveDistance)
                                    : std::max(goal.x - fight::Ani_fly_Dis, edge());
        target.Fun_play_Key(fight::Ani_fly);
        target.run(sequence(moveTo(fight::Ani_fly_Time, goal), call([*this, entry] { splash(entry); })),
                   fight::Fight_jifeiMoveTagID);
    }

    void splash(Entry landed) const {
        hit(landed);
        for (Scene_PlayObj* one : field.living(fight::sideOf(landed.fighter.pos)))
            if (one != &landed.fighter &&
                (one->position - landed.fighter.position).length() <= fight::Ani_fly_Damage_Dis)
                applyState({*one, splashDamage}, row.Effectid_bullet, true);
    }

    // Projectiles.

    float edge() const { return fight::waveOffset(field.record.m_curTimes).x; }

    void shoot() const {
        bool oneForAll = shown.carrier == Carrier::Arc ? shown.reach == Presentation::Reach::Target
                                                       : row.ActType == E_EffectType_combination_One;
        if (oneForAll)
            fly(caster, entries.front().fighter, [*this] {
                for (const Entry& entry : entries) arrive(entry);
            });
        else if (shown.outcome == Outcome::Hit || row.ActType == E_EffectType_OneTarget)
            for (const Entry& entry : entries) fly(caster, entry.fighter, [*this, entry] { arrive(entry); });
    }

    void arrive(Entry entry) const {
        shown.outcome == Outcome::State ? applyState(entry, row.Effectid_Buff, false) : hit(entry);
    }

    void PlayEffect_Bullet_Sequence(Scene_PlayObj& from, std::size_t next) const {
        if (next == entries.size()) return;
        fly(from, entries[next].fighter, [*this, next] {
            hit(entries[next]);
            PlayEffect_Bullet_Sequence(entries[next].fighter, next + 1);
        });
    }

    /// Only aimed projectiles can fly in an arc. All others, and those without a muzzle, fly straight.
    void fly(Scene_PlayObj& from, Scene_PlayObj& to, std::function<void()> arrived) const {
        fight::Shot shot{.row = EffectRow(row.Effectid_bullet),
                         .shooter = from,
                         .muzzle = muzzle.value_or(Vec()),
                         .leftwards = !to.Fun_IsNpc(),
                         .edge = edge()};
        if (!muzzle) shot.row.main.bindbone = int(Launch::Feet);
        if (shown.carrier != Carrier::Arc || Launch(shot.row.main.bindbone) != Launch::Aimed) {
            Create_Bullet_Armature(field.effects, shot, to.body(), std::move(arrived));
            return;
        }
        shot.size = shot.row.Scale;
        // The projectile arrives even if its animation ends first.
        PlayEffect_Bullet_parabolic(field.effects, shot, to.body(), std::move(arrived)).onMovement = {};
    }

    Scene_BaseLogic& field;
    Scene_PlayObj& caster;
    const fight::Skill& skill;
    Attack attack;
    fight::SkillRow row;
    Presentation shown;
    std::optional<Vec> muzzle;
    std::vector<Entry> entries;
};

} // namespace

void playSkill(Scene_BaseLogic& field, const Attack& attack, std::optional<Vec> muzzle) {
    if (fight::SkillRow row(attack.m_iSkill); row.SkillType) Cast(field, attack, row, muzzle).play();
}

} // namespace cardfight
