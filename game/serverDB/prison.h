// The lord's prison: its cells, the reward box that prisoners fill, the items that help to capture them, and
// the log of captures.
#pragma once

#include <string>
#include <vector>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"

struct PrisonCellRecord {
    int nIndex = 0;
    bool is_open = false;
    Count cur_num = 0;   ///< prisoners in this cell
    bool is_get = false; ///< whether the cell's reward was claimed
};
template <>
inline constexpr auto wire<PrisonCellRecord> =
    fields<&PrisonCellRecord::nIndex, &PrisonCellRecord::is_open, &PrisonCellRecord::cur_num,
           &PrisonCellRecord::is_get>;

struct PrisonGrid {
    Count total = 0; ///< all prisoners that the lord has taken
    /// The cells 1 to 10. `nthOrEmpty(server_GetPrisonGridInfo->cells, 6)` returns cell 6.
    std::vector<PrisonCellRecord> cells;
};
template <>
inline constexpr auto wire<PrisonGrid> = fields<&PrisonGrid::total, &PrisonGrid::cells>;

/// The items that help to capture prisoners.
struct PrisonItemRecord {
    Count nEyeValidNum = 0;  ///< uses left of the eye, which makes captures more likely
    Count nHandValidNum = 0; ///< uses left of the hand, which doubles the number of prisoners taken
    Count nEyeValidBar = 0;
    Count nEyeaddBar = 0; ///< bonus to the odds of a capture, in tenths of a percent
};
template <>
inline constexpr auto wire<PrisonItemRecord> =
    fields<&PrisonItemRecord::nEyeValidNum, &PrisonItemRecord::nHandValidNum, &PrisonItemRecord::nEyeValidBar,
           &PrisonItemRecord::nEyeaddBar>;

enum class Capture { Eye = 1, Odds = 2, Hand = 3 };

/// The result of using the eye or the hand, the items that help to capture prisoners.
struct PrisonItemUseRecord {
    Capture nType{};
    Count nNum = 0;       ///< uses left of the eye or the hand
    Count ba_percent = 0; ///< bonus to the odds of a capture, in tenths of a percent
};
template <>
inline constexpr auto wire<PrisonItemUseRecord> =
    fields<&PrisonItemUseRecord::nType, &PrisonItemUseRecord::nNum, &PrisonItemUseRecord::ba_percent>;

struct PrisonBox {
    Count bar = 0;   ///< progress towards the next reward box, which is full at 10
    Count boxes = 0; ///< full boxes that can be opened
};
template <>
inline constexpr auto wire<PrisonBox> = fields<&PrisonBox::bar, &PrisonBox::boxes>;

struct CatchRecord {
    Count time = 0; ///< in seconds since 1970
    std::string name;
};
template <>
inline constexpr auto wire<CatchRecord> = fields<&CatchRecord::time, &CatchRecord::name>;

extern ServerCache<PrisonGrid> server_GetPrisonGridInfo;
extern ServerCache<PrisonItemRecord> server_GetPrisonItemInfo;
extern ServerCache<PrisonItemUseRecord> server_UsePrisonItem;
extern ServerCache<PrisonBox> server_GetPrisonBoxInfo;
extern ServerCache<std::vector<CatchRecord>> server_CatchListDB;
