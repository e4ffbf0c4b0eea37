// The state of the war as the map shows it: the cities, fog and armies from the caches, information derived
// from these, and the lord's teams. The servers' pushes update the state, and it notifies its listeners. It
// works without UI.
#pragma once

#include <array>
#include <map>
#include <vector>

#include "game/Main/CountryWar/teams.h"

namespace war {

/// Everything that the map shows on a city.
struct CityLook {
    COUNTRY_TYPE owner{};
    bool burns = false;
    bool attackable = false; ///< whether it is a foreign city on the border of the lord's country
    bool shielded = false;   ///< whether it is protected until the cities that guard it have fallen
    CityId lockedTo;         ///< the city that this one guards; 0 if none
    std::vector<ExpeditionEvent> EventTab; ///< the expedition armies in the city, in order of arrival
    bool fogged = false;                   ///< whether fog hides the city and its name
};

/// A region in the fog.
struct FogLook : FogSlot {
    bool marked = false;   ///< whether its reward and the life of its defenders are shown over its centre
    bool WaitLock = false; ///< whether its defenders are beaten, so that a tap lifts the fog

    bool covered() const { return MistyIndex >= 0; }
    CityId centre() const { return GetMistyCityID(MistyIndex); }
};

class State {
public:
    /// Starts with what the caches hold, and follows the servers' pushes from then on.
    State(engine::Scheduler& scheduler, Prompts& prompts);
    ~State();
    State(const State&) = delete;

    CityLook look(CityId city) const;
    /// What the map shows on a region.
    const FogLook& fog(FogId region) const;
    /// Lifts the fog from a region, so that teams can pass through it.
    void Fun_UnlockMistyCity(FogId region);

    engine::Signal<CityId> cityChanged;
    engine::Signal<FogId> fogChanged;
    Teams teams;

private:
    void Init();
    void InitMisty();
    void setFog(FogId region, const FogLook& look);
    void RefreshEventUI(CityId city);
    void CountEnemyCity();
    void Fun_UpdateMistyCityInfo(FogId region, const FogSlot& now);
    void MoveExpeSuchAs(const ExpeditionEvent& army, CityId to);

    std::vector<CityId> frontier;
    /// For each locked city, the city that it guards, even if that one is no longer protected.
    std::map<CityId, CityId> locks;
    std::vector<ExpeditionEvent> armies; ///< in order of arrival
    std::array<FogLook, fogRegions> regions;
    Life life;
};

} // namespace war
