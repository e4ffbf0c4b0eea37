// What is drawn on a fighter: his life bar, the light of a cast, and the rising numbers.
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

/// All life bars have the same size and direction, however their fighter is scaled or mirrored.
class LifeBar : public engine::Sprite {
public:
    /// The bar is full and hidden at first.
    static LifeBar& attachTo(engine::Figure& owner, const FighterData& data, bool enemy);

    void UpFighterBlood() { bar.percent = float(100 * data.share()); }
    void SetAnimationUiVisible(bool shown);

private:
    LifeBar(const engine::Figure& owner, const FighterData& data, bool enemy);
    void frame(double) override { scale = {1 / owner.scale.x, 1 / owner.scale.y}; }

    const engine::Figure& owner;
    const FighterData& data;
    engine::LoadingBar& bar;
};

/// The figures of the cast lights: the guardian's, then one for each level of a fighter's skill.
inline constexpr std::array<std::string_view, 4> castLights{
    "battle/summon", "battle/cast", "battle/cast2", "battle/cast3"};
/// Shows the light behind a fighter or guardian who starts his engine skill.
void showCast(engine::Figure& caster, bool guardian, int level);

/// A damage number, or a heal if `value` is negative. hitNumber() and engineNumber() place the number in the
/// coordinates of the figure's parent.
std::unique_ptr<engine::Label> hitNumber(EffectTarget on, bool enemy, double value);
std::unique_ptr<engine::Label> engineNumber(EffectTarget on, Count amount);
/// Adds a rising number. If it would cover another one, it starts lower or further behind the fighter,
/// because several hits often land on him at once.
void addNumber(engine::Node& layer, std::unique_ptr<engine::Label> number, bool enemy, int z);

} // namespace fight
