// Opens the screen that shows the level of the legion's country.
#pragma once

namespace country {

/// The tabs of the screen. `GPost`, the tab of the officials, is empty.
enum CountryTab { Country = 1, GPost };

/// Opens the screen once the levels and powers of the three kingdoms have arrived. Returns false if it is
/// already open.
bool ShowCountryLevel(CountryTab tab = Country);

} // namespace country
