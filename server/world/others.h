// The other lords of this world, whom the player meets in the contest, in rankings and when plundering. Each
// is computed from his rank in the contest, always with the same result.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/serverDB/battle.h"

struct OtherLord {
    Count rank = 0;
    PlayerId id;
    std::string name;
    std::string corps; ///< his legion, unless he has joined the player's: see legionOf()
    int level = 0;
    ImageId head;
    std::vector<GeneralId> generals; ///< for positions 1 to 5, then the guardian

    /// His team in battles and lists. Positions that his level has not unlocked are empty.
    LineUp lineUp() const;
};

/// The lord with this rank in the contest, from 1.
OtherLord otherLord(Count rank);
/// The lord with this id, or an empty record.
OtherLord otherLord(PlayerId id);
/// The lord of this name, or an empty record.
OtherLord lordNamed(std::string_view name);
/// The best rank whose lord has at most this level. No lord is below level 8, so lower levels count as 8.
Count rankOfLevel(int level);
