// The rules for the lord's teams on the HUD: what a team's portrait shows and what a tap on it does, how much
// medicine a team needs, and what a high order costs.
#pragma once

#include <string_view>
#include <vector>

#include "game/Rules/costs.h"
#include "game/serverDB/war.h"

namespace war {

/// The word on a team's portrait that describes the team's state, such as 休息, and the mood that sets the
/// word's colour. `text` is empty for a state without a word.
struct StateWord {
    std::string_view text;
    enum Mood { Fighting, Resting, UnderWay } mood = Fighting;
};
StateWord wordOf(PlayerState state);
/// The mark on a team's portrait: "主" for the lord's own team, the team's number for a hired one.
std::string markOf(TeamId team);

enum class HeadTap { Nothing, Find, WatchDuel, WatchFog, OfferRelease };
HeadTap meaningOfTap(PlayerState state);
/// The gold that buys a team out of prison.
Count GetUnlockPrisonConsume();

// Healing.

/// A team can take medicine only while it is free or moving.
constexpr bool takesMedicine(PlayerState state) {
    return state == E_PlayerState_Free || state == E_PlayerState_Move;
}
inline bool offersRecovery(const TeamRecord& team) {
    return takesMedicine(team.TeamState) && team.TeamBloodCur < team.TeamBloodMax;
}
/// The medicine that heals teams, and how much life one piece restores.
ItemId GetRecoveryBloodCons();
Count GetReconveryBloodNum();
/// How many medicines to use: the smallest of `wanted`, `held` and the number that the team needs, but at
/// least 1. `each`: the life that one medicine restores.
Count recoveryCount(Count wanted, Count held, const TeamRecord& team, Count each);

// High orders.

inline constexpr Count orderSeconds = 1800;
/// The name of a high order: "血战" (blood war) or "坚守" (holding a city).
std::string_view orderWord(PlayerState kind);

/// The cost of sending these teams, summed by currency and item. The lord's own team is free.
std::vector<ConsumeSlot> orderPrice(const WarTeams& all, const std::vector<TeamId>& chosen);

} // namespace war
