// The spirit beasts: their names, animations and tributes. The built-in server uses the same rules.
#pragma once

#include <string_view>

#include "game/serverDB/DataTable.h"
#include "game/serverDB/spirit.h"

namespace legion {

/// A beast's row of `legion_monster` at a level of the temple's technology. Level 0 has the row of level 1.
TableRow GetSpiritInfoByLevel(SpiritBeastIndex beast, int level);

/// A beast's tribute: how much prestige the legion has collected, how much the beast demands, and how much
/// prestige one gold replaces.
struct Tribute {
    Tribute(TableRow beast, Count gathered);

    Count prestige, ReputCost, GoldExchange;

    /// The collected part of the tribute, from 0 to 1. Also 0 if the beast asks for no tribute.
    double progress() const;
    bool complete() const { return progress() >= 1; }
    /// The gold that pays for the missing part of the tribute; 0 if gold cannot pay for it.
    Count gold() const;
};

/// The name of a beast's soul, such as "青龙之魂"; "灵兽军团" for SpiritBeast_Corps.
std::string_view soulName(SpiritBeastIndex beast);
/// The beast's name in the list of cities; "未知" if there is no such beast.
std::string_view garrisonTitle(SpiritBeastIndex beast);

/// One figure has the movements of all beasts. Each beast has two: one for standing, one for cheering.
inline constexpr std::string_view spiritFigure =
    "Image/imgres/effectfile/juntuan_lingshou_texiao/juntuan_lingshou_texiao.ExportJson";
std::string_view GetNormalSpiritAnimation(SpiritBeastIndex beast);
std::string_view GetClickSpiritAnimation(SpiritBeastIndex beast);

} // namespace legion
