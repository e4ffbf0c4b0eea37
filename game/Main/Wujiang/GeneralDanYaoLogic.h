// A general takes the nine pills of a stage one after another. Then his golden pill advances to the next
// stage, which has a bonus of its own and nine new pills.
#pragma once

#include "game/Main/Wujiang/training.h"
#include "game/serverDB/general.h"

namespace generals {

inline constexpr int MAX_DANYAO_COUNT = 9, MAX_JINDAN_ATTR_COUNT = 4;
inline constexpr int topStage = 10;

enum class ActiviteState { Activited, CanActivite, NotActivite };

/// One pill of a general's stage.
struct DanYaoItemData {
    int Index = 0; ///< from 1
    ItemId DanYaoID;
    Count AttrID = 0;
    int level = 0; ///< that it needs
    bool taken = false, bEnoughLv = true;
    Step step; ///< the order counts before the level

    ActiviteState State() const;
};
DanYaoItemData GetDanYaoItemData(const GeneralRecord& general, int pill);
std::string_view GetDanYaoStateText(ActiviteState state);

/// Whether his golden pill can advance; that costs nothing.
Obstacle checkAdvance(const GeneralRecord& general);

std::string_view GetJinDanIcon(int stage);
/// What the golden pill gives at a stage, and what the first so many pills of that stage give.
AttrGains GetJinDanAddValue(int stage);
AttrGains GetDanYaoAttrAllValue(int stage, int taken);

} // namespace generals
