// What the camp remembers on the device: that the player does not want to be asked again today before he pays
// for new candidates. And whether a candidate serves him already.
#pragma once

#include <vector>

#include "engine/clock.h"
#include "game/serverDB/mercenary.h"

namespace legion {

/// The day on which he said so.
void SaveTimeStatus(const engine::Date& today);
bool IsTimeJudge(const engine::Date& today);

// How he left the question's box; nothing hangs on it.
void SaveCheckBoxStatus(bool ticked);
void SetRefreshStatus(bool ticked);

bool CheckWhetherOwn(MercenaryId candidate, const std::vector<MercenaryRecord>& hired);

} // namespace legion
