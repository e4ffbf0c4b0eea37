// The war as one country sees it: where its teams may go, and what a tap on a city does. The client applies
// these rules to its caches, the built-in server to its own records.
//
// Some cities are protected until certain neighbours have fallen. These neighbours are called locked, and the
// protected city is the centre of the lock.
#pragma once

#include <optional>
#include <vector>

#include "game/Main/CountryWar/CountryWarData.h"

namespace war {

/// What the next tap on a city does: it chooses the target of a retreat or of a charge (`Dart`), or it is a
/// normal tap.
enum CityEventState { E_CityEventState_Retreat = 1, E_CityEventState_Dart, E_CityEventState_Normal };

/// What a normal tap on a city does.
enum class CityTap {
    Shielded,     ///< refused: the city is the centre of a lock
    FogCentre,    ///< offers to attack the region in the fog, opens its battle, or lifts the fog
    Fogged,       ///< refused
    EnemyCapital, ///< refused
    Peace,        ///< opens the ring with the possible orders
    Contested,    ///< opens the ring too, after a request for the countries that fight there
};

/// The cities of a route in order, without the start. The last one is the target.
using Way = std::vector<CityId>;

struct Route {
    Way way;             ///< empty if there is no route
    bool metFog = false; ///< whether the search came across fog
};

constexpr PlayerState purposeOf(CityEventState choice) {
    return choice == E_CityEventState_Dart ? E_PlayerState_Dart : E_PlayerState_Give_Way;
}
constexpr bool isHighOrder(PlayerState purpose) {
    return purpose == E_PlayerState_BloodWar || purpose == E_PlayerState_Defense;
}

struct Front {
    const WarCities& cities;
    const FogSlots& fog;
    COUNTRY_TYPE country;

    bool owns(CityId city) const { return cities.GetCityCountry(city) == country; }
    bool burns(CityId city) const { return cities.GetCityState(city) == COUNTRYWAR_CITY_BURN; }
    /// Whether teams of this country can fight in the city. Enemy capitals cannot be attacked.
    bool contested(CityId city) const { return (!owns(city) || burns(city)) && !JudgeIsEnemyMainCity(city); }
    /// The region whose fog covers a city; nullopt if there is none.
    std::optional<FogId> fogOver(CityId city) const;
    bool JudgeIsEnemyMainCity(CityId city) const;
    CityTap meaningOfTap(CityId city) const;

    /// The kind of high order for a city: to hold it if the country owns it, otherwise a blood war.
    PlayerState GetCurActType(CityId city) const;
    /// The neighbouring cities to which teams that fight for a city may retreat.
    std::vector<CityId> GetCityIsRetreat(CityId city) const;
    /// The neighbouring cities to which teams that fight for a city may charge.
    std::vector<CityId> GetCityIsDart(CityId city) const;
    /// The cities that the player can choose as the target of a retreat or a charge, depending on `choice`.
    /// Enemy capitals, cities in the fog and centres of locks are left out.
    std::vector<CityId> targetsFrom(CityId city, CityEventState choice) const;

    /// The cheapest route. The target may be any city. On the way there, the route avoids fog, locked cities
    /// and centres of locks. It crosses cities of other countries only if `purpose` is a high order.
    Route PathFinding(CityId start, CityId target, PlayerState purpose = E_PlayerState_Move) const;
    /// The cities of other countries that border on this country. Its own cities that are cut off from the
    /// capital are ignored.
    std::vector<CityId> frontier() const;
};

/// The war as the lord's country sees it, according to the client's caches.
Front front();
COUNTRY_TYPE GetPlayerCountry();

} // namespace war
