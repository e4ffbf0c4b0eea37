// The caches are already up to date when a push is signalled here, except for the fog. State keeps only what
// they do not have: the order in which armies arrived, the results of searches, and the latest state of the
// fog.
#include "game/Main/CountryWar/state.h"

#include <algorithm>
#include <iterator>

#include "game/Network/packet/war.h"

using namespace engine;

namespace war {

State::State(Scheduler& scheduler, Prompts& prompts) : teams(scheduler, prompts) {
    life.keep(warCitiesArrived.listen([this] { Init(); }));
    life.keep(warFogArrived.listen([this] { InitMisty(); }));
    life.keep(warCityChanged.listen([this](CityId city, bool taken, bool) {
        RefreshEventUI(city);
        if (taken) CountEnemyCity();
    }));
    life.keep(warFogChanged.listen([this](FogId region, const FogSlot& now) {
        Fun_UpdateMistyCityInfo(region, now);
    }));
    life.keep(expeditionMoved.listen([this](const ExpeditionEvent& army, CityId, CityId to) {
        MoveExpeSuchAs(army, to);
    }));
    Init();
    InitMisty();
    for (const ExpeditionEvent& army : *server_CountryWarExpeditionMesDB) MoveExpeSuchAs(army, army.CityID);
    g_IsUnlockCountryWar = true;
}

State::~State() { g_IsUnlockCountryWar = false; }

CityLook State::look(CityId city) const {
    const WarCities& all = *server_CountryWarAllMesDB;
    auto lock = locks.find(city);
    CityLook look{.owner = all.GetCityCountry(city),
                  .burns = all.GetCityState(city) == COUNTRYWAR_CITY_BURN,
                  .attackable = std::ranges::count(frontier, city) > 0,
                  .shielded = all.GetCityCenterByState2(city),
                  .lockedTo = lock == locks.end() ? CityId() : lock->second};
    std::ranges::copy_if(armies, std::back_inserter(look.EventTab), [&](const ExpeditionEvent& army) {
        return army.CityID == city;
    });
    look.fogged = std::ranges::any_of(regions, [city](const FogLook& region) {
        return std::ranges::count(coveredBy(region.MistyIndex), city);
    });
    return look;
}

// --- cities

void State::Init() {
    locks.clear();
    frontier = front().frontier();
    for (const CityRoadNode& city : cities()) RefreshEventUI(city.CurNode);
}

/// A locked city and the city that it protects are pushed separately, in any order. So this checks whether
/// `city` is the locked one, and whether it is the protected one.
void State::RefreshEventUI(CityId city) {
    const WarCities& all = *server_CountryWarAllMesDB;
    if (!all.GetCityLockByState2(city)) locks.erase(city);
    for (CityId other : GetAroundLinkCity(city)) {
        if (all.GetCityLockByState2(city) && all.GetCityCenterByState2(other)) locks.emplace(city, other);
        if (all.GetCityLockByState2(other) && all.GetCityCenterByState2(city) &&
            locks.emplace(other, city).second)
            cityChanged.publish(other);
    }
    cityChanged.publish(city);
}

void State::CountEnemyCity() {
    auto before = std::exchange(frontier, front().frontier());
    for (CityId city : before)
        if (!std::ranges::count(frontier, city)) cityChanged.publish(city);
    for (CityId city : frontier)
        if (!std::ranges::count(before, city)) cityChanged.publish(city);
}

/// `to` is 0 when the army has left the map.
void State::MoveExpeSuchAs(const ExpeditionEvent& army, CityId to) {
    CityId from;
    if (auto known = std::ranges::find(armies, army.Grid, &ExpeditionEvent::Grid); known != armies.end()) {
        if (known->CityID == to) return;
        from = known->CityID;
        armies.erase(known);
    }
    if (findCity(to)) armies.push_back({army.Grid, army.Index, to});
    for (CityId city : {from, to})
        if (findCity(city)) cityChanged.publish(city);
}

// --- the fog

const FogLook& State::fog(FogId region) const {
    static const FogLook none;
    return exists(region) ? regions[region.value] : none;
}

void State::InitMisty() {
    for (FogId region; exists(region); ++region.value) {
        const FogSlot& slot = (*server_CountryWarMistyMesDB)[region.value];
        bool there = findCity(GetMistyCityID(slot.MistyIndex));
        setFog(region, there ? FogLook{slot, true, slot.MonsterNums == 0} : FogLook());
    }
}

void State::setFog(FogId region, const FogLook& look) {
    auto before = coveredBy(std::exchange(regions[region.value], look).MistyIndex);
    fogChanged.publish(region);
    for (auto& covered : {before, coveredBy(look.MistyIndex)})
        for (CityId city : covered) cityChanged.publish(city);
}

/// When the server reports that the fog of a region is gone, only the region's marks disappear. The clouds
/// stay until the lord taps its centre.
void State::Fun_UpdateMistyCityInfo(FogId region, const FogSlot& now) {
    FogLook& look = regions[region.value];
    if (!look.marked) return;
    look.marked = now.MistyIndex >= 0;
    look.WaitLock |= now.MonsterNums == 0;
    look.MonsterNums = now.MonsterNums;
    look.MonsterBlood = now.MonsterBlood;
    fogChanged.publish(region);
}

void State::Fun_UnlockMistyCity(FogId region) {
    if (!exists(region)) return;
    UpdateCityMistyState(region);
    setFog(region, {});
}

} // namespace war
