// Completes missions of the kingdom and the legion, for tests that need their rewards.
#pragma once

#include "game/Main/CountryWar/CountryWarData.h"
#include "server/world/missionsets.h"

/// Counts every deed except defeats, often enough to complete all current missions.
inline void completeMissions(Player& lord) {
    for (int deed = 0; deed <= int(Deed::Donation); ++deed)
        for (COUNTRY_TYPE kingdom : war::kingdoms)
            if (Deed(deed) != Deed::Defeat) countDeed(lord, Deed(deed), kingdom, 10'000);
}
