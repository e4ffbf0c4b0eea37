// The fifteen presentations. A skill's damage rule and its presentation are two numbers that only the data
// pairs.
#include "game/Fight/presentation.h"

#include "game/serverDB/DataTable.h"

namespace fight {

namespace {

using Carrier = Presentation::Carrier;
using Deed = Presentation::Deed;
using Reach = Presentation::Reach;
using Gift = Presentation::Gift;

enum class EffectType {
    Prompt,
    Bullet,
    Bullet_parabolic_one,
    Bullet_parabolic_Mul,
    Prompt_buff_One,
    Prompt_buff_Gain,
    Prompt_buff_State,
    Prompt_buff_State_jifei,
    Prompt_Gain,
    Prompt_buff_xishoudun,
    Prompt_Back_one,
    Prompt_Back_all,
    Prompt_ShuXing_one,
    Bullet_buff_State,
    Bullet_Sequence,
};
using enum EffectType;

struct Row {
    EffectType type;
    Presentation shown;
};
constexpr Row presentations[]{
    {Prompt, {}},
    {Bullet, {.carrier = Carrier::Straight}},
    {Bullet_parabolic_one, {.carrier = Carrier::Arc, .reach = Reach::Target}},
    {Bullet_parabolic_Mul, {.carrier = Carrier::Arc}},
    {Prompt_buff_One, {.deed = Deed::Wound, .reach = Reach::Target}},
    {Prompt_buff_Gain, {.deed = Deed::Gain}},
    {Prompt_buff_State, {.deed = Deed::State}},
    {Prompt_buff_State_jifei, {.deed = Deed::Push, .reach = Reach::Target}},
    {Prompt_Gain, {.deed = Deed::Engine}},
    {Prompt_buff_xishoudun, {.deed = Deed::Shield}},
    {Prompt_Back_one, {.gift = Gift::Self}},
    {Prompt_Back_all, {.gift = Gift::Side}},
    {Prompt_ShuXing_one, {.gift = Gift::Hit}},
    {Bullet_buff_State, {.carrier = Carrier::Straight, .deed = Deed::State}},
    {Bullet_Sequence, {.carrier = Carrier::Hops}},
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
