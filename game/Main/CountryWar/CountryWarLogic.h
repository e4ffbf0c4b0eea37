// How the war stands for one country, and what follows from that: where its teams may go, and what a tap on a
// city means. The client asks it of its caches, the local server of its own records.
#pragma once

#include <optional>
#include <vector>

#include "game/Main/CountryWar/CountryWarData.h"

namespace war {

/// What the next tap on a city is for.
enum CityEventState { E_CityEventState_Retreat = 1, E_CityEventState_Dart, E_CityEventState_Normal };

/// What a city does when it is tapped.
enum class CityTap {
    Shielded,     ///< the centre of a lock refuses
    FogCentre,    ///< its defenders are looked at
    Fogged,       ///< refuses
    EnemyCapital, ///< refuses
    Peace,        ///< offers what can be done there
    Contested,    ///< the same, once it is known who fights there
};

/// The cities to go through, without the one where it begins; the last one is the target.
using Way = std::vector<CityId>;

struct Route {
    Way way;             ///< empty: there is none
    bool metFog = false; ///< fog lay somewhere in the way of the search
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
    /// The region whose fog still covers a city.
    std::optional<FogId> fogOver(CityId city) const;
    bool JudgeIsEnemyMainCity(CityId city) const;
    CityTap meaningOfTap(CityId city) const;

    /// The high order that applies to a city: holding an own one, a blood war on any other.
    PlayerState GetCurActType(CityId city) const;
    /// Where teams that fight for a city may retreat to, and charge on to.
    std::vector<CityId> GetCityIsRetreat(CityId city) const;
    std::vector<CityId> GetCityIsDart(CityId city) const;
    /// Those of them that do not refuse a tap.
    std::vector<CityId> targetsFrom(CityId city, CityEventState choice) const;

    /// The cheapest route. It leads through no city that is fogged, locked or the centre of a lock, and only
    /// for a high order through those of others; its two ends may be any.
    Route PathFinding(CityId start, CityId target, PlayerState purpose = E_PlayerState_Move) const;
    /// The cities of others that border on the land which hangs together with the capital.
    std::vector<CityId> frontier() const;
};

/// As the servers have told it to this lord.
Front front();
COUNTRY_TYPE GetPlayerCountry();

} // namespace war
