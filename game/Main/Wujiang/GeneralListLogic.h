// Which generals a list shows and in which order, and through which generals the player can browse with the
// arrows on a general's pages.
#pragma once

#include <vector>

#include "game/Base/kinds.h"

namespace generals {

/// Which generals a list contains. The lord's own general counts as an ordinary one. Guardians have no row.
struct Filter {
    GeneralType kind = GeneralType::General;
    GeneralPos row = GeneralPos::All;

    bool operator==(const Filter&) const = default;
    bool admits(GeneralId general) const;
};

struct GeneralListEntry {
    /// Lists show generals with a higher value first. `Caption`: the entry is not a general, but the place of
    /// a caption. `Short`: the lord has too few souls to summon the general.
    enum Standing { Caption = -1, Short = 0, Owned = 1, Summonable = 2 };

    Standing State = Caption;
    ::GeneralId GeneralId = {};
    ::Grid Grid = {};     ///< the first general of this template that the lord owns
    ::ItemId ItemId = {}; ///< the soul from which he is summoned; empty if the lord owns him
    Count HaveNum = 0, NeedNum = 0;
};

/// The general who is summoned from a soul, and the cost.
struct Summons {
    explicit Summons(ItemId soul);

    GeneralId general;
    Count HaveNum = 0, NeedNum = 0, silver = 0;
};

/// One entry per template: generals whom the lord owns, and generals who can be summoned from souls.
std::vector<GeneralListEntry> GetGeneralList(Filter filter);
/// Like GetGeneralList(), but with a caption before the generals for whom the lord lacks souls. The caption
/// consists of one or two `Caption` entries, so that these generals start a new row of two.
std::vector<GeneralListEntry> MakeGeneraListByRule(Filter filter);
/// The generals in GetGeneralList(filter) whom the lord owns. If `inFormation` is set, returns instead all
/// generals of exactly the filter's kind who are in the formation, whatever their row, sorted in the same
/// way.
std::vector<Grid> GetGeneralGridListByTypeAndPos(Filter filter, bool inFormation = false);

/// The generals through whom the player can browse with the arrows on a general's pages, and the current one.
/// The list is made when the pages open.
class BrowseList {
public:
    /// Starts at `general`, or at the first if he is not in the list. If the lord does not own `general`, the
    /// list has only the general who represents the lord himself.
    BrowseList(Grid general, GeneralPos row, bool fromFormation);

    /// The current general; an empty id if the list is empty.
    Grid GetCurGeneralGrid() const;
    /// Whether there is a general `step` places further on.
    bool hasStep(int step) const;
    /// Moves on by `step`; does nothing if there is no such general.
    void SetCurGeneralIdx(int step);

private:
    std::vector<Grid> grids;
    int current = 0;
};

} // namespace generals
