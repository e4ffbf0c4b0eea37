// What the caches and the design tables say of the lord's legion, where that takes more than a look. The
// records themselves are in serverDB/corps.h and science.h.
#pragma once

#include <vector>

#include "game/serverDB/corps.h"
#include "game/serverDB/science.h"

namespace legion {

/// Whether this is the lord himself.
bool isSelf(PlayerId player);
/// The lord's rank by the last list of members; that of a plain member until one has come.
CorpsOfficial n_GolbPosition();
/// 0 for a technology that is not researched, or not known.
int GetScienceLevel(Science_Type type);

/// The icon with a number, from 1.
ImageId GetIconByLegio(int number);
/// Those that can be picked: all that fill whole rows of so many.
std::vector<ImageId> pickableIcons(int aRow);
/// What a legion has whose founder has picked none.
inline constexpr ImageId firstIcon{2};

/// What founding a legion costs.
ConsumeId GetCorpsCamp();

/// The divine tree's age from 0 to 4, by how much of its growth it has.
int treeAge(Count nCurCount, Count nMaxLimite);

} // namespace legion
