// The steps that stories consist of. If a fighter or a figure of the scenery is missing, a step does what it
// can and continues.
#pragma once

#include <string_view>

#include "game/Scene/sequencer.h"

namespace story {

/// Placeholders for positions that are known only during the battle: the position of the player's lord, and
/// the position of the helper next to him.
inline constexpr fight::FightPos theLord{-1}, besideTheLord{-2};

/// The light in which somebody appears. The values are the numbers of the animations in the light's figure.
enum class Light { Gold, Azure };

// Used by several steps.

/// Shows a light at a point of the screen, in which `who` appears. `shown` is called when he becomes visible,
/// `over` when the light has ended.
void createEnterEffect(Sequencer& play, Light light, bool mirrored, engine::Vec point,
                       engine::Handle<engine::Figure> who, Next shown, Next over = {});
/// Creates the actor, a figure that does not fight, at the coordinates of a position.
engine::Figure& CreatPlayer_NotFight(Sequencer& play, fight::FightPos where, std::int64_t generalOrMonster);

// Dialogues, HUD, sound and timing.

/// Shows a dialogue. The HUD stays hidden until the battle continues.
Step talk(int firstRow);
Step film();
Step showHud(bool shown);
Step forbidPause();
Step sound(std::string_view file);
Step VibrationSceen(int count);
Step delay(double seconds);
/// Starts a step, but does not wait for its end.
Step alongside(Step step);
/// Points at a spot in the row of cards, and waits until the player taps it.
Step awaitTap(engine::Vec point);

// Changes of the record, before the figures are created.

/// Removes the lord's generals and guardian, so that he fights alone. Does nothing if he is not in the
/// formation.
Step lordAlone();
/// Removes all generals except `man` and `woman`, the two forms of the lord. If neither is in the formation,
/// adds `man` in slot 1.
Step onlyFirstLords(GeneralId man, GeneralId woman);

// Fighters.

Step ShowTeamPlay(int side, bool visible);
Step hide(fight::FightPos who);
/// Moves a fighter to the right by `right`, and to the height `y`.
Step shift(fight::FightPos who, float right, float y);
/// Makes a fighter visible and plays one of his animations.
Step appear(fight::FightPos who, std::string_view movement);
Step setLife(int side, double life);
Step setEngine(fight::FightPos who, Count engine);
/// Adds a general of level 1 in an empty slot, invisible at first.
Step CreatPlayer(fight::FightPos where, GeneralId general);
/// Makes a fighter appear in a flash of light.
Step PlayerEffectEnter(fight::FightPos who, Light light, bool mirrored);
/// Makes the enemies of the wave appear in flashes of light, one after the other.
Step TeamPlayEffectEnter(Light light);
/// Lets these fighters run in together, each from his own side.
Step PlayerFastRunEnter(std::vector<fight::FightPos> all);
Step PlayerFastRunLeave(fight::FightPos who);

// The actor: a figure on the field that does not fight.

/// Creates the actor from a monster, and lets him run to an enemy's position.
Step actorRunsIn(fight::FightPos where, MonsterId monster);
/// Lets the actor vanish, and reappear in a light at a point of the screen.
Step actorLeaps(engine::Vec point);
Step actorRunsOut();

// The scenery's figures, by their tags.

Step sceneryPlays(int tag, std::string_view movement);
/// Plays the figure's animation "birth", which shakes the ground. Then hides the figure, so that a fighter
/// can take its place.
Step sceneryRises(int tag);

// For the end of a story that has interrupted a wave.

/// Continues the fight, and lets this fighter cast his engine skill at once.
Step castAtOnce(fight::FightPos who);
Step winWave();
/// Leaves the battle without a result.
Step leaveBattle();

} // namespace story
