// Frame events in the figure's movements start the same effects and projectiles as in a battle. Effects and
// projectiles keep running if the figure is removed.
#include "game/Fight/UiFightManage.h"

#include <utility>

#include "engine/stage.h"
#include "game/Fight/projectile.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

namespace fight {

namespace {

constexpr double promptTime = 3.5, deathFading = 3;

/// Effects for the figures on `ground`. Heavy hits shake `ground`.
Effects effectsOn(Node& ground) {
    return Effects(ground, [shaken = Handle(ground)](int count) {
        if (shaken) VibrationSceen(*shaken, count);
    });
}

/// Attaches the hit effect to the target, so that both are scaled alike.
void showHit(EffectId id, EffectTarget on, bool leftwards) {
    if (!id || !on.figure.parent()) return;
    EffectRow row(id);
    row.bindAnimation = true;
    effectsOn(*on.figure.parent()).play(row, on, {.leftwards = leftwards, .layers = true});
}

void PlayEffect_Prompt_buff(const EffectRow& row, EffectTarget on) {
    if (!on.figure.parent()) return;
    Aura aura = effectsOn(*on.figure.parent()).showState(row, on);
    bool shaded = row.sharder != Look::Normal;
    if (shaded) on.figure.setLook(row.sharder);
    aura.main->run(sequence(wait(promptTime), call([aura, shaded, wearer = Handle(on.figure)]() mutable {
                                if (shaded && wearer) wearer->setLook(Look::Normal);
                                aura.end();
                            })));
}

} // namespace

struct UIAminationObj::Columns {
    const char* resource;
    std::array<const char*, 3> skills;
};

UIAminationObj* UIAminationObj::Create(GeneralId general, bool flip, Node& parent) {
    return make(table("general").getDataById(general), {"ResID", {"attack_ID", "skill_ID", "Engine_ID"}},
                flip, parent);
}

UIAminationObj* UIAminationObj::Create_Monst(MonsterId monster, bool flip, Node& parent) {
    return make(
        table("monst").getDataById(monster), {"resID", {"attack_id", "skill_ID", "engine_ID"}}, flip, parent);
}

UIAminationObj* UIAminationObj::make(TableRow row, const Columns& columns, bool flip, Node& parent) {
    if (!row) return nullptr;
    std::unique_ptr<UIAminationObj> actor(new UIAminationObj(row.number(columns.resource), flip));
    for (std::size_t i = 0; i < columns.skills.size(); ++i) {
        TableRow skill = table("skill").getDataById(row.number(columns.skills[i]));
        actor->m_SkillData[i] = {skill.number("resID"), selfSide(skill.id<Site_Type>("site"))};
    }
    return &parent.add(std::move(actor));
}

UIAminationObj::UIAminationObj(std::int64_t resource, bool flip)
    : Figure(table("AnimationData").getDataById(resource).text("AnimationName")),
      m_TempResid(resource),
      m_bflip(flip) {
    playAnimation(Ani_stand);
    m_height = area().height;
    if (flip) scale.x = -scale.x;
    onEvent = [this](const std::string& event, const std::string& bone) { frameEvent(event, bone); };
    onMovement = [this](MovementEvent what, const std::string& movement) {
        if (what == MovementEvent::Complete) completed(movement);
    };
}

void UIAminationObj::playAnimation(Ani_Def_Key movement, std::function<void()> then) {
    m_iSkill.reset();
    m_AnimationCallBack = std::move(then);
    play(GetAniName_Res_ID(m_TempResid, movement));
}

void UIAminationObj::attack(std::size_t skill, Ani_Def_Key movement, Figure& target) {
    m_iSkill = skill;
    m_target = target;
    play(GetAniName_Res_ID(m_TempResid, movement));
}

void UIAminationObj::frameEvent(const std::string& event, const std::string& firing) {
    if (event == FrameEvent_Key::Event_attack) showSkill(bone(firing).value_or(Vec{}));
    if (event == FrameEvent_Key::Event_Vibration && parent()) VibrationSceen(*parent(), blowShakes);
    if (event == FrameEvent_Key::Event_Blur) setLook(Look::Blur);
    if (event == FrameEvent_Key::Event_Normal) setLook(Look::Normal);
}

void UIAminationObj::completed(const std::string& movement) {
    setLook(Look::Normal);
    if (movement == GetAniName_Res_ID(m_TempResid, Ani_die))
        run(fadeOut(deathFading));
    else if (movementCount() > 0)
        play(GetAniName_Res_ID(m_TempResid, Ani_stand));
    callBack(std::exchange(m_AnimationCallBack, {}));
}

EffectTarget UIAminationObj::bodyOf(Figure& figure) {
    auto* actor = dynamic_cast<UIAminationObj*>(&figure);
    return {figure, actor ? actor->m_height : figure.area().height};
}

void UIAminationObj::showSkill(Vec muzzle) {
    if (!m_iSkill || !m_target || !parent()) return;
    auto [resource, ownSite] = m_SkillData[*m_iSkill];
    SkillRow skill(resource);
    if (!skill.SkillType) return;
    using enum Presentation::Outcome;
    Presentation shown = *skill.SkillType;
    bool flies = shown.carrier != Presentation::Carrier::None;
    bool strikes = !flies && (shown.outcome == Hit || shown.outcome == Push);
    EffectRow first(strikes ? skill.Effectid_hit : skill.Effectid_bullet);
    if (!first.Audio_Animation_0.empty()) Stage::current().sound.playEffect(first.Audio_Animation_0);

    EffectTarget on =
        bodyOf(ownSite && !flies && shown.engineBonus == Presentation::EngineBonus::None ? *this : *m_target);
    if (flies)
        shoot(skill, on, muzzle);
    else if (strikes)
        showHit(skill.Effectid_hit, on, m_bflip);
    else
        PlayEffect_Prompt_buff(first, on);
}

void UIAminationObj::shoot(const SkillRow& skill, EffectTarget target, Vec muzzle) {
    Effects effects = effectsOn(*parent());
    Shot shot{.row = EffectRow(skill.Effectid_bullet),
              .shooter = *this,
              .muzzle = muzzle,
              .leftwards = m_bflip,
              .size = scale.y};
    auto arrived = [self = Handle(*this), last = m_target, hit = skill.Effectid_hit, flip = m_bflip] {
        if (Handle<Figure> struck = self ? self->m_target : last) showHit(hit, bodyOf(*struck), flip);
    };
    if (skill.SkillType->carrier == Presentation::Carrier::Arc)
        PlayEffect_Bullet_parabolic(effects, shot, target, arrived);
    else
        Create_Bullet_Armature(effects, shot, target, arrived);
}

} // namespace fight
