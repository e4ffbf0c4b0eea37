// The searches for a route and for the border refer to cities by their index in cities(), so that they can
// keep their data in plain vectors.
#include "game/Main/CountryWar/CountryWarLogic.h"

#include <algorithm>
#include <limits>

#include "game/serverDB/lord.h"

namespace war {

namespace {

constexpr float stepCost = 10; ///< cost of each road, added to the distance between its two cities
constexpr float unreached = std::numeric_limits<float>::infinity();

std::size_t numberOf(const CityRoadNode& city) { return std::size_t(&city - cities().data()); }

std::vector<bool> foggedCities(const FogSlots& fog) {
    std::vector<bool> fogged(cities().size());
    for (const FogSlot& region : fog)
        for (CityId covered : coveredBy(region.MistyIndex))
            if (const CityRoadNode* city = findCity(covered)) fogged[numberOf(*city)] = true;
    return fogged;
}

struct CitySearchNode {
    const CityRoadNode* Parent = nullptr;
    float F = unreached; ///< cost of the way from the start
    bool closed = false;
};

void flood(const Front& front, CityId from, std::vector<bool>& seen, std::vector<CityId>& border) {
    for (CityId next : GetAroundLinkCity(from)) {
        const CityRoadNode* city = findCity(next);
        if (!city || seen[numberOf(*city)]) continue;
        seen[numberOf(*city)] = true;
        front.owns(next) ? flood(front, next, seen, border) : border.push_back(next);
    }
}

} // namespace

std::optional<FogId> Front::fogOver(CityId city) const {
    for (std::size_t region = 0; region < fog.size(); ++region)
        if (std::ranges::count(coveredBy(fog[region].MistyIndex), city)) return FogId(std::int64_t(region));
    return {};
}

bool Front::JudgeIsEnemyMainCity(CityId city) const {
    return isCapital(city) && city != GetMainCityByCountry(country);
}

CityTap Front::meaningOfTap(CityId city) const {
    if (cities.GetCityCenterByState2(city)) return CityTap::Shielded;
    if (auto region = fogOver(city))
        return GetMistyCityID(fog[region->value].MistyIndex) == city ? CityTap::FogCentre : CityTap::Fogged;
    if (JudgeIsEnemyMainCity(city)) return CityTap::EnemyCapital;
    return cities.GetCityState(city) == COUNTRYWAR_CITY_PEACE ? CityTap::Peace : CityTap::Contested;
}

PlayerState Front::GetCurActType(CityId city) const {
    return owns(city) ? E_PlayerState_Defense : E_PlayerState_BloodWar;
}

std::vector<CityId> Front::GetCityIsRetreat(CityId city) const {
    auto around = GetAroundLinkCity(city);
    std::erase_if(
        around, [&](CityId one) { return !owns(one) || cities.GetCityState(one) != COUNTRYWAR_CITY_PEACE; });
    return around;
}

std::vector<CityId> Front::GetCityIsDart(CityId city) const {
    auto around = GetAroundLinkCity(city);
    std::erase_if(around, [&](CityId one) { return !contested(one); });
    return around;
}

std::vector<CityId> Front::targetsFrom(CityId city, CityEventState choice) const {
    auto targets = choice == E_CityEventState_Dart ? GetCityIsDart(city) : GetCityIsRetreat(city);
    std::erase_if(targets, [&](CityId one) {
        CityTap meaning = meaningOfTap(one);
        return meaning != CityTap::Peace && meaning != CityTap::Contested;
    });
    return targets;
}

Route Front::PathFinding(CityId start, CityId target, PlayerState purpose) const {
    const CityRoadNode *first = findCity(start), *last = findCity(target);
    if (!first || !last || first == last) return {};
    Route route;
    auto fogged = foggedCities(fog);
    auto blocked = [&](const CityRoadNode& city) {
        route.metFog |= fogged[numberOf(city)];
        return fogged[numberOf(city)] || (!isHighOrder(purpose) && !owns(city.CurNode)) ||
               cities.GetCityLockByState2(city.CurNode) || cities.GetCityCenterByState2(city.CurNode);
    };

    std::vector<CitySearchNode> nodes(fogged.size());
    auto node = [&](const CityRoadNode* city) -> CitySearchNode& { return nodes[numberOf(*city)]; };
    node(first).F = 0;
    for (std::vector open{first}; !open.empty();) {
        auto cheapest = std::ranges::min_element(open, {}, [&](auto* city) { return node(city).F; });
        const CityRoadNode* here = *cheapest;
        open.erase(cheapest);
        node(here).closed = true;
        for (const CityRoadTarget& road : here->TarGetArrs) {
            const CityRoadNode* next = findCity(road.TarNode);
            if (!next) continue;
            bool passable = !blocked(*next);
            float cost = node(here).F + stepCost + (next->place - here->place).length();
            if ((!passable && next != last) || node(next).closed || cost >= node(next).F) continue;
            if (passable && node(next).F == unreached) open.push_back(next);
            node(next) = {here, cost};
        }
    }
    for (const CityRoadNode* city = last; node(city).Parent; city = node(city).Parent)
        route.way.push_back(city->CurNode);
    std::ranges::reverse(route.way);
    return route;
}

std::vector<CityId> Front::frontier() const {
    const CityRoadNode* capital = findCity(GetMainCityByCountry(country));
    if (!capital) return {};
    std::vector<bool> seen(war::cities().size());
    seen[numberOf(*capital)] = true;
    std::vector<CityId> border;
    flood(*this, capital->CurNode, seen, border);
    return border;
}

COUNTRY_TYPE GetPlayerCountry() { return COUNTRY_TYPE(server_mainDB->nCountry); }
Front front() { return {*server_CountryWarAllMesDB, *server_CountryWarMistyMesDB, GetPlayerCountry()}; }

} // namespace war
