// Resets of the tower, and the automatic climb over floors that the lord has passed before. The tower's
// battles are in dungeon.cpp.
#include "game/Main/Pata/PataLogic.h"
#include "game/Network/packet/dungeon.h"
#include "server/answers.h"
#include "server/world/goals.h"
#include "server/world/goods.h"
#include "server/world/progress.h"

using namespace tower;

namespace {

std::optional<Climb> climbOf(Player& player) {
    TowerRecord& record = Progress::of(player).tower;
    record.SaoDangCurTime = player.clock.now();
    return Climb::of(record);
}

void endClimb(Player& player) {
    TowerRecord& record = Progress::of(player).tower;
    countTask(player, 2006, record.MaxLayer - floorOf(record));
    for (Count floor = floorOf(record); floor < record.MaxLayer; ++floor)
        give(player, GetRewardTabByPointID(pointOf(floor)));
    record.CurrentLayer = record.MaxLayer;
    record.SaoDangBeginTime = record.SaoDangEndTime = 0;
}

Reply command(Player& player, ClimbingTowerCmd what) {
    settleClimb(player);
    TowerRecord& record = Progress::of(player).tower;
    std::optional<Climb> climb = climbOf(player);
    switch (what) {
        case ClimbingTower_CMD_Reset:
            if (climb || record.FreeReset < 1) return refuse(NoneLeft);
            --record.FreeReset;
            record.CurrentLayer = 1;
            break;
        case ClimbingTower_CMD_StarMopUp:
            if (climb || floorOf(record) >= record.MaxLayer) return refuse(Outdated);
            record.SaoDangBeginTime = player.clock.now();
            record.SaoDangEndTime =
                record.SaoDangBeginTime + (record.MaxLayer - floorOf(record)) * GetPataMopUpTime();
            break;
        case ClimbingTower_CMD_EndMopUp:
        case ClimbingTower_CMD_ConsumptionEndMop: {
            if (!climb) return refuse(Outdated);
            // The client also offers to finish the climb if the lord can pay for all floors but one. The last
            // floor is free then.
            Gains each = price(finishPrice());
            Count floors = record.MaxLayer - climb->floor();
            if (checkPrice(player, each, floors)) --floors;
            if (Reason why = pay(player, each, floors)) return refuse(why);
            endClimb(player);
            break;
        }
        default: return refuse(Outdated);
    }
    pushProgress(player, DungeonsType::ClimbingTower);
    return reply();
}

} // namespace

void settleClimb(Player& player) {
    Count begun = player.stored<Progress>().tower.SaoDangBeginTime;
    if (begun == 0) return;
    auto climb = climbOf(player);
    if (!climb || climb->over() || begun > player.clock.now()) endClimb(player);
}

static const Feature towerAnswers([](Answers& answers) {
    answers.on(Packet_ClimbingTowerSet, command);
    answers.eachSecond(settleClimb);
});
