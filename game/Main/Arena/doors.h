// The way to the ranked contest.
#pragma once

namespace contest {

/// False when it is not open to the lord; he is told so.
bool ShowCompetition();

} // namespace contest
