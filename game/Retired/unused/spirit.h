// What the temple has and nothing opens or asks yet.
#pragma once

#include <array>
#include <vector>

#include "game/Base/life.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/spirit.h"

namespace legion {

/// The row of `legion_monsterpara` for a kind of blessing, and one by its index.
TableRow GetBlessNumTotal(int BlessType);
TableRow GetMonster_para(int BlessIndex);
/// The cities of each of the four beasts.
std::array<std::vector<GarrisonEntry>, SpiritBeast_XuanWu> SortQueryInfo();

/// A window for the tribute to the beast that Packet_AniGetInfo has just told of. The legion's own takes
/// prestige too, and asks no question.
void showTributeLayer(Life& temple);

} // namespace legion
