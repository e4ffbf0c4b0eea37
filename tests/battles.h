// Starts and plays battles for tests, pictures and benchmarks.
#pragma once

#include "game/Fight/Battle.h"
#include "game/Fight/doors.h"
#include "tests/game.h"

/// The battle on the screen; nullptr while it loads or if there is none.
fight::Battle* battleOf(PlayedGame& game);

/// Starts the battle at a point of the campaign or the tower through the server, and waits until the loading
/// screen has gone. `change` can modify the battle's record first.
fight::Battle& startPoint(PlayedGame& game, SceneId scene, PointIndex point, fight::Back back = {},
                          const std::function<void(fight::BattleData&)>& change = {});
/// Challenges the first rival of the ranked contest.
fight::Battle& challenge(PlayedGame& game, fight::Back back = {});
/// Starts a battle with the lord's formation, as the tutorial does. `point` is a row of the table `point`. If
/// `scene` is not 0, the background and the script come from this row of `SceneData` instead.
fight::Battle& startTutorialBattle(PlayedGame& game, std::int64_t point, int scene = 0,
                                   fight::Back back = {});
/// Waits until the loading screen has gone.
fight::Battle& awaitField(PlayedGame& game);

/// Waits until a wave is being fought.
void awaitWave(PlayedGame& game, int wave);
/// Kills all living fighters of a side. The kills count for the first living opponent.
void killSide(fight::Battle& battle, int side);
/// Wins all waves before `wave`, and returns when the fighters set out for it.
void winUntilWave(PlayedGame& game, int wave);
/// Waits for a battle to load and end, then closes its result. `change` can alter the battle during its
/// first wave.
void fightToTheEnd(PlayedGame& game, const std::function<void(fight::Battle&)>& change = {});
/// Waits for the next dialogue, taps through it and returns its text.
std::string tapThroughDialogue(PlayedGame& game);
