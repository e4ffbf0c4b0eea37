// The list of the fifteen presentations. A skill's presentation does not depend on its damage rule: the
// tables set both.
#include "game/Fight/presentation.h"

#include "game/serverDB/DataTable.h"

namespace fight {

namespace {

using Carrier = Presentation::Carrier;
using Outcome = Presentation::Outcome;
using Reach = Presentation::Reach;
using EngineBonus = Presentation::EngineBonus;

enum EffectType : int {
    E_EffectType_Prompt,
    E_EffectType_Bullet,
    E_EffectType_Bullet_parabolic_one,
    E_EffectType_Bullet_parabolic_Mul,
    E_EffectType_Prompt_buff_One,
    E_EffectType_Prompt_buff_Gain,
    E_EffectType_Prompt_buff_State,
    E_EffectType_Prompt_buff_State_jifei,
    E_EffectType_Prompt_Gain,
    E_EffectType_Prompt_buff_xishoudun,
    E_EffectType_Prompt_Back_one,
    E_EffectType_Prompt_Back_all,
    E_EffectType_Prompt_ShuXing_one,
    E_EffectType_Bullet_buff_State,
    E_EffectType_Bullet_Sequence,
};

struct Row {
    EffectType type;
    Presentation shown;
};
constexpr Row presentations[]{
    {E_EffectType_Prompt, {}},
    {E_EffectType_Bullet, {.carrier = Carrier::Straight}},
    {E_EffectType_Bullet_parabolic_one, {.carrier = Carrier::Arc, .reach = Reach::Target}},
    {E_EffectType_Bullet_parabolic_Mul, {.carrier = Carrier::Arc}},
    {E_EffectType_Prompt_buff_One, {.outcome = Outcome::Wound, .reach = Reach::Target}},
    {E_EffectType_Prompt_buff_Gain, {.outcome = Outcome::Gain}},
    {E_EffectType_Prompt_buff_State, {.outcome = Outcome::State}},
    {E_EffectType_Prompt_buff_State_jifei, {.outcome = Outcome::Push, .reach = Reach::Target}},
    {E_EffectType_Prompt_Gain, {.outcome = Outcome::Engine}},
    {E_EffectType_Prompt_buff_xishoudun, {.outcome = Outcome::Shield}},
    {E_EffectType_Prompt_Back_one, {.engineBonus = EngineBonus::Self}},
    {E_EffectType_Prompt_Back_all, {.engineBonus = EngineBonus::Side}},
    {E_EffectType_Prompt_ShuXing_one, {.engineBonus = EngineBonus::Hit}},
    {E_EffectType_Bullet_buff_State, {.carrier = Carrier::Straight, .outcome = Outcome::State}},
    {E_EffectType_Bullet_Sequence, {.carrier = Carrier::Hops}},
};

} // namespace

SkillRow::SkillRow(std::int64_t id) {
    TableRow row = table("SkillData").getDataById(id);
    auto type = row.number("SkillType", -1);
    for (auto& one : presentations)
        if (type == std::int64_t(one.type)) SkillType = one.shown;
    ActType = row.id<EffectTypeTarg>("ActType");
    Effectid_bullet = row.id<EffectId>("Effectid_bullet");
    Effectid_hit = row.id<EffectId>("Effectid_hit");
    Effectid_Buff = row.id<EffectId>("Effectid_Buff");
}

std::vector<EffectRow> SkillRow::effects() const {
    std::vector<EffectRow> rows;
    for (EffectId id : {Effectid_bullet, Effectid_hit, Effectid_Buff})
        if (id) rows.emplace_back(id);
    return rows;
}

} // namespace fight
