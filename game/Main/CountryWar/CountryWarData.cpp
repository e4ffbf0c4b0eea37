// The roads and the regions of the fog are kept in memory, because each search for a route uses them all.
// tools/warmap.py generates the roads from the file that the map is painted from.
#include "game/Main/CountryWar/CountryWarData.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "engine/files.h"
#include "engine/json.h"
#include "engine/log.h"

using namespace engine;

namespace war {

namespace {

// Array indices in the file: a city is [number, roads, position], a road [neighbour, bends].
enum CityRoad_Struct { E_CityRoad_Struct_Node, E_CityRoad_Struct_TarGets, E_CityRoad_Struct_Place };
enum CityRoad_Struct_TarGetNode { E_CityRoad_Struct_TarGetNode, E_CityRoad_Struct_TarGetPoint };

Vec pointOf(const Json& point) {
    return {float(point[0].number().value_or(0)), float(point[1].number().value_or(0))};
}

std::vector<CityRoadNode> Loadcityroad_editData() {
    auto net = Json::parse(readContent("tables/cityroad_edit.json").value_or(""));
    if (!net) return log("war: cannot read tables/cityroad_edit.json"), std::vector<CityRoadNode>();
    std::vector<CityRoadNode> all;
    for (const Json& entry : net->list()) {
        CityRoadNode city{CityId(entry[E_CityRoad_Struct_Node].integer().value_or(0)),
                          pointOf(entry[E_CityRoad_Struct_Place])};
        for (const Json& target : entry[E_CityRoad_Struct_TarGets].list()) {
            CityRoadTarget road{CityId(target[E_CityRoad_Struct_TarGetNode].integer().value_or(0))};
            for (const Json& point : target[E_CityRoad_Struct_TarGetPoint].list())
                road.Points.push_back(pointOf(point));
            city.TarGetArrs.push_back(std::move(road));
        }
        all.push_back(std::move(city));
    }
    std::ranges::sort(all, {}, &CityRoadNode::CurNode);
    return all;
}

const CityRoadTarget* findRoad(CityId from, CityId to) {
    const CityRoadNode* city = findCity(from);
    if (!city) return nullptr;
    auto road = std::ranges::find(city->TarGetArrs, to, &CityRoadTarget::TarNode);
    return road == city->TarGetArrs.end() ? nullptr : &*road;
}

/// Calls `read` once, and again whenever an update has replaced the tables.
template <class Read>
const auto& kept(Read read) {
    static auto known = tableUpdates();
    static auto result = read();
    if (known != tableUpdates()) {
        known = tableUpdates();
        result = read();
    }
    return result;
}

} // namespace

const std::vector<CityRoadNode>& cities() { return kept(Loadcityroad_editData); }

const CityRoadNode* findCity(CityId city) {
    const auto& all = cities();
    auto found = std::ranges::lower_bound(all, city, {}, &CityRoadNode::CurNode);
    return found == all.end() || found->CurNode != city ? nullptr : &*found;
}

Vec placeOf(CityId city) {
    const CityRoadNode* found = findCity(city);
    return found ? found->place : Vec();
}

std::vector<CityId> GetAroundLinkCity(CityId city) {
    std::vector<CityId> around;
    if (const CityRoadNode* found = findCity(city))
        for (const CityRoadTarget& road : found->TarGetArrs) around.push_back(road.TarNode);
    return around;
}

bool linked(CityId from, CityId to) { return findRoad(from, to); }

std::span<const Vec> GetLinkCityData(CityId from, CityId to) {
    const CityRoadTarget* road = findRoad(from, to);
    return road ? road->Points : std::span<const Vec>();
}

double roadTime(CityId from, CityId to) {
    if (!linked(from, to)) return 0;
    double length = 0;
    Vec last = placeOf(from);
    for (Vec point : GetLinkCityData(from, to)) length += (point - std::exchange(last, point)).length();
    return (length + (placeOf(to) - last).length()) / roadSpeed;
}

TableRow GetIndexByCTag(CityId city) { return table("countrycity").first("CityID", city); }

std::string_view GetCityNameByCityID(CityId city) { return GetIndexByCTag(city).text("CityName"); }

CityId GetMainCityByCountry(COUNTRY_TYPE country) { return cityOfKingdom(country, 1); }

bool isCapital(CityId city) {
    return std::ranges::any_of(kingdoms, [&](auto country) { return GetMainCityByCountry(country) == city; });
}

std::string_view GetCountryNameByIndex(COUNTRY_TYPE country) {
    static const std::vector<std::string_view> names{"魏", "蜀", "吴", "群", "蛮", "蛮", "蛮", "黄"};
    return nthOrEmpty(names, country);
}

std::string GetCountryPathByTag(COUNTRY_TYPE country) {
    bool ownFlag = isKingdom(country) || country == COUNTRY_TYPE_QUN || country == COUNTRY_TYPE_HUANG;
    int flag = ownFlag ? country : COUNTRY_TYPE_BEIDI;
    return fmt::format("Image/imgres/common/country/country_{}.png", flag); // {} = 1 2 3 4 5 8
}

TableRow GetIdByInfo(COUNTRY_TYPE country, int level) {
    return table("country").first("Country", country, "CounLv", level);
}

TableRow GetCountryCityRes(CityId city) {
    return table("resani").getDataById(GetIndexByCTag(city).number("CityImg"));
}

TableRow GetCountryRes(COUNTRY_TYPE country, int level) {
    return table("resani").getDataById(GetIdByInfo(country, level).number("CounImgID"));
}

std::int64_t GetGeneralResId(GeneralId general) {
    return table("general").getDataById(general).number("ResID");
}

CityId GetMistyCityID(int row) { return coveredBy(row).empty() ? CityId() : coveredBy(row).front(); }

std::span<const CityId> coveredBy(int row) {
    const auto& regions = kept([] {
        std::map<int, std::vector<CityId>> all;
        for (TableRow region : table("misty").rows()) {
            auto& covered = all[region.id<int>()] = {region.id<CityId>("CityID")};
            for (auto city : region.numbersAcross("MistyCityID#")) {
                if (!city) break;
                covered.emplace_back(city);
            }
        }
        return all;
    });
    auto found = regions.find(row);
    return found == regions.end() ? std::span<const CityId>() : found->second;
}

CityId cityOfKingdom(COUNTRY_TYPE country, int which) {
    static constexpr const char* rows[] = {"WeiCapital", "ShuCapital", "WuCapital"};
    return isKingdom(country) ? CityId(globalParameter(rows[country - COUNTRY_TYPE_WEI], which)) : CityId();
}

} // namespace war
