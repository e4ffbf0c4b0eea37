// The card battle's rules, without UI: who fights, which cards are offered, how they merge, how hard a skill
// hits.
#pragma once

#include <array>
#include <optional>
#include <span>
#include <vector>

#include "game/Fight_New/Fight_NewDef.h"

namespace cardfight {

struct Team {
    std::array<GeneralId, fight::MaxTeamPlayCount + 1> generals; ///< slots 1 to 5, then the guardian
    double enemyLife = 1;                                        ///< multiplies the enemies' life
};
/// A team that gets only one kind of card, which is seldom offered and never merges.
inline constexpr Team testTeam{{{{}, {}, {}, {}, GeneralId(6049), {}}}};
/// A team that gets all six kinds of cards. The enemies have more life, because otherwise each wave would end
/// before two cards are offered.
inline constexpr Team fullTeam{
    {{GeneralId(6001), GeneralId(6004), GeneralId(6002), GeneralId(6005), GeneralId(6049), {}}}, 10};

/// The test battle: the generals of `team` at level 1 against three waves of the first chapter.
std::optional<BattleData> Fun_InitTestFightData(const Team& team);

/// Three groups of two cards. A card is nullopt if its general is missing.
using SkillGroups = std::array<std::array<std::optional<SkillGroupCard>, 2>, 3>;
SkillGroups Fun_SetSkillGroup(const BattleData& record);
/// The cards that are offered in one second. Both rolls are from 1 to 100: `groupRoll` selects the group, and
/// `secondRoll` decides whether the group's second card is offered too.
std::vector<SkillGroupCard*> Skilltick(SkillGroups& groups, int groupRoll, int secondRoll);

/// Neighbouring cards that are cast as one: the index of the first, and their number.
struct Merged {
    std::size_t first, count;
    bool operator==(const Merged&) const = default;
};
/// Groups a row of cards: equal neighbours merge, from the left, up to three cards per group.
std::vector<Merged> groupsOf(std::span<const SkillGroupCard* const> row);

/// Updates the caster's anger and engine points for an attack.
void settleAngerAndEngine(FighterData& caster, SkillSlot slot);
/// Rolls the damage to each target, and the buff or state that the attack causes. `merged` is the number of
/// cards that were cast as one.
void rollDamage(Attack& attack, const BattleData& record, int merged, fight::BattleDice& dice);

} // namespace cardfight
