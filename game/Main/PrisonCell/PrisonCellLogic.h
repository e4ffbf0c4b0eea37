// The rules of the prison: what its ten cells ask and bring, and what can be done with each. The first five
// open with the legion's technology, the others for gold.
#pragma once

#include <optional>
#include <string_view>

#include "game/serverDB/gains.h"
#include "game/serverDB/prison.h"

namespace prison {

/// Cells count from 1.
inline constexpr int cells = 10, technologyCells = 5;
/// Steps of the bar that fill a box.
inline constexpr Count boxFull = 10;

/// A row of `prison`.
struct PrisonCellInfo {
    ConsumeId ConditionPara;   ///< the price of a cell that is bought
    Count RewardCondition = 0; ///< prisoners
    RewardId RewardID;
    std::string_view OPenDesc; ///< what opens it
    ImageId PrisonBG;
};
PrisonCellInfo cellInfo(int cell);

enum class CellState { Locked, Collecting, Claimable, Claimed };
CellState stateOf(const PrisonCellInfo& info, const PrisonCellRecord& record);

/// The gold that the lord has to agree to; nothing where the server is simply asked.
std::optional<Count> GetPrisonConsum(int cell);

/// The one thing that a cell shows of its reward: the first currency, or else the first item.
struct ShownReward {
    std::string_view picture;
    Count count = 0;
};
std::optional<ShownReward> GetRewardInfo(int cell);

/// The items that help: the eye betters the odds, the hand takes two at once.
struct CaptureItems {
    ItemId eye, hand;
};
CaptureItems GetPropInfo();
/// For how many captures one of them lasts.
Count GetUseItemInfos(ItemId item);
/// The odds that the eye adds, in tenths of a percent.
Count GetCellDataByGlobe();

/// The row of `pointreward` that a box holds.
RewardId GetBoxReward();
/// There is room for whatever is in a box.
bool CheckBOpenBox();

} // namespace prison
