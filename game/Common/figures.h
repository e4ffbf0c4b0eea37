// Figures on screens: people as the tables know them, and effects that play once.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <variant>

#include "engine/figure.h"
#include "game/Base/ids.h"

/// Plays a movement (a name, or a number from 0) once, then removes the figure and calls back. Under a tag,
/// which is its z too, it replaces what is there. One that repeats stays until somebody removes it.
engine::Figure& GetAnimationByName(engine::Node& parent, std::string_view skeleton,
                                   std::variant<std::string_view, int> movement, engine::Vec place = {},
                                   std::function<void()> done = {}, int tag = -1);

/// Plays a movement once and then another, which loops: a greeting, and back to standing.
void playThenLoop(engine::Figure& figure, std::string_view once, std::string loop);

/// The movement that a row of `AnimationData` names for a key, such as "Ani_attack".
std::string_view GetAniName_Res_ID(std::int64_t resource, std::string_view key);
/// The figure of such a row, playing that movement; and standing.
std::unique_ptr<engine::Figure> GetAnimateByIDAnimation(std::int64_t resource, std::string_view key);
std::unique_ptr<engine::Figure> CreatAnimateByResID(std::int64_t resource);

/// An effect over a figure that fights on a screen. Calls back once: when the effect shows what it hides (its
/// frame event "shownpc"), at the latest when it ends.
void PlayEffect(engine::Figure& actor, std::string_view skeleton, std::string_view movement, bool mirrored,
                std::function<void()> shown = {});
/// The damage that a figure takes, rising from its life bar; at least 1.
engine::Node& AddBloodEffect(const engine::Figure& actor, Count damage, engine::Node& parent);
