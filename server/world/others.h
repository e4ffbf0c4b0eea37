// The other lords of this world, as far as anybody meets them: in the contest, in rankings, as rivals to
// plunder. They are worked out from their place in the contest, always in the same way.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/serverDB/battle.h"

struct OtherLord {
    Count rank = 0;
    PlayerId id;
    std::string name;
    std::string corps;
    int level = 0;
    ImageId head;
    std::vector<GeneralId> generals; ///< positions 1 to 5 and the guardian

    /// His team as it fights and is shown. Positions that his level has not opened are empty.
    LineUp lineUp() const;
};

/// The lord at a place of the contest, from 1.
OtherLord otherLord(Count rank);
/// The same by his id; nobody for an id that is none of theirs.
OtherLord otherLord(PlayerId id);
/// The first who has this name, or nobody.
OtherLord lordNamed(std::string_view name);
/// The first place at which lords have no more than this level.
Count rankOfLevel(int level);
