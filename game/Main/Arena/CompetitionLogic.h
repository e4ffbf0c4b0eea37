// The rules of the ranked contest, without UI: rank brackets, when a challenge is allowed, and how names and
// times are written. The built-in server uses them too.
#pragma once

#include <string>
#include <string_view>

#include "game/serverDB/DataTable.h"
#include "game/serverDB/arena.h"

namespace contest {

inline constexpr int opponentSlots = 3;
/// A lord's card shows him as unranked if his rank is beyond this.
inline constexpr Count lastRanked = 10000;

/// The row of `arena` whose bracket contains this rank; an empty row if the rank is below 1.
TableRow GetRankID(Count rank);
inline std::string_view GetRankNameByID(TableRow bracket) { return bracket.text("Title"); }
/// The daily reward of a bracket.
inline RewardId GetRewardID(TableRow bracket) { return bracket.id<RewardId>("DayRewardID"); }

/// The scene and the point where every challenge is fought.
SceneId contestScene();
inline constexpr PointIndex contestPoint{1};
/// The cost of a challenge.
ConsumeId GetBWConsumeID();
/// Challenges per day, and how many of them are left when `used` have been fought.
Count GetTotalTimes();
Count GetVSTimes(Count used);

enum class Refusal { None, CoolingDown, NoneLeft, CannotPay };
Refusal checkChallenge(Count coolDown, Count challengesLeft, bool canPay);
std::string_view textOf(Refusal refusal);

/// The opponent in a slot. Slot 1 has the opponent with the best rank. Returns an empty record if there are
/// fewer opponents.
ContestOpponentRecord GetPlayerDataByIndex(int slot);
/// The lord himself, as an opponent record.
ContestOpponentRecord GetSelfData();

/// Minutes and seconds, without hours: "1:15", "75:00".
std::string DealScenedsToStr(Count seconds);
/// The name written vertically, one character per line.
std::string GetStrChangeRow(std::string_view name);

} // namespace contest
