// A general takes the nine pills of a stage in order. Then his golden pill advances to the next stage, which
// has its own bonus and nine new pills.
#pragma once

#include "game/Main/Wujiang/training.h"
#include "game/serverDB/general.h"

namespace generals {

inline constexpr int MAX_DANYAO_COUNT = 9, MAX_JINDAN_ATTR_COUNT = 4;
inline constexpr int topStage = 10;

enum class ActiviteState { Activited, CanActivite, NotActivite };

/// One pill of a general's stage.
struct DanYaoItemData {
    int Index = 0; ///< the pill's number within its stage, from 1
    ItemId DanYaoID;
    Count AttrID = 0;
    int level = 0; ///< the general's level that the pill requires
    bool taken = false, bEnoughLv = true;
    /// The step that takes the pill. Its obstacle is Order if the pill is taken already, or if others have to
    /// be taken first, even if the general's level is also too low.
    Step step;

    ActiviteState State() const;
};
DanYaoItemData GetDanYaoItemData(const GeneralRecord& general, int pill);
std::string_view GetDanYaoStateText(ActiviteState state);

/// Whether the general's golden pill can advance. Advancing is free.
Obstacle checkAdvance(const GeneralRecord& general);

std::string_view GetJinDanIcon(int stage);
/// The bonus of the golden pill at a stage.
AttrGains GetJinDanAddValue(int stage);
/// The total bonus of the first `taken` pills of a stage.
AttrGains GetDanYaoAttrAllValue(int stage, int taken);

} // namespace generals
