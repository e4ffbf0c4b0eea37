// The way to the level of the legion's country, from its town.
#pragma once

namespace country {

/// The tab of the officials is empty.
enum CountryTab { Country = 1, GPost };

/// Asks for the standing and the power of the three kingdoms first. False when it is open already.
bool ShowCountryLevel(CountryTab tab = Country);

} // namespace country
