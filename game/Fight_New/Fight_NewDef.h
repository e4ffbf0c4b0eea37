// The card battle: an experiment that only the developer's menu opens. Fighters attack from their places, and
// skills are cast by tapping cards, which merge on a bar. It reuses the real battle's record, targets,
// effects, projectiles and names; this file adds the names that only the card battle has.
#pragma once

#include "game/Fight/rules.h"

namespace cardfight {

using fight::Attack, fight::BattleData, fight::BuffGainType, fight::DamageState, fight::FighterData,
    fight::FightPos, fight::SkillSlot;
using enum fight::BuffGainType;
using enum fight::DamageState;

inline constexpr Count UseAnger = 4;
inline constexpr SkillSlot noSkill{-1};

enum class Scene_Type { Type_Base = 1, Type_Other };

/// The number of cards that are cast as one. The damage is multiplied by this number.
enum FightClear_Type { Type_SingleClear = 1, Type_DoubelClear, Type_TripleClear };

/// A skill that is offered as a card. All its cards, on the bar or queued, share this one record.
struct SkillGroupCard {
    GeneralId m_FaceID;
    SkillSlot m_SkillIndex = SkillSlot::Anger; ///< the skill's slot; only `Anger` cards merge
    int m_SkillID = 0;
    /// The card's group, 1 to 3 (see `SkillGroups` in rules.h). It also selects the card's colour.
    int m_groupIndex = 1;
    FightPos m_pObj;                 ///< the general who casts it
    int m_iCount = Type_SingleClear; ///< how many cards were merged at the last tap
};

} // namespace cardfight
