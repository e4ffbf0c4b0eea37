// One card on the bar: square for a skill that merges, round for an engine skill.
#pragma once

#include <functional>
#include <span>
#include <vector>

#include "engine/figure.h"
#include "engine/sprite.h"
#include "game/Fight_New/Fight_NewDef.h"

namespace cardfight {

inline constexpr const char* cardLights = "zhandoutiao_texiao"; ///< the figure of all lights on the bar

class Scene_SkillUIObj : public engine::Sprite {
public:
    /// `flashes`: once, when a card arrives while this one is the last.
    Scene_SkillUIObj(SkillGroupCard& card, bool flashes);

    SkillGroupCard& SKillTab;

    /// It cannot be tapped before it has arrived.
    void slideIn(engine::Vec slot, double seconds, std::function<void()> arrived);
    void Fun_MovePos(engine::Vec slot);
    /// The cards that this one leads from the left, itself among them; none when another leads it. The light
    /// around them begins anew only when they change.
    void Fun_PlaySkillAni(std::span<Scene_SkillUIObj* const> group);
    void Fun_PlayHitAni();
    void Fun_SetLifeUI(bool alive);

private:
    void light(std::string_view onset, std::string loop, int layer);
    void rest();

    std::vector<Scene_SkillUIObj*> led;
    bool flashes;
    bool m_Life = true;
};

} // namespace cardfight
