// The card battle: an experiment that only the developer's menu opens. Nobody walks, and skills are cast by
// tapping cards that merge on a bar. It stands on the real battle's record, targets, effects and projectiles,
// and uses that battle's names; this file adds the names that only the card battle has.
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

/// How many cards have merged; a cast is so many times as strong.
enum FightClear_Type { Type_SingleClear = 1, Type_DoubelClear, Type_TripleClear };

/// A skill that can come as a card. All its cards, on the bar or queued, are this one record.
struct SkillGroupCard {
    GeneralId m_FaceID;
    SkillSlot m_SkillIndex = SkillSlot::Anger; ///< only cards of this slot merge
    int m_SkillID = 0;
    int m_groupIndex = 1;            ///< 1 to 3, which is its colour too
    FightPos m_pObj;                 ///< who casts it
    int m_iCount = Type_SingleClear; ///< of the last tap
};

} // namespace cardfight
