// What the card battle decides without a node: who fights, which cards come, how they merge, how hard a
// skill hits.
#pragma once

#include <array>
#include <optional>
#include <span>
#include <vector>

#include "game/Fight_New/Fight_NewDef.h"

namespace cardfight {

struct Team {
    std::array<GeneralId, fight::MaxTeamPlayCount + 1> generals; ///< slots 1 to 5, and the guardian
    double enemyLife = 1;                                        ///< a factor
};
/// It has a single card, which is rare and never merges,
inline constexpr Team testTeam{{{{}, {}, {}, {}, GeneralId(6049), {}}}};
/// and this one has all six. Its enemies are tougher, or each wave would fall before two cards have come.
inline constexpr Team fullTeam{
    {{GeneralId(6001), GeneralId(6004), GeneralId(6002), GeneralId(6005), GeneralId(6049), {}}}, 10};

/// The test battle: these generals at level 1 against three waves of the first chapter.
std::optional<BattleData> Fun_InitTestFightData(const Team& team);

/// Three groups of two cards. A card whose general is missing is none.
using SkillGroups = std::array<std::array<std::optional<SkillGroupCard>, 2>, 3>;
SkillGroups Fun_SetSkillGroup(const BattleData& record);
/// The cards of one second, by two rolls from 1 to 100: for the group, and for its second card.
std::vector<SkillGroupCard*> Skilltick(SkillGroups& groups, int groupRoll, int secondRoll);

/// Neighbours on the bar that are tapped as one. Places count from 0.
struct Merged {
    std::size_t first, count;
    bool operator==(const Merged&) const = default;
};
/// Every run of equal cards falls into threes from the left.
std::vector<Merged> groupsOf(std::span<const SkillGroupCard* const> row);

/// Moves anger and engine for a skill that hits.
void settleAngerAndEngine(FighterData& caster, SkillSlot slot);
/// Fills in what each target takes from a card of so many, and what the attack leaves.
void rollDamage(Attack& attack, const BattleData& record, int merged, fight::BattleDice& dice);

} // namespace cardfight
