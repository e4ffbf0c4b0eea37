// The ways into a battle. Each takes what the server sent, and pushes the battle over the running scene
// behind a loading screen; the battle reports its end and shows its result itself.
//
//     Packet_BattleBegin.ask(life, {scene, point}, [this](const BattleBegin& begin) {
//         fight::EnterBaseScene(life, begin, [this](const fight::Homecoming& home) { showStars(home.stars);
//         });
//     });
//
// All answer false when no battle begins: another is under way, or the data are faulty, which the player is
// told.
#pragma once

#include <functional>
#include <memory>

#include "engine/node.h"
#include "game/Base/life.h"
#include "game/Fight/record.h"
#include "game/serverDB/battle.h"

namespace fight {

/// How a battle has ended.
struct Homecoming {
    Origin origin;
    /// None when nothing has come of it: the player gave up, a story ended it, or the server refused the
    /// report.
    FightResult result = FightResult::None;
    int stars = -1; ///< 0 to 3 for a victory
};
/// Called once the scene from which the player set out runs again, if the opener still lives. So hand in the
/// life of the screen that stays, not that of a dialog which closes.
using Back = std::function<void(const Homecoming&)>;

/// A point of the campaign or a floor of the tower.
bool EnterBaseScene(Life& opener, const BattleBegin& begin, Back back = {});

/// A battle that the server has decided. A Contest and a Replay end in their result screen, a CityWar in
/// none.
bool EnterBaseScene(Life& opener, const ServerBattle& decided, BattleKind kind, Back back = {});

/// Makes the screen in which a duel ends; that calls `leave` when it is closed.
using DuelResult = std::function<std::unique_ptr<engine::Node>(std::function<void()> leave)>;
/// A duel of the war.
bool EnterBaseScene(Life& opener, const ServerBattle& decided, DuelResult result, Back back = {});

/// Any record of FightServer.h, such as the tutorial's: InitCGFightData(point, getMatrixForFight()).
bool EnterBaseScene(Life& opener, std::optional<BattleData> record, Back back = {}, DuelResult result = {});

} // namespace fight
