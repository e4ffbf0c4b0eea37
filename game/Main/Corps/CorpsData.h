// Facts about the lord's legion that are derived from the caches and the design tables. The records
// themselves are in serverDB/corps.h and science.h.
#pragma once

#include <vector>

#include "game/serverDB/corps.h"
#include "game/serverDB/science.h"

namespace legion {

/// Whether `player` is the lord himself.
bool isSelf(PlayerId player);
/// The lord's rank in the cached member list; Member if he is not in it.
CorpsOfficial n_GolbPosition();
/// A technology's level; 0 if it is not researched or not loaded yet.
int GetScienceLevel(Science_Type type);

/// The icon in row `number` (from 1) of `legioicon`.
ImageId GetIconByLegio(int number);
/// The icons that can be picked. Leaves out the last ones if they do not fill a row of `perRow`.
std::vector<ImageId> pickableIcons(int perRow);
/// The icon of a legion whose founder did not pick one.
inline constexpr ImageId defaultIcon{2};

/// What founding a legion costs.
ConsumeId GetCorpsCamp();

/// The divine tree's age, 0 to 4, by how far it has grown towards its limit.
int treeAge(Count nCurCount, Count nMaxLimite);

} // namespace legion
