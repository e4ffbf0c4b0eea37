// The six stars of a general's destiny, which are lit one after another. Stars count from 1.
#pragma once

#include "game/Main/Wujiang/training.h"
#include "game/serverDB/general.h"

namespace generals {

inline constexpr int MAX_STAR_COUNT = 6;

int GetTianMingNeedLv(GeneralId general, int star);
/// A star's bonus: its row of `attribute`, and its text.
Count GetTianMingAttrId(GeneralId general, int star);
std::string_view GetAttrDes(GeneralId general, int star);

/// The step that lights the general's next star.
Step CheckFateUpgrade(const GeneralRecord& general);

} // namespace generals
