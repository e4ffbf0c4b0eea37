// What the lord may change about himself, and at what price: portrait, figure, name and kingdom.
#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "game/serverDB/general.h"
#include "game/serverDB/lord.h"

namespace profile {

/// The general whose figure the lord has; by default the male starting general.
GeneralId GetUserModelID(const MainDataRecord& lord);
/// The figures that the lord can choose, also as portraits: those of his activated jobs and of their earlier
/// tiers, and those of his generals from level 40 on, but not of his guardians. May contain duplicates.
std::vector<GeneralId> GetImageData(const std::vector<ZhuanJing>& jobs, const Generals& generals);

/// The three portraits that every lord of this sex can choose.
std::array<ImageId, 3> baseHeads(const MainDataRecord& lord);
struct SpecialHead {
    ImageId resID;
    std::string_view Des;
    bool unlocked = false;
};
/// The portraits that have to be earned, in the version for the lord's sex.
std::vector<SpecialHead> GetUniqueHead(const MainDataRecord& lord);

/// The cost of the lord's next rename; 0 for the first, which is free.
ConsumeId renameCost(const MainDataRecord& lord);

/// The name of a kingdom, such as "魏国"; "" if there is no such kingdom.
std::string_view GetCountry(int country);
/// The cost of leaving the lord's kingdom for this one.
ConsumeId treasonCost(int country);

} // namespace profile
