// The names of movements: the default names, and the columns of `AnimationData` with the names for each
// figure.
#include "game/Fight/definitions.h"

#include "game/Common/figures.h"

namespace fight {

namespace {
struct MovementName {
    std::string_view column, usual;
};
constexpr std::array<MovementName, Ani_vertigo + 1> Ani_Def_Name{{
    {"Ani_stand", "stand"},
    {"Ani_run", "run"},
    {"Ani_die", "dead"},
    {"Ani_hitted", "hitted"},
    {"Ani_cheers", "cheers"},
    {"Ani_attack", "attack"},
    {"Ani_skill", "skill"},
    {"Ani_manual_skill", "manualskill"},
    {"Ani_fly", "fly"},
    {"Ani_vertigo", "vertigo"},
}};
} // namespace

std::string_view GetAniName_Def(Ani_Def_Key key) { return Ani_Def_Name[key].usual; }

std::string_view GetAniName_Res_ID(std::int64_t resource, Ani_Def_Key key) {
    return ::GetAniName_Res_ID(resource, Ani_Def_Name[key].column);
}

} // namespace fight
