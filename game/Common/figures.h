// Figures on screens: people from the table `AnimationData`, and effects that play once.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <variant>

#include "engine/figure.h"
#include "game/Base/ids.h"

/// Adds a figure that plays a movement (by name, or by number from 0) once. Then the figure is removed, and
/// `done` is called. With a `tag`, which is also its z-order, the figure replaces the node that has that tag.
/// A looping movement plays until the figure is removed.
engine::Figure& GetAnimationByName(engine::Node& parent, std::string_view skeleton,
                                   std::variant<std::string_view, int> movement, engine::Vec place = {},
                                   std::function<void()> done = {}, int tag = -1);

/// Plays the movement `once`, then `loop` for ever: a greeting, then standing.
void playThenLoop(engine::Figure& figure, std::string_view once, std::string loop);

/// The name of a movement, from the column `key` of `AnimationData`, such as "Ani_attack".
std::string_view GetAniName_Res_ID(std::int64_t resource, std::string_view key);
/// Creates the figure of a row of `AnimationData`, and starts the movement in the column `key`.
std::unique_ptr<engine::Figure> GetAnimateByIDAnimation(std::int64_t resource, std::string_view key);
/// Creates the figure of a row of `AnimationData`, standing.
std::unique_ptr<engine::Figure> CreatAnimateByResID(std::int64_t resource);

/// Plays an effect in front of a figure, such as the one for its arrival. Calls `shown` once, when the figure
/// should become visible: at the effect's frame event "shownpc", or at the end of the effect if it has no
/// such event. Does nothing if the figure has no parent.
void PlayEffect(engine::Figure& actor, std::string_view skeleton, std::string_view movement, bool mirrored,
                std::function<void()> shown = {});
/// Shows damage as a number that rises from the figure's life bar. Damage below 1 is shown as 1.
engine::Node& AddBloodEffect(const engine::Figure& actor, Count damage, engine::Node& parent);
