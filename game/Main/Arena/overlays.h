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
/// A list of the past fights that are in the cache. Each can be replayed.
void ShowCompetitionRecord(Life& opener);

/// Shows a rank on a node with the layout CompeteRank: the number, or "unranked" beyond `lastRanked`.
void showRank(View place, Count rank);

} // namespace contest
