// Opens the screen that shows the level of the legion's country.
#pragma once

namespace country {

/// The tabs of the screen. `GPost`, the tab of the officials, is empty.
enum CountryTab { Country = 1, GPost };

/// First requests the levels and powers of the three kingdoms. Returns false if the screen is already open.
bool ShowCountryLevel(CountryTab tab = Country);

} // namespace country
