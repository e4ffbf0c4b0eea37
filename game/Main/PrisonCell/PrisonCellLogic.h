// The rules of the prison: what its ten cells require and give, and their states. The first five open one by
// one as the legion's prison technology rises, the others are bought with gold.
#pragma once

#include <optional>
#include <string_view>

#include "game/serverDB/gains.h"
#include "game/serverDB/prison.h"

namespace prison {

/// The number of cells, and how many of them open with the legion's technology.
inline constexpr int cells = 10, technologyCells = 5;
/// The number of steps on the reward box's progress bar. The lord earns a box each time the bar is full.
inline constexpr Count boxFull = 10;

/// A row of `prison`.
struct PrisonCellInfo {
    ConsumeId ConditionPara;   ///< the price of the cell, if it is bought
    Count RewardCondition = 0; ///< the number of prisoners that the reward requires
    RewardId RewardID;
    std::string_view OPenDesc; ///< text that says what opens the cell
    ImageId PrisonBG;
};
PrisonCellInfo cellInfo(int cell);

enum class CellState { Locked, Collecting, Claimable, Claimed };
CellState stateOf(const PrisonCellInfo& info, const PrisonCellRecord& record);

/// The price in gold that the lord has to confirm before he unlocks a cell; nullopt if there is none.
std::optional<Count> GetPrisonConsum(int cell);

/// The part of a cell's reward that is shown: the first currency, or else the first item.
struct ShownReward {
    std::string_view picture;
    Count count = 0;
};
std::optional<ShownReward> GetRewardInfo(int cell);

/// The items that help to take prisoners: the eye raises the chance, the hand doubles their number.
struct CaptureItems {
    ItemId eye, hand;
};
CaptureItems GetPropInfo();
/// The number of captures for which one item of this kind lasts.
Count GetUseItemInfos(ItemId item);
/// How much the eye raises the chance, in tenths of a percent.
Count GetCellDataByGlobe();

/// The contents of a reward box: a row of `pointreward`.
RewardId GetBoxReward();
/// Whether the bags have room for the contents of a reward box.
bool CheckBOpenBox();

} // namespace prison
