// The geography of the war: the positions of cities, the roads, and the cities under each region of fog. It
// changes only when an update is installed. Positions are in units of the map, from its lower left corner. An
// unknown city has no name and no roads.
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
    std::vector<engine::Vec> Points; ///< the bends of the road, without the two cities
};

struct CityRoadNode {
    CityId CurNode;
    engine::Vec place;
    std::vector<CityRoadTarget> TarGetArrs;
};

/// All cities, sorted by number.
const std::vector<CityRoadNode>& cities();
/// nullptr for an unknown city.
const CityRoadNode* findCity(CityId city);
engine::Vec placeOf(CityId city);
/// The cities that a road connects with this one.
std::vector<CityId> GetAroundLinkCity(CityId city);
bool linked(CityId from, CityId to);
/// The bends of a road, in the order from `from` to `to`.
std::span<const engine::Vec> GetLinkCityData(CityId from, CityId to);
/// How many seconds a team takes for a road, as the servers calculate it; 0 if there is no road.
double roadTime(CityId from, CityId to);
inline constexpr double roadSpeed = 100; ///< how fast the servers move teams, in map units per second

/// A city's row of `countrycity`.
TableRow GetIndexByCTag(CityId city);
std::string_view GetCityNameByCityID(CityId city);
/// The row of `resani` with a city's figure, for screens other than the map.
TableRow GetCountryCityRes(CityId city);

inline constexpr COUNTRY_TYPE kingdoms[] = {COUNTRY_TYPE_WEI, COUNTRY_TYPE_SHU, COUNTRY_TYPE_WU};
constexpr bool isKingdom(COUNTRY_TYPE country) {
    return country >= COUNTRY_TYPE_WEI && country <= COUNTRY_TYPE_WU;
}
/// The capital of a kingdom; 0 for other countries.
CityId GetMainCityByCountry(COUNTRY_TYPE country);
bool isCapital(CityId city);
/// The name of a country in one character; "" for an unknown country.
std::string_view GetCountryNameByIndex(COUNTRY_TYPE country);
/// The picture of a country's flag. The three border peoples share one.
std::string GetCountryPathByTag(COUNTRY_TYPE country);
/// The row of `country` for a kingdom at this level.
TableRow GetIdByInfo(COUNTRY_TYPE country, int level);
/// The row of `resani` with the emblem of a kingdom at this level.
TableRow GetCountryRes(COUNTRY_TYPE country, int level);

/// The row of `AnimationData` with a general's figure; 0 for an unknown general.
std::int64_t GetGeneralResId(GeneralId general);

// Regions in the fog. `row` is a row of `misty`.

/// The city at the centre of the region, where its defenders are.
CityId GetMistyCityID(int row);
/// All cities that the region covers, the centre first.
std::span<const CityId> coveredBy(int row);

/// A kingdom's city from `globedefine`. `which`: 1 is the capital, 2 a city next to it.
CityId cityOfKingdom(COUNTRY_TYPE country, int which);

} // namespace war
