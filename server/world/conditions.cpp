// Each row of the table `condition` compares a value of the lord or his legion with a number. The legion's
// rows are checked in answers/science.cpp.
#include "server/world/conditions.h"

#include "game/serverDB/DataTable.h"
#include "server/world/standing.h"

bool meetsCondition(Player& player, Count condition) {
    if (condition <= 0) return true;
    TableRow row = table("condition").first("ConditionID", condition);
    if (!row) return false;
    switch (row.number("Type") * 100 + row.number("Subclass")) {
        case 101: return player.main.vip >= row.number("Number");
        case 110: return Standing::of(player).rank <= row.number("Number");
        case 200: return player.main.level >= row.number("Number");
    }
    return false;
}

RewardId rewardOf(Player& player, Count group) {
    for (TableRow row : table("orderrew").getArrDataByField("ConRewardID", group))
        if (meetsCondition(player, row.number("RewCondID"))) return row.id<RewardId>("RewPara");
    return {};
}
