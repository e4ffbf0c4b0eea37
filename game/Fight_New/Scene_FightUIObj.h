// The bar of the card battle: a row of eight cards at most, in which equal neighbours merge, and the way out.
// A tap takes a card with those it has merged with, and the row closes up.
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

    /// A full bar drops it.
    void Fun_AddSkill(SkillGroupCard& card);
    /// He has fallen: his cards are grey from now on, and can still be tapped away.
    void Fun_CheckListLife(GeneralId general);

private:
    engine::Vec slot(std::size_t place) const;
    std::vector<Merged> groups() const;
    void regroup();
    void take(Scene_SkillUIObj& tapped);

    engine::Node& m_RootPanel;
    std::vector<Scene_SkillUIObj*> m_FightPool; ///< from the left
    std::set<GeneralId> m_DeathList;
};

} // namespace cardfight
