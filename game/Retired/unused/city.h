// What the city can do and nothing asks for so far.
#pragma once

#include <utility>

#include "game/Base/ids.h"

/// Ends whatever lies over the city, the root button ring too, and hides the lord's panel.
void ClearUI();

// Numbers on places of their own in the city; the bar of currencies shows the same.
void SetFightNumber(Count value);
void SetTili(Count value);
void SetNaili(Count value);
void SetGold(Count value);
void SetSilver(Count value);
void SetXingHun(Count value);

/// Whole minutes, and the seconds that remain.
inline std::pair<Count, Count> ChangeFormat(Count seconds) { return {seconds / 60, seconds % 60}; }
