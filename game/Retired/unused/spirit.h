// Functions of the temple that nothing uses yet.
#pragma once

#include <array>
#include <vector>

#include "game/Base/life.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/spirit.h"

namespace legion {

/// Both return a row of `legion_monsterpara`: the first for a kind of blessing, the second for the row's id.
TableRow GetBlessNumTotal(int BlessType);
TableRow GetMonster_para(int BlessIndex);
/// The cities in server_AniQueryInfo, grouped by the four beasts.
std::array<std::vector<GarrisonEntry>, SpiritBeast_XuanWu> SortQueryInfo();

/// A popup for tributes to the beast that Packet_AniGetInfo was last sent for. Tributes to the legion's
/// own beast can also be paid with prestige, and the player is not asked to confirm them.
void showTributeLayer(Life& temple);

} // namespace legion
