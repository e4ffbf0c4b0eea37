// Effect figures: what a blow, a heal or a lasting effect looks like on somebody. A row of `EffectData` says
// which figures play and where. Battles and the actors of ordinary screens show theirs through this.
#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string_view>

#include "engine/figure.h"
#include "game/Base/ids.h"

namespace fight {

using EffectId = Id<struct EffectKind>; ///< a row of `EffectData`

/// A row of `EffectData`. One that is not there shows nothing and makes no sound.
struct EffectRow {
    explicit EffectRow(EffectId id);

    struct Layer {
        std::string_view EffectName; ///< empty: no figure
        int AnimationID = 0;
        int effectzorder = 0; ///< on top of the fighter's; below 0: behind all fighters
        /// 0 at the feet, 6 over the head, else on the chest; of a projectile: its `Launch`.
        int bindbone = 0;
        std::string_view bonename;
    };
    Layer main;
    std::array<Layer, 2> extra;
    std::string_view Audio_Animation_0;
    float speed = 0; ///< of a projectile; always above 0
    float Scale = 1;
    engine::Look sharder = engine::Look::Normal; ///< how its wearer looks while it lasts
    bool bindAnimation = false;                  ///< it follows him
};

/// Somebody whom effects are shown on.
struct Body {
    engine::Figure& figure;
    float height; ///< as he stands, in his own coordinates

    /// So far above his feet, in his parent's coordinates: 1 is the top of his head.
    engine::Vec above(float part) const;
};

/// The figures of an effect that stays until it is taken away.
struct Aura {
    engine::Handle<engine::Figure> main, second;
    /// They fade and go.
    void end();
};

class Effects {
public:
    using Shake = std::function<void(int count)>;
    /// `field` is the parent of those whom effects are shown on. Effects may outlive this.
    Effects(engine::Node& field, Shake shake) : field(field), shake(std::move(shake)) {}

    struct Blow {
        bool leftwards = false; ///< it faces as its striker does
        bool layers = false;    ///< with the row's second and third figure
        bool lifted = false;    ///< in front of all fighters
    };
    /// Plays a row once. `done` comes when its main figure has ended, also where there is none.
    void play(const EffectRow& row, Body on, Blow blow, std::function<void()> done = {}) const;

    /// A gain or a shield, with its second figure if it has one.
    Aura wearGain(const EffectRow& row, Body on) const;
    /// A state or a wound: its onset, then its loop. Where there is `onsetOver`, that comes in place of the
    /// loop.
    Aura wearState(const EffectRow& row, Body on, std::function<void()> onsetOver = {}) const;

    /// Puts a playing figure on the field, for the caller to move.
    engine::Figure& loose(const EffectRow::Layer& layer, int z) const;

private:
    struct Placing {
        bool bound;
        engine::Vec scale{1, 1};
        bool lifted = false;
        float overHead; ///< of a free figure
    };
    std::unique_ptr<engine::Figure> make(const EffectRow::Layer& layer) const;
    engine::Figure& place(const EffectRow::Layer& layer, Body on, Placing placing) const;

    engine::Node& field;
    Shake shake;
};

/// Of a projectile or its blow that has to be seen in front of all fighters.
inline constexpr int liftedZ = 100;

inline constexpr int blowShakes = 3; ///< the count of a shake that a frame event asks for
/// Shakes a scene `count` + 1 times. A new shake replaces the one that runs.
void VibrationSceen(engine::Node& scene, int count);
/// Scenery is so much higher than the screen, so that no edge shows when it shakes.
inline constexpr float skyReserve = 1.025f;

} // namespace fight
