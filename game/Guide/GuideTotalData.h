// Where to get things. Each item or currency refers to a group of rows in `dropguide`, the "roads" to it.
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
/// How much the lord has; nullopt for a currency that is not the lord's own, such as the legion's silver.
std::optional<Count> GetOwnNum(Source subject);
/// The roads to an item or currency: its rows of `dropguide`, in the table's order.
std::vector<TableRow> GetRoadData(Source subject);

// Texts that describe a road. Each function returns "" if the road has no such text.
std::string GetTitleByType(TableRow road, Source subject);
/// How many attempts are left today in a dungeon: "( 1/3 )".
std::string GetCopyTimesInfo(TableRow road);
std::string GetSubTitle(TableRow road);

/// The screen to which a road leads, with its parameters. Parameters that are 0 are left out, and the later
/// ones move up.
GoTo ToGuideSubUI(TableRow road);

} // namespace sources
