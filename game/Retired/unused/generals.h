// Lookups about generals that no screen uses at present.
#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/figure.h"
#include "game/Base/ids.h"
#include "game/Main/Wujiang/GeneralBaseData.h"

namespace generals {

/// The paths of a general's portrait and of its frame.
std::pair<std::string, std::string> GetGenerHeadByGrid(Grid general);
std::string GetItemColorIcon(ItemId item);
/// The first item whose `event_para_A` is this general.
ItemId GetItemIDByGeneralID(GeneralId general);
/// The general's relations, each with the number of its column: 1 for `fateID-1`, 2 for `fateID-2` and so on.
std::vector<std::pair<int, RelationId>> GetGeneralRelationIdTab(GeneralId general);
int GetMaxStars(GeneralId general);
/// Whether the general can take this pill now. It must be his next one, his level must be high enough, and
/// the lord must be able to pay for it.
bool CheckDanYaoState(Grid general, int pill);
/// The text that asks whether to advance the golden pill to this stage.
std::string GetConfrimTipText(int stage);

/// The path of the frame in the colour of the general's quality.
std::string GetGeneralColorIcon(GeneralId general);

/// The general's figure, standing.
std::unique_ptr<engine::Figure> GetActionByID(GeneralId general);

// Lookups for a general that the lord has, by the general's grid.
inline GeneralPos GetGeneralPosByGrid(Grid grid) { return GetGeneralPos(templateOf(grid)); }
inline std::string GetGeneralCountryIcon(Grid grid) {
    return GetGeneralCountryIconByTempId(templateOf(grid));
}
inline std::string_view GetGeneralTypeIcon(Grid grid) { return GetGeneralTypeIconByTempId(templateOf(grid)); }

} // namespace generals
