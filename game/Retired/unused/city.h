// Functions of the city that no screen uses at present.
#pragma once

#include <span>
#include <utility>

#include "engine/node.h"
#include "game/Base/ids.h"

/// Closes everything that is open over the city, the button ring too, and hides the lord's panel.
void ClearUI();

// These functions show a number in a widget of the city. The city's currency bar shows the same values,
// except for the star souls.
void SetFightNumber(Count value);
void SetTili(Count value);
void SetNaili(Count value);
void SetGold(Count value);
void SetSilver(Count value);
void SetXingHun(Count value);

/// Shows the first `count` labels and hides the others.
void TabLabelShow(std::span<engine::Node* const> labels, std::size_t count);

/// Splits seconds into minutes and seconds.
inline std::pair<Count, Count> ChangeFormat(Count seconds) { return {seconds / 60, seconds % 60}; }

/// Closes the level-up popup.
void CloseUpGradeLayer();
