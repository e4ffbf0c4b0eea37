// Starting a battle adds a marker node to the current scene. While the marker exists, no other battle can
// start. The result is reported by an action of the marker. Actions do not run while their scene is covered,
// so the report comes in the first frame after the player returns.
#include "game/Fight/doors.h"

#include "game/Fight/BaseScene.h"
#include "game/Fight/FightServer.h"
#include "game/Login/LoadingNewLayer.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/dungeon.h"

using namespace engine;

namespace fight {

static constexpr int awayTag = 1100;

bool EnterBaseScene(Life& opener, std::optional<BattleData> record, Back back, DuelResult result) {
    Scene* home = Stage::current().scene();
    if (!home || home->child(awayTag) || dynamic_cast<BaseScene*>(home)) return false;
    if (!record) {
        createTimeLayer("服务器数据错误");
        return false;
    }
    Handle<Node> away = home->replaceChild(std::make_unique<Node>(), awayTag);
    auto left = [away, tell = opener.guard([back](const BattleReport& end) { callBack(back, end); })](
                    const BattleReport& end) {
        if (!away) return;
        away->run(callWith([tell, end](Node& self) mutable {
            self.remove();
            tell(end);
        }));
    };
    LoadingNewLayer::changeScene([record = std::move(*record), result = std::move(result),
                                  left](std::unique_ptr<LoadingNewLayer> loading) {
        Stage::current().push(std::make_unique<BaseScene>(record, std::move(loading), result, left));
    });
    return true;
}

bool EnterBaseScene(Life& opener, const BattleBegin& begin, Back back) {
    bool tower =
        table("scence").first("ID", begin.scene).id<DungeonsType>("SceneType") == DungeonsType::ClimbingTower;
    return EnterBaseScene(
        opener, InitServerFightData(begin, tower ? BattleKind::Tower : BattleKind::Campaign),
        std::move(back));
}

bool EnterBaseScene(Life& opener, const ServerBattle& decided, BattleKind kind, Back back) {
    return EnterBaseScene(opener, InitServerPKData(decided, kind), std::move(back));
}

bool EnterBaseScene(Life& opener, const ServerBattle& decided, DuelResult result, Back back) {
    return EnterBaseScene(
        opener, InitServerPKData(decided, BattleKind::Duel), std::move(back), std::move(result));
}

} // namespace fight
