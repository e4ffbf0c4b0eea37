// Functions of the legion's temple that nothing uses at present.
#pragma once

#include <array>
#include <vector>

#include "game/Base/life.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/spirit.h"

namespace legion {

/// The row of `legion_monsterpara` for a kind of blessing.
TableRow GetBlessNumTotal(int BlessType);
/// The row of `legion_monsterpara` with this id.
TableRow GetMonster_para(int BlessIndex);
/// The cities in server_AniQueryInfo, grouped by the four beasts.
std::array<std::vector<GarrisonEntry>, SpiritBeast_XuanWu> SortQueryInfo();

/// A popup for tributes to the beast that Packet_AniGetInfo was last sent for. Tributes to the legion's
/// own beast can also be paid with prestige, and the player is not asked to confirm them.
void showTributeLayer(Life& temple);

} // namespace legion
