// How a technology of the legion rises: members fund it step by step, then it is researched, which items
// speed up. The server decides by the same rules.
#pragma once

#include <string_view>

#include "game/serverDB/DataTable.h"
#include "game/serverDB/science.h"

namespace legion {

/// Those behind it have no rows, and nobody researches them.
inline constexpr Science_Type lastTechnology = E_SCIENCE_TYPE_CORPS_EVENT;

/// The row of `technolog` for a technology at a level. One without a level has the row of its first.
TableRow GetScienceInfo(Science_Type type, int level);
std::string_view ReturnScienceName(Science_Type type, int level);
/// The row of `effect` for what it does at that level; some have several, counted from 1.
TableRow GetScienceEffect(TableRow technology, int which = 1);

/// How many fundings lead from a level to the next; 0 at the highest.
Count GetSItemNeedCount(Science_Type type, int level);
/// How many of them are still to be made.
Count GetNeedNum(const ScienceRecord& technology);
/// Whether any is.
bool CheckIsTeach(const ScienceRecord& technology);

/// What is to be done next.
enum class ScienceStateType { Zhuzi = 1, Yanfa, lijiwangcheng, bukeyanfa, highest };
ScienceStateType stateOf(const ScienceRecord& technology);

/// The item that shortens a research.
struct SpeedUpItem {
    Count minutes = 0; ///< that each one saves
    ItemId item;

    /// The most that are worth using on a research with so many seconds left: one even for its last minute.
    Count enoughFor(Count seconds) const;
};
SpeedUpItem GetSpeedUpDataByID();

} // namespace legion
