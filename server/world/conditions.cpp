// Conditions compare one value of the lord with a number.
#include "server/world/conditions.h"

#include "game/serverDB/DataTable.h"
#include "server/world/standing.h"

bool holds(Player& player, Count condition) {
    if (condition <= 0) return true;
    auto rows = table("condition").getArrDataByField("ConditionID", condition);
    if (rows.empty()) return false;
    auto value = [&](const char* column) { return table("condition").number(rows[0], column); };
    switch (value("Type") * 100 + value("Subclass")) {
        case 101: return player.main.vip >= value("Number");
        case 110: return Standing::of(player).rank <= value("Number");
        case 200: return player.main.level >= value("Number");
    }
    return false;
}

RewardId rewardOf(Player& player, Count group) {
    for (auto row : table("orderrew").getArrDataByField("ConRewardID", group))
        if (holds(player, table("orderrew").number(row, "RewCondID")))
            return RewardId(table("orderrew").number(row, "RewPara"));
    return {};
}
