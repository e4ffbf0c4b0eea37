// What a legion may be called, and how its settings change. The server decides by the same rules.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/serverDB/corps.h"

namespace legion {

// Names. Each rule answers with the tip that tells what is wrong, or with none.

/// No blank, and no wider than six Chinese characters or twelve letters.
TipId CheckNameIsSuit(std::string_view name);
/// Of 3 to 24 bytes, and not the name of one of these other legions.
TipId checkFoundingName(std::string_view name, const std::vector<CorpsSummary>& others = {});
/// Without its blanks.
std::string CheckSentText(std::string text);

// Kingdoms.

/// Whether a kingdom is so much stronger than one of the others that nobody may go over to it.
bool CheckCountryPower(int country, Count wei, Count shu, Count wu);

// Settings.

/// Whether a description or a notice is neither too short nor too long.
bool fitsAsNotice(std::string_view text);

enum class Step { Back = -1, Forward = 1 };
/// At either end they stay as they are.
CorpsAdmission stepped(CorpsAdmission admission, Step step);
int steppedLevel(int needLevel, Step step);
std::string_view textOf(CorpsAdmission admission);

/// Writes a setting into the legion's record. False, and no change, for a number that it cannot have.
bool apply(const CorpsSetting& setting, CorpsInfoRecord& corps);

} // namespace legion
