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

/// His head and his frame.
std::pair<std::string, std::string> GetGenerHeadByGrid(Grid general);
std::string GetItemColorIcon(ItemId item);
/// An item whose first parameter names the general.
ItemId GetItemIDByGeneralID(GeneralId general);
/// The slots in which he has a relation.
std::vector<std::pair<int, RelationId>> GetGeneralRelationIdTab(GeneralId general);
int GetMaxStars(GeneralId general);
/// Whether he could take this pill now: it is his next, and he has the level and what it costs.
bool CheckDanYaoState(Grid general, int pill);
/// Asks whether the golden pill is to enter this stage.
std::string GetConfrimTipText(int stage);

/// A frame in his colour.
std::string GetGeneralColorIcon(GeneralId general);

/// His figure, standing.
std::unique_ptr<engine::Figure> GetActionByID(GeneralId general);

// Of one whom the lord has.
inline GeneralPos GetGeneralPosByGrid(Grid grid) { return GetGeneralPos(templateOf(grid)); }
inline std::string GetGeneralCountryIcon(Grid grid) {
    return GetGeneralCountryIconByTempId(templateOf(grid));
}
inline std::string_view GetGeneralTypeIcon(Grid grid) { return GetGeneralTypeIconByTempId(templateOf(grid)); }

} // namespace generals
