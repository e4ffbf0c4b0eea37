// Where things come from. An item or a currency names a group of `dropguide`, whose rows are the roads to it.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/Common/sources.h"
#include "game/Main/UIGotoManager.h"
#include "game/serverDB/DataTable.h"

namespace sources {

std::string_view GetItemNameByType(Source subject);
/// Nothing for a currency that is not the lord's own.
std::optional<Count> GetOwnNum(Source subject);
/// In the table's order.
std::vector<TableRow> GetRoadData(Source subject);

// Of a road; "" where it has none.
std::string GetTitleByType(TableRow road, Source subject);
/// The attempts that are left today at a copy: "( 1/3 )".
std::string GetCopyTimesInfo(TableRow road);
std::string GetSubTitle(TableRow road);

/// Where it leads. Parameters that are 0 are left out, and the later ones move up.
GoTo ToGuideSubUI(TableRow road);

} // namespace sources
