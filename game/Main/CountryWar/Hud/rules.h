// The rules of what is done with the lord's teams from the HUD: what a head says and what a tap on it does,
// how much medicine a team takes, and what a high order costs.
#pragma once

#include <string_view>
#include <vector>

#include "game/Rules/costs.h"
#include "game/serverDB/war.h"

namespace war {

/// What a head says of a state; without `text` when it has no word for it.
struct StateWord {
    std::string_view text;
    enum Mood { Fighting, Resting, UnderWay } mood = Fighting;
};
StateWord wordOf(PlayerState state);
/// "主" for the lord's own team, the number for a hired one.
std::string markOf(TeamId team);

enum class HeadTap { Nothing, Find, WatchDuel, WatchFog, OfferRelease };
HeadTap meaningOfTap(PlayerState state);
/// The gold that buys a team out of prison.
Count GetUnlockPrisonConsume();

// Healing.

/// A team takes medicine only while it is free or under way.
constexpr bool takesMedicine(PlayerState state) {
    return state == E_PlayerState_Free || state == E_PlayerState_Move;
}
inline bool offersRecovery(const TeamRecord& team) {
    return takesMedicine(team.TeamState) && team.TeamBloodCur < team.TeamBloodMax;
}
/// The medicine, and the life that one restores.
ItemId GetRecoveryBloodCons();
Count GetReconveryBloodNum();
/// As many of those that are wanted as are held and of use; but at least one.
Count recoveryCount(Count wanted, Count held, const TeamRecord& team, Count each);

// High orders.

inline constexpr Count orderSeconds = 1800;
/// "血战" or "坚守".
std::string_view orderWord(PlayerState kind);

/// What it costs to send these teams, summed by currency and item. The lord's own goes for nothing.
std::vector<ConsumeSlot> orderPrice(const WarTeams& all, const std::vector<TeamId>& chosen);

} // namespace war
