// Rules for the names and settings of legions. The built-in server uses the same ones.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/serverDB/corps.h"

namespace legion {

// Names. The checks return the tip that explains what is wrong, or an empty id if the name is valid.

/// Checks that a name has no spaces and at most six Chinese characters or twelve letters.
TipId CheckNameIsSuit(std::string_view name);
/// Checks that a name has 3 to 24 bytes and that no legion in `others` has it.
TipId checkFoundingName(std::string_view name, const std::vector<CorpsSummary>& others = {});
/// Removes all spaces.
std::string CheckSentText(std::string text);

// Kingdoms.

/// Whether a kingdom is so much stronger than one of the others that nobody may change to it.
bool CheckCountryPower(int country, Count wei, Count shu, Count wu);

// Settings.

/// Whether a text has the right length for a description or a notice.
bool fitsAsNotice(std::string_view text);

enum class Step { Back = -1, Forward = 1 };
/// The next or previous value of a setting. At the end of its range, the value stays the same.
CorpsAdmission stepped(CorpsAdmission admission, Step step);
int steppedLevel(int needLevel, Step step);
std::string_view textOf(CorpsAdmission admission);

/// Writes a setting into the legion's record. Returns false and changes nothing if the value is out of range.
bool apply(const CorpsSetting& setting, CorpsInfoRecord& corps);

} // namespace legion
