// Reforging raises or lowers the bonus of each attribute of a piece at random. The server proposes the
// changes and keeps them until the lord accepts or rejects them.
#pragma once

#include "game/Main/Equip/EquipPropertyData.h"
#include "game/Main/Equip/EquipStrengthenLogic.h"

namespace equipment {

/// An attribute of a piece that can be reforged.
struct XilianLine {
    std::size_t entry = 0; ///< index into the record's attributes
    Count attribute = 0;   ///< a row of `xilianattribute`
    int Type = -1;
    Bonus base;        ///< the attribute's value at the piece's level, without the reforge bonus
    bool own = false;  ///< whether the piece has this attribute even before the first reforge
    Count XLValue = 0; ///< the present bonus
    Count LimitValue = 0;

    bool BLimitMax() const { return XLValue >= LimitValue; }
};
/// All attributes that can be reforged. GetDataByXLInfo() returns only those that are shown: before the first
/// reforge, these are the attributes that the piece always has.
std::vector<XilianLine> xilianLines(Piece piece);
std::vector<XilianLine> GetDataByXLInfo(Piece piece);
/// The proposed change of each of the record's attributes; nullopt if there is no proposal.
std::optional<std::vector<double>> GetListVauledByGird(Piece piece);

/// A way of reforging: a row of `xilian`.
struct XilianPlan {
    int id;
    std::string_view name;
    std::optional<enumVIPFunction> gate;
};
inline constexpr std::array<XilianPlan, 3> xilianPlans{
    {{1, "初级洗炼", {}}, {2, "中级洗炼", eVipFunction_8}, {3, "高级洗炼", eVipFunction_9}}};
inline constexpr std::array xilianTimes{1, 5, 10};

ConsumeId GetXLConsumeID(int plan);
/// What one reforge costs.
Costs GetXLExpendTableByXLID(Grid grid, int plan);

// The plan that the player chose, and how often he reforges at once. Both are saved on the device, for all
// his pieces and lords. If this lord has not unlocked the saved plan, the first one is returned.
const XilianPlan& GetPlanType();
int GetXLTimes();
void choosePlan(int plan);
void chooseTimes(int times);

/// Whether the lord can reforge with the chosen plan, as often as he chose; if not, he is told why.
bool CheckBCanXilian(Grid grid);
/// Whether to ask the lord before a reforge discards the proposed changes. Until he has agreed for the first
/// time, he is always asked; after that, only once a day.
bool CheckFirstXL();
void agreeToDiscard();

} // namespace equipment
