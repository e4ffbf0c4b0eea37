// What the lord may change about himself, and at what price: head, figure, name and kingdom.
#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "game/serverDB/general.h"
#include "game/serverDB/lord.h"

namespace profile {

/// Whose figure he has; one who has chosen none is a warrior.
GeneralId GetUserModelID(const MainDataRecord& lord);
/// The figures that he may take, whose heads he may take too: his activated jobs, their earlier forms, and
/// his generals from level 40. One that is reached in two ways stands there twice.
std::vector<GeneralId> GetImageData(const std::vector<ZhuanJing>& jobs, const Generals& generals);

/// The three heads of his sex.
std::array<ImageId, 3> baseHeads(const MainDataRecord& lord);
struct SpecialHead {
    ImageId resID;
    std::string_view Des;
    bool unlocked = false;
};
/// Those that have to be earned, in the form for his sex.
std::vector<SpecialHead> GetUniqueHead(const MainDataRecord& lord);

/// What his next rename costs, by how many he has had; none for the first.
ConsumeId renameCost(const MainDataRecord& lord);

/// "魏国"; "" for what is no kingdom.
std::string_view GetCountry(int country);
/// What going over to a kingdom costs.
ConsumeId treasonCost(int country);

} // namespace profile
