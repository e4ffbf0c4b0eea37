// Ways into battles and through them, for played tests, pictures and benchmarks.
#pragma once

#include "game/Fight/Battle.h"
#include "game/Fight/doors.h"
#include "tests/game.h"

/// The battle on the screen; nothing while it loads, or when there is none.
fight::Battle* battleOf(PlayedGame& game);

/// Asks the server for a point as the campaign does, and waits until the field is seen. `change` may prepare
/// the record.
fight::Battle& setOut(PlayedGame& game, SceneId scene, PointIndex point, fight::Back back = {},
                      const std::function<void(fight::BattleData&)>& change = {});
/// The same for a challenge in the contest.
fight::Battle& challenge(PlayedGame& game, fight::Back back = {});
/// And for a row of `point` with the lord's formation, as the tutorial does; on another row of `SceneData` if
/// one is given.
fight::Battle& rehearse(PlayedGame& game, std::int64_t point, int scene = 0, fight::Back back = {});
/// Waits until the loading screen has gone.
fight::Battle& awaitField(PlayedGame& game);

/// Waits until a wave is being fought.
void awaitWave(PlayedGame& game, int wave);
/// All who live on a side fall, at the hand of the first who faces them.
void fell(fight::Battle& battle, int side);
/// Wins every wave before this one, and stops as the march to it begins.
void marchTo(PlayedGame& game, int wave);
/// Lets the battle that is beginning run to its result, and leaves that. `meddle` may decide it first.
void fightToTheEnd(PlayedGame& game, const std::function<void(fight::Battle&)>& meddle = {});
/// Taps through the talk that comes next, and answers what was said.
std::string hearTalk(PlayedGame& game);
