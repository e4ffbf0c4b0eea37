// The land of the war, which never changes: where its cities stand, how its roads run, what its regions in
// the fog cover. Places are in units of the map, from its lower left corner. A city that there is not has no
// name and no roads.
#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "engine/geometry.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/war.h"

namespace war {

struct CityRoadTarget {
    CityId TarNode;
    std::vector<engine::Vec> Points; ///< the bends on the way, without the two cities
};

struct CityRoadNode {
    CityId CurNode;
    engine::Vec place;
    std::vector<CityRoadTarget> TarGetArrs;
};

/// All cities, in the order of their numbers.
const std::vector<CityRoadNode>& cities();
/// nullptr for a city that there is not.
const CityRoadNode* findCity(CityId city);
engine::Vec placeOf(CityId city);
/// The cities that a road leads to.
std::vector<CityId> GetAroundLinkCity(CityId city);
bool linked(CityId from, CityId to);
/// The bends of a road, in the order in which they are passed.
std::span<const engine::Vec> GetLinkCityData(CityId from, CityId to);
/// Seconds that the servers allow for a road; 0 where there is none.
double roadTime(CityId from, CityId to);
inline constexpr double roadSpeed = 100; ///< units in such a second

/// A city's row of `countrycity`.
TableRow GetIndexByCTag(CityId city);
std::string_view GetCityNameByCityID(CityId city);
/// The row of `resani` with its figure, for screens beside the map.
TableRow GetCountryCityRes(CityId city);

inline constexpr COUNTRY_TYPE kingdoms[] = {COUNTRY_TYPE_WEI, COUNTRY_TYPE_SHU, COUNTRY_TYPE_WU};
constexpr bool isKingdom(COUNTRY_TYPE country) {
    return country >= COUNTRY_TYPE_WEI && country <= COUNTRY_TYPE_WU;
}
/// The capital of a kingdom; the other countries have none.
CityId GetMainCityByCountry(COUNTRY_TYPE country);
bool isCapital(CityId city);
/// Its name in one character; "" for a country that there is not.
std::string_view GetCountryNameByIndex(COUNTRY_TYPE country);
/// The picture of a country's flag. The peoples of the border share one.
std::string GetCountryPathByTag(COUNTRY_TYPE country);
/// The row of `country` for a kingdom at a level, and that of `resani` with the figure that stands for it.
TableRow GetIdByInfo(COUNTRY_TYPE country, int level);
TableRow GetCountryRes(COUNTRY_TYPE country, int level);

/// The row of `AnimationData` with a general's figure; 0 when there is no such general.
std::int64_t GetGeneralResId(GeneralId general);

// Of a region in the fog, by the row of `misty` that it shows.

/// The city in its centre, which its defenders hold.
CityId GetMistyCityID(int row);
/// All that it covers, the centre first.
std::span<const CityId> coveredBy(int row);

/// One of the cities that the settings name for a kingdom; the first is its capital.
CityId cityOfKingdom(COUNTRY_TYPE country, int which);

} // namespace war
