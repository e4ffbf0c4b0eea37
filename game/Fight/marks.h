// What is drawn on and over a fighter: his life bar, the light of his cast, and the numbers that rise from
// him.
#pragma once

#include <array>
#include <memory>
#include <string_view>

#include "engine/label.h"
#include "engine/widget.h"
#include "game/Fight/effects.h"
#include "game/Fight/record.h"

namespace fight {

inline constexpr int G_BloodTag = 19999, G_BloodBackTag = G_BloodTag + 1;

/// All are alike: on giants too, and whichever way their fighter faces.
class LifeBar : public engine::Sprite {
public:
    /// It begins full and hidden.
    static LifeBar& hangOn(engine::Figure& owner, const FighterData& data, bool enemy);

    void UpFighterBlood() { bar.percent = float(100 * data.share()); }
    void SetAnimationUiVisible(bool shown);

private:
    LifeBar(const engine::Figure& owner, const FighterData& data, bool enemy);
    void frame(double) override { scale = {1 / owner.scale.x, 1 / owner.scale.y}; }

    const engine::Figure& owner;
    const FighterData& data;
    engine::LoadingBar& bar;
};

/// The figures of those lights: a guardian's, then one for each level of a fighter's skill.
inline constexpr std::array<std::string_view, 4> castLights{
    "battle/summon", "battle/cast", "battle/cast2", "battle/cast3"};
/// Lights him from behind as he begins his engine skill.
void showCast(engine::Figure& caster, bool guardian, int level);

/// Damage, or a heal for a value below 0. Both stand in the coordinates of the fighter's parent.
std::unique_ptr<engine::Label> hitNumber(Body on, bool enemy, double value);
std::unique_ptr<engine::Label> engineNumber(Body on, Count amount);
/// Blows often land on one man at once. A number whose place another has taken begins lower, or behind him.
void addNumber(engine::Node& layer, std::unique_ptr<engine::Label> number, bool enemy, int z);

} // namespace fight
