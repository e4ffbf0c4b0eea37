// What the contest's screen opens over itself.
#pragma once

#include "game/Base/life.h"
#include "game/Common/view.h"
#include "game/serverDB/arena.h"

namespace contest {

/// Somebody's card with his formation.
void ShowMatrixInfo(Life& opener, const ContestOpponentRecord& lord);
/// The rules, and what the lord's rank brings each day.
void ShowCompetitionInfo(Life& opener);
/// The fights that the server has last listed, to be watched again.
void ShowCompetitionRecord(Life& opener);

/// On a `layout/CompeteRank`: the number, or the mark of those who have none.
void showRank(View place, Count rank);

} // namespace contest
