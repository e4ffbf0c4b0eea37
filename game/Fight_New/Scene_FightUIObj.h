// The bar of the card battle: a row of up to eight cards, in which equal neighbours merge, and a button to
// leave. Tapping a card casts it together with the cards it has merged with, and the row closes the gap.
#pragma once

#include <functional>
#include <set>
#include <vector>

#include "game/Common/screen.h"
#include "game/Fight_New/rules.h"

namespace cardfight {

class Scene_SkillUIObj;

class Scene_FightUIObj : public Screen {
public:
    static constexpr std::size_t m_MaxVel = 8;

    Scene_FightUIObj();

    std::function<void(SkillGroupCard& card, int merged)> onCast;
    std::function<void()> onLeave;

    /// Ignores the card if the bar is full.
    void Fun_AddSkill(SkillGroupCard& card);
    /// Called when a general has died: turns his cards grey. A tap on a grey card still removes it.
    void Fun_CheckListLife(GeneralId general);

private:
    engine::Vec slot(std::size_t place) const;
    std::vector<Merged> groups() const;
    void regroup();
    void castGroup(Scene_SkillUIObj& tapped);

    engine::Node& m_RootPanel;
    std::vector<Scene_SkillUIObj*> m_FightPool; ///< from left to right
    std::set<GeneralId> m_DeathList;
};

} // namespace cardfight
