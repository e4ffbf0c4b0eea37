// Damage numbers rise from the life bar, heals and engine points from the chest.
#include "game/Fight/marks.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/stage.h"
#include "game/Common/numbers.h"

using namespace engine;

namespace fight {
namespace {

constexpr int lifeBarZ = 100;
constexpr float Fight_Bloodoff_y = 20, DefOffY = 350;
constexpr float numberPitch = 36; ///< vertical distance between two numbers

/// Where a number starts to rise: `above` units over the middle of the figure. If that middle is above the
/// screen, the number starts below the screen's top edge.
Vec numberPlace(EffectTarget on, float above) {
    float chest = on.figure.position.y + on.height / 2, top = Stage::design.height;
    return {on.figure.position.x, chest > top ? top + Fight_Bloodoff_y - DefOffY : chest + above};
}

} // namespace

LifeBar::LifeBar(const Figure& owner, const FighterData& data, bool enemy)
    : Sprite("Image/Fight/UI/hpline_bg.png"),
      owner(owner),
      data(data),
      bar(replaceChild(
          std::make_unique<LoadingBar>(enemy ? "Image/Fight/UI/hpline_npc.png" : "Image/Fight/UI/hpline.png"),
          G_BloodTag)) {
    name = "HP_LoadingBarBack";
    bar.name = "HP_Loading";
    visible = false;
}

LifeBar& LifeBar::attachTo(Figure& owner, const FighterData& data, bool enemy) {
    std::unique_ptr<Node> made(new LifeBar(owner, data, enemy));
    return static_cast<LifeBar&>(
        owner.attach(std::move(made), BoneName::bone_xuetiao, lifeBarZ, G_BloodBackTag));
}

void LifeBar::SetAnimationUiVisible(bool shown) {
    visible = shown;
    wantFrames(shown);
    frame(0);
}

void showCast(Figure& caster, bool guardian, int level) {
    auto made = std::make_unique<Figure>(castLights.at(guardian ? 0 : std::size_t(level)));
    Figure& light = *made;
    light.name = "light";
    light.play(0);
    light.onMovement = [&light](MovementEvent what, const std::string&) {
        if (what != MovementEvent::Start) light.remove();
    };
    caster.attach(std::move(made), guardian ? BoneName::bone_jiaoxia : BoneName::bone_shenshang, -1);
}

std::unique_ptr<Label> hitNumber(EffectTarget on, bool enemy, double value) {
    Vec place = numberPlace(on, Fight_Bloodoff_y);
    std::string_view font = "Image/Fight/UI/blood/greenblood.fnt";
    if (value >= 0) {
        font = enemy ? "Image/Fight/UI/blood/npc_norm_blood.fnt" : "Image/Fight/UI/blood/play_norm_blood.fnt";
        if (auto bar = on.figure.bone(BoneName::bone_xuetiao)) place = on.figure.transform()(*bar);
    }
    return risingNumber(
        fmt::format("{}{}", value < 0 ? '+' : '-', std::llround(std::abs(value))), font, place);
}

std::unique_ptr<Label> engineNumber(EffectTarget on, Count amount) {
    return risingNumber(fmt::format("{:+}", amount), "Image/Fight/UI/blood/engine.fnt", numberPlace(on, 0));
}

/// All numbers rise at the same speed, so numbers that are apart at the start stay apart, except while they
/// swell.
void addNumber(Node& layer, std::unique_ptr<Label> number, bool enemy, int z) {
    float width = number->size.width;
    auto isFree = [&](Vec step) {
        return std::ranges::none_of(layer.children(), [&](const auto& other) {
            Vec apart = other->position - number->position - step;
            return std::abs(apart.y) < numberPitch - 1 &&
                   std::abs(apart.x) < (width + other->size.width) / 2 - 1;
        });
    };
    // Offsets to try. x is a multiple of the number's width, towards the fighter's back. y is a multiple of
    // `numberPitch`, downwards.
    constexpr Vec places[]{{0, 0}, {0, 1}, {1, 0}, {1, 1}, {0, 2}, {1, 2}, {0, 3}};
    for (Vec place : places)
        if (Vec step = place * Vec{enemy ? width : -width, -numberPitch}; isFree(step)) {
            number->position += step;
            break;
        }
    layer.add(std::move(number), z, -1);
}

} // namespace fight
