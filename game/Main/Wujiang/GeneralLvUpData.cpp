// Levels above MAX_PLAYER_LEVEL cost as much as that level: a general who buys five levels at level 98 pays
// for five, although he only gains two.
#include "game/Main/Wujiang/GeneralLvUpData.h"

#include "game/serverDB/DataTable.h"

namespace generals {

static TableRow levelRow(int level) { return table("expand").getDataById(std::min(level, MAX_PLAYER_LEVEL)); }

Count GetNeedExp(int level) { return levelRow(level).number("Exp"); }

Count CalcNeedExpByIncLv(int level, int more) {
    Count sum = 0;
    for (int above = 0; above <= more; ++above) sum += GetNeedExp(level + above);
    return sum;
}

Count GetGeneralMaxExpPool(int lordLevel) { return levelRow(lordLevel).number("Exp_Reserves"); }

Obstacle CheckNeed(int level, int levels, const MainDataRecord& lord) {
    if (level >= MAX_PLAYER_LEVEL) return Obstacle::Top;
    if (lord.GeneralExpPool < CalcNeedExpByIncLv(level, levels - 1)) return Obstacle::Cost;
    return lord.level < std::min(level + levels, MAX_PLAYER_LEVEL) ? Obstacle::Level : Obstacle::None;
}

AttrGains GetAddAttrValue(int levels, int turn) {
    auto GetExpressData = [&](Count base) { return base * turn + base * levels / 10; };
    return {GetExpressData(100), GetExpressData(20), GetExpressData(10), GetExpressData(10)};
}

} // namespace generals
