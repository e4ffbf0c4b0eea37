// The popups of the contest's screen.
#pragma once

#include "game/Base/life.h"
#include "game/Common/view.h"
#include "game/serverDB/arena.h"

namespace contest {

/// A lord's card, with his formation.
void ShowMatrixInfo(Life& opener, const ContestOpponentRecord& lord);
/// The rules, and the daily reward for the lord's rank.
void ShowCompetitionInfo(Life& opener);
/// The lord's past fights in the cache, which can be replayed.
void ShowCompetitionRecord(Life& opener);

/// Shows a rank on a `layout/CompeteRank`: the number, or "unranked" beyond `lastRanked`.
void showRank(View place, Count rank);

} // namespace contest
