// Lookups about generals that no screen uses at present.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "game/Base/ids.h"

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

} // namespace generals
