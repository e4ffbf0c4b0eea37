// Reforging rolls anew the bonus that each attribute of a piece carries. The server proposes changes, and
// they wait there until the lord takes or leaves them.
#pragma once

#include "game/Main/Equip/EquipPropertyData.h"
#include "game/Main/Equip/EquipStrengthenLogic.h"

namespace equipment {

/// One attribute of a piece as reforging sees it.
struct XilianLine {
    std::size_t entry = 0; ///< its place among the record's attributes
    Count attribute = 0;   ///< a row of `xilianattribute`
    int Type = -1;
    Bonus base;        ///< at the piece's level
    bool own = false;  ///< the piece has it before any reforge
    Count XLValue = 0; ///< the bonus that is kept
    Count LimitValue = 0;

    bool BLimitMax() const { return XLValue >= LimitValue; }
};
/// All that can be reforged; and those to be seen, which before the first reforge are the piece's own.
std::vector<XilianLine> xilianLines(Piece piece);
std::vector<XilianLine> GetDataByXLInfo(Piece piece);
/// The change that waits for each of the record's attributes; nothing when none does.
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

// What the player has chosen is kept on the device, for all his pieces and lords. What this lord cannot
// choose reads as the first choice.
const XilianPlan& GetPlanType();
int GetXLTimes();
void choosePlan(int plan);
void chooseTimes(int times);

/// Whether the lord can reforge as he has chosen; if not, he is told why.
bool CheckBCanXilian(Grid grid);
/// Whether he is to be asked before he rolls over a waiting result: always until he has agreed once, then
/// the first time in a day.
bool CheckFirstXL();
void agreeToRollOver();

} // namespace equipment
