// How a technology of the legion reaches its next level: members fund it step by step, then it is researched.
// Items speed up the research. The built-in server uses the same rules.
#pragma once

#include <string_view>

#include "game/serverDB/DataTable.h"
#include "game/serverDB/science.h"

namespace legion {

/// The last technology that can be researched. The technologies after it have no rows in the tables.
inline constexpr Science_Type lastTechnology = E_SCIENCE_TYPE_CORPS_EVENT;

/// The row of `technolog` for a technology at a level. Level 0 has the row of level 1.
TableRow GetScienceInfo(Science_Type type, int level);
std::string_view ReturnScienceName(Science_Type type, int level);
/// The row of `effect` for one of the technology's effects. `which` counts from 1; most technologies have
/// only one effect.
TableRow GetScienceEffect(TableRow technology, int which = 1);

/// How many times members have to fund a technology for its next level; 0 at the highest level.
Count GetSItemNeedCount(Science_Type type, int level);
/// How many fundings are still missing for the next level.
Count GetNeedNum(const ScienceRecord& technology);
/// Whether any funding is still missing.
bool CheckIsTeach(const ScienceRecord& technology);

/// What members can do next for a technology: fund it, research it or speed up the research. They can do
/// nothing if it cannot be researched (`bukeyanfa`) or has reached its highest level (`highest`).
enum class ScienceStateType { Zhuzi = 1, Yanfa, lijiwangcheng, bukeyanfa, highest };
ScienceStateType stateOf(const ScienceRecord& technology);

/// The item that shortens research.
struct SpeedUpItem {
    Count minutes = 0; ///< research time that each item saves
    ItemId item;

    /// How many items are worth using when the research has this many seconds left: at least 1.
    Count enoughFor(Count seconds) const;
};
SpeedUpItem GetSpeedUpDataByID();

} // namespace legion
