// The ranked contest without a window: brackets of ranks, who may challenge, and how names and times are
// written. The server goes by the same rules.
#pragma once

#include <string>
#include <string_view>

#include "game/serverDB/DataTable.h"
#include "game/serverDB/arena.h"

namespace contest {

inline constexpr int opponentSlots = 3;
/// Lords below this rank are shown without a rank.
inline constexpr Count lastRanked = 10000;

/// The row of `arena` whose bracket holds a rank; none below 1.
TableRow GetRankID(Count rank);
inline std::string_view GetRankNameByID(TableRow bracket) { return bracket.text("Title"); }
/// What a day in this bracket brings.
inline RewardId GetRewardID(TableRow bracket) { return bracket.id<RewardId>("DayRewardID"); }

/// Every challenge is fought at this point of this scene.
SceneId contestScene();
inline constexpr PointIndex contestPoint{1};
/// What one costs.
ConsumeId GetBWConsumeID();
/// The challenges of a day, and those that are left when so many are used.
Count GetTotalTimes();
Count GetVSTimes(Count used);

enum class Refusal { None, CoolingDown, NoneLeft, CannotPay };
Refusal judgeChallenge(Count coolDown, Count challengesLeft, bool canPay);
std::string_view wordsOf(Refusal refusal);

/// The opponent of a slot, from 1, the best rank first; one without an id when there are fewer.
ContestOpponentRecord GetPlayerDataByIndex(int slot);
/// The lord as if he were one of them.
ContestOpponentRecord GetSelfData();

/// "1:15"; minutes go on above 60.
std::string DealScenedsToStr(Count seconds);
/// A name from top to bottom, a character a line.
std::string GetStrChangeRow(std::string_view name);

} // namespace contest
