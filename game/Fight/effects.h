// Effect figures: what a hit, a heal or a lasting effect looks like on a fighter. A row of `EffectData` says
// which figures play and where. Battles use this, and so do ordinary screens with fighting figures.
#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string_view>

#include "engine/figure.h"
#include "game/Base/ids.h"

namespace fight {

using EffectId = Id<struct EffectKind>; ///< a row of `EffectData`

/// A row of `EffectData`. A missing row shows nothing and makes no sound.
struct EffectRow {
    explicit EffectRow(EffectId id);

    struct Layer {
        std::string_view EffectName; ///< empty if the layer has no figure
        int AnimationID = 0;
        /// Negative: behind the fighters. Otherwise added to the fighter's z, unless the effect is attached.
        int effectzorder = 0;
        /// 0: at the feet; 6: above the head; others: at half the fighter's height. For a projectile: its
        /// `Launch` mode.
        int bindbone = 0;
        std::string_view bonename; ///< if not empty, an attached effect is at this bone instead
    };
    Layer main;
    std::array<Layer, 2> extra;
    std::string_view Audio_Animation_0;
    /// A projectile's speed; always above 0. For straight projectiles, a value below 100 is the flight time
    /// in 24ths of a second instead.
    float speed = 0;
    float Scale = 1;
    engine::Look sharder = engine::Look::Normal; ///< the look of the fighter during a lasting effect
    bool bindAnimation = false;                  ///< whether the effect is attached to the fighter
};

/// A figure that effects are shown on.
struct EffectTarget {
    engine::Figure& figure;
    float height; ///< height of the standing figure, in its own coordinates

    /// The point at `part` of the figure's height, from 0 (feet) to 1 (top of the head), in its parent's
    /// coordinates.
    engine::Vec above(float part) const;
};

/// The figures of a lasting effect.
struct Aura {
    engine::Handle<engine::Figure> main, second;
    /// Fades the figures out and removes them.
    void end();
};

class Effects {
public:
    using Shake = std::function<void(int count)>;
    /// `field` is the parent of the figures that effects are shown on. Running effects may outlive this
    /// object.
    Effects(engine::Node& field, Shake shake) : field(field), shake(std::move(shake)) {}

    struct PlayOptions {
        bool leftwards = false; ///< mirrored, because the attacker faces left
        bool layers = false;    ///< also plays the row's `extra` layers
        bool inFront = false;   ///< drawn in front of all fighters
    };
    /// Plays the row's effect once. Calls `done` when the main figure's movement has ended, or if the figure
    /// is missing.
    void play(const EffectRow& row, EffectTarget on, PlayOptions options,
              std::function<void()> done = {}) const;

    /// Shows a buff or a shield until the caller ends it. If the row has `extra` layers, the first of them is
    /// shown too.
    Aura showGain(const EffectRow& row, EffectTarget on) const;
    /// Shows a state or damage over time until the caller ends it: the figure's first movement once, then its
    /// second in a loop. If `onsetOver` is given, it is called after the first movement, and the second is
    /// not played. It is never called if the figure has only one movement.
    Aura showState(const EffectRow& row, EffectTarget on, std::function<void()> onsetOver = {}) const;

    /// Creates a layer's figure and starts its animation. The caller has to place and move the figure.
    engine::Figure& addFigure(const EffectRow::Layer& layer, int z) const;

private:
    struct Placing {
        bool bound;
        engine::Vec scale{1, 1};
        bool inFront = false;
        float overHead; ///< height above the head, for effects that are not attached to the fighter
    };
    std::unique_ptr<engine::Figure> make(const EffectRow::Layer& layer) const;
    engine::Figure& place(const EffectRow::Layer& layer, EffectTarget on, Placing placing) const;

    engine::Node& field;
    Shake shake;
};

/// The z of projectiles and hits that are drawn in front of all fighters.
inline constexpr int frontZ = 100;

/// The `count` to pass to VibrationSceen() when an animation's frame event asks for a shake.
inline constexpr int blowShakes = 3;
/// Shakes a scene `count` + 1 times; its position has to be 0,0. A new shake replaces the running one.
void VibrationSceen(engine::Node& scene, int count);
/// Scenery is taller than the screen by this factor, so that no edge shows when it shakes.
inline constexpr float shakeMargin = 1.025f;

} // namespace fight
