// One card on the bar: square if it can merge, round for an engine skill.
#pragma once

#include <functional>
#include <span>
#include <vector>

#include "engine/figure.h"
#include "engine/sprite.h"
#include "game/Fight_New/Fight_NewDef.h"

namespace cardfight {

inline constexpr const char* cardLights = "zhandoutiao_texiao"; ///< all light effects of the bar

class Scene_SkillUIObj : public engine::Sprite {
public:
    /// `flashes`: whether the first call of Fun_PlayHitAni() makes the card flash. The bar calls that
    /// function for the last card of the row, whenever a new card has reached its slot.
    Scene_SkillUIObj(SkillGroupCard& card, bool flashes);

    SkillGroupCard& SKillTab;

    /// Slides the card to its slot. It cannot be tapped until it has arrived.
    void slideIn(engine::Vec slot, double seconds, std::function<void()> arrived);
    void Fun_MovePos(engine::Vec slot);
    /// `group`: the merged cards, if this card is the leftmost of them; otherwise empty. Restarts the light
    /// around them only if the group has changed.
    void Fun_PlaySkillAni(std::span<Scene_SkillUIObj* const> group);
    void Fun_PlayHitAni();
    void Fun_SetLifeUI(bool alive);

private:
    void light(std::string_view onset, std::string loop, int layer);
    void onArrived();

    std::vector<Scene_SkillUIObj*> shownGroup;
    bool flashes;
    bool m_Life = true;
};

} // namespace cardfight
