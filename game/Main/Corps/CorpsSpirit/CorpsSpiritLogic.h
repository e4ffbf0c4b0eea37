// The spirit beasts: what they are called, how they move, and what completes their tribute. The server
// decides by the same rules.
#pragma once

#include <string_view>

#include "game/serverDB/DataTable.h"
#include "game/serverDB/spirit.h"

namespace legion {

/// A beast's row of `legion_monster` at a level of the temple's technology; without one, at the first.
TableRow GetSpiritInfoByLevel(SpiritBeastIndex beast, int level);

/// What has been gathered for a beast, against its row.
struct Tribute {
    Tribute(TableRow beast, Count gathered);

    Count prestige, ReputCost, GoldExchange;

    /// From 0 to 1; 0 too for a beast that asks for nothing.
    double ratio() const;
    bool complete() const { return ratio() >= 1; }
    /// The gold for the rest; 0 when gold buys none.
    Count gold() const;
};

/// "青龙之魂"; the legion's own is "灵兽军团".
std::string_view soulName(SpiritBeastIndex beast);
/// As it is called where it holds a city; "未知" for one that there is not.
std::string_view garrisonTitle(SpiritBeastIndex beast);

/// All five are movements of one figure: standing, and when touched.
inline constexpr std::string_view spiritFigure =
    "Image/imgres/effectfile/juntuan_lingshou_texiao/juntuan_lingshou_texiao.ExportJson";
std::string_view GetNormalSpiritAnimation(SpiritBeastIndex beast);
std::string_view GetClickSpiritAnimation(SpiritBeastIndex beast);

} // namespace legion
