// Before the player pays for new candidates, he is asked to confirm. If he does not want to be asked again
// today, that is saved on his device. There is also a check whether a candidate is already hired.
#pragma once

#include <vector>

#include "engine/clock.h"
#include "game/serverDB/mercenary.h"

namespace legion {

/// Saves that the player ticked "don't ask again" today.
void SaveTimeStatus(const engine::Date& today);
/// Whether the player ticked it today.
bool IsTimeJudge(const engine::Date& today);

// These save the last state of the check box "don't ask again". Only retired screens read it.
void SaveCheckBoxStatus(bool ticked);
void SetRefreshStatus(bool ticked);

bool CheckWhetherOwn(MercenaryId candidate, const std::vector<MercenaryRecord>& hired);

} // namespace legion
