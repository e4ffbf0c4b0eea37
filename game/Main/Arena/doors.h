// Opens the ranked contest.
#pragma once

namespace contest {

/// Tells the player and returns false if the contest is locked.
bool ShowCompetition();

} // namespace contest
