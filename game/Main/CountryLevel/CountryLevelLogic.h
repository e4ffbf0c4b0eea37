// The rules for raising the level of a kingdom.
#pragma once

#include "game/Main/CountryWar/CountryWarData.h"

namespace country {

inline constexpr int highestLevel = 10;

/// Experience needed for the next level; 0 at the highest level.
inline Count GetLevelUpMax(const CountryStanding& country) {
    return war::GetIdByInfo(country.Country, country.Level).number("CounUpExp");
}

enum class Rise { Allowed, TooLittleExp, Highest };
inline Rise mayRise(const CountryStanding& country) {
    if (country.Level >= highestLevel) return Rise::Highest;
    return country.Exp < GetLevelUpMax(country) ? Rise::TooLittleExp : Rise::Allowed;
}

} // namespace country
