// Which generals a list shows and in which order, and through whom the arrows of a general's pages lead.
#pragma once

#include <vector>

#include "game/Base/kinds.h"

namespace generals {

/// What a list is limited to. The lord's own general counts as an ordinary one; guardians have no row.
struct Filter {
    GeneralType kind = GeneralType::General;
    GeneralPos row = GeneralPos::All;

    bool operator==(const Filter&) const = default;
    bool admits(GeneralId general) const;
};

struct GeneralListEntry {
    /// A list begins with the highest.
    enum Standing { Caption = -1, Short = 0, Owned = 1, Summonable = 2 };

    Standing State = Caption;
    ::GeneralId GeneralId = {};
    ::Grid Grid = {};     ///< of the first one whom the lord has
    ::ItemId ItemId = {}; ///< his soul, while the lord has none
    Count HaveNum = 0, NeedNum = 0;
};

/// Who is summoned from a soul, and what that takes.
struct Summons {
    explicit Summons(ItemId soul);

    GeneralId general;
    Count HaveNum = 0, NeedNum = 0, silver = 0;
};

/// Each template once: those that the lord has, and those that have a soul to be summoned from.
std::vector<GeneralListEntry> GetGeneralList(Filter filter);
/// The same with one or two marks before those who are short of souls: so, in rows of two, they begin a row.
std::vector<GeneralListEntry> MakeGeneraListByRule(Filter filter);
/// The owned ones of the list; or, in the same order, all of the kind who stand in the formation.
std::vector<Grid> GetGeneralGridListByTypeAndPos(Filter filter, bool inFormation = false);

/// The generals of one kind as they were listed when the pages opened, and which of them is shown.
class BrowseList {
public:
    /// Begins with the first one when the general is not among them; an unknown one stands for the lord's
    /// own.
    BrowseList(Grid general, GeneralPos row, bool fromFormation);

    /// None when the list is empty.
    Grid GetCurGeneralGrid() const;
    /// Whether there is somebody so many places on.
    bool leadsTo(int step) const;
    /// Stays at the ends.
    void SetCurGeneralIdx(int step);

private:
    std::vector<Grid> grids;
    int current = 0;
};

} // namespace generals
