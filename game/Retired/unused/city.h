// What the city can do and nothing asks for so far.
#pragma once

#include <span>
#include <utility>

#include "engine/node.h"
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

/// Shows so many of some labels, from the first, and hides the others.
void TabLabelShow(std::span<engine::Node* const> labels, std::size_t count);

/// Whole minutes, and the seconds that remain.
inline std::pair<Count, Count> ChangeFormat(Count seconds) { return {seconds / 60, seconds % 60}; }

/// Takes away the popup of a new level.
void CloseUpGradeLayer();
