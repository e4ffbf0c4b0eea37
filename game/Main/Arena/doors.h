// Opens the ranked contest.
#pragma once

namespace contest {

/// Returns false, with a tip, if the contest is locked.
bool ShowCompetition();

} // namespace contest
