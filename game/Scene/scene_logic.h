// The steps of which stories are made. One that finds nobody at a position, or no figure in the scenery, does
// what it can and goes on.
#pragma once

#include <string_view>

#include "game/Scene/sequencer.h"

namespace story {

/// Stand for positions that are known only when the battle runs: the lord's own, and his helper's beside him.
inline constexpr fight::FightPos theLord{-1}, besideTheLord{-2};

/// The looks of the light in which somebody appears: movements of its figure.
enum class Light { Gold, Azure };

// What several steps are made of.

/// A light at a point of the screen, out of which somebody steps: when it says so, at the latest when it
/// ends.
void createEnterEffect(Sequencer& play, Light light, bool mirrored, engine::Vec point,
                       engine::Handle<engine::Figure> who, Next shown, Next over = {});
/// Makes the one who takes no part, at the place of a position.
engine::Figure& CreatPlayer_NotFight(Sequencer& play, fight::FightPos where, std::int64_t generalOrMonster);

// Words and pictures.

/// Hides the HUD, until the battle goes on.
Step talk(int firstRow);
Step film();
Step showHud(bool shown);
Step forbidPause();
Step sound(std::string_view file);
Step VibrationSceen(int count);
Step delay(double seconds);
/// The story does not wait for this step.
Step alongside(Step step);
/// Points at a place of the cards' row, and waits for the tap.
Step awaitTap(engine::Vec point);

// The record, before there are figures.

/// The lord fights alone, without generals and guardian. A line-up without the lord stays as it is.
Step lordAlone();
/// Only those two forms of the lord stay; where neither is there, the first is put in front.
Step onlyFirstLords(GeneralId man, GeneralId woman);

// Fighters.

Step ShowTeamPlay(int side, bool visible);
Step hide(fight::FightPos who);
/// Moves him so far to the right, and to this height.
Step shift(fight::FightPos who, float right, float y);
/// He is seen, and plays a movement.
Step appear(fight::FightPos who, std::string_view movement);
Step setLife(int side, double life);
Step setEngine(fight::FightPos who, Count engine);
/// A general of level 1 takes an empty slot, unseen yet.
Step CreatPlayer(fight::FightPos where, GeneralId general);
/// He appears in a light.
Step PlayerEffectEnter(fight::FightPos who, Light light, bool mirrored);
/// The enemies of the wave appear, one after the other.
Step TeamPlayEffectEnter(Light light);
/// They run in together from their side.
Step PlayerFastRunEnter(std::vector<fight::FightPos> all);
Step PlayerFastRunLeave(fight::FightPos who);

// The one who takes no part.

/// A monster runs in to the place of an enemy's position.
Step actorRunsIn(fight::FightPos where, MonsterId monster);
/// He vanishes, and appears in a light at a point of the screen.
Step actorLeaps(engine::Vec point);
Step actorRunsOut();

// The scenery's figures, by their tags.

Step sceneryPlays(int tag, std::string_view movement);
/// It plays "birth", shaking the ground as it does, and is hidden then.
Step sceneryRises(int tag);

// The ends of a story within a wave.

/// The fight continues with his engine skill.
Step castAtOnce(fight::FightPos who);
Step winWave();
/// Without a result.
Step leaveBattle();

} // namespace story
