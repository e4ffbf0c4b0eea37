// The war as the map shows it: what the caches say of cities, fog and armies, what follows from that, and the
// lord's teams. Pushes change it and it tells who listens; it needs no window and calls no screen.
#pragma once

#include <array>
#include <map>
#include <vector>

#include "game/Main/CountryWar/teams.h"

namespace war {

/// All that is to be seen on a city.
struct CityLook {
    COUNTRY_TYPE owner{};
    bool burns = false;
    bool attackable = false;               ///< it lies at the border of the lord's country
    bool shielded = false;                 ///< the centre of a lock
    CityId lockedTo;                       ///< such a centre, while this city keeps it locked
    std::vector<ExpeditionEvent> EventTab; ///< the armies that stand in it, in the order of their arrival
    bool fogged = false;                   ///< nothing is known of it, not even its name
};

/// A region in the fog.
struct FogLook : FogSlot {
    bool marked = false;   ///< its reward and its defenders are shown over its centre
    bool WaitLock = false; ///< they are beaten: a tap lifts the fog

    bool covered() const { return MistyIndex >= 0; }
    CityId centre() const { return GetMistyCityID(MistyIndex); }
};

class State {
public:
    /// Begins with what the servers have told; from now on their pushes count.
    State(engine::Scheduler& scheduler, Prompts& prompts);
    ~State();
    State(const State&) = delete;

    CityLook look(CityId city) const;
    /// The number of defenders is that which was told with the whole fog: pushes bring only their life.
    const FogLook& fog(FogId region) const;
    /// No fog bars the way there any more.
    void Fun_UnlockMistyCity(FogId region);

    engine::Signal<CityId> cityChanged;
    engine::Signal<FogId> fogChanged;
    Teams teams;

private:
    void Init();
    void InitMisty();
    void cover(FogId region, const FogLook& look);
    void RefreshEventUI(CityId city);
    void CountEnemyCity();
    void Fun_UpdateMistyCityInfo(FogId region, const FogSlot& now);
    void MoveExpeSuchAs(const ExpeditionEvent& army, CityId to);

    std::vector<CityId> frontier;
    std::map<CityId, CityId> locks;      ///< by locked city its centre; a chain outlasts the shield
    std::vector<ExpeditionEvent> armies; ///< in the order of their arrival
    std::array<FogLook, fogRegions> regions;
    Life life;
};

} // namespace war
