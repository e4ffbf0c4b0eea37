// Damage rises from the life bar, gifts from the chest.
#include "game/Fight/marks.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/stage.h"
#include "game/Common/numbers.h"

using namespace engine;

namespace fight {
namespace {

constexpr int lifeBarZ = 100;
constexpr float Fight_Bloodoff_y = 20, DefOffY = 350;

/// Where a number begins to rise: so far above his middle, unless that is out of sight.
Vec numberPlace(Body on, float above) {
    float chest = on.figure.position.y + on.height / 2, top = Stage::design.height;
    return {on.figure.position.x, chest > top ? top + Fight_Bloodoff_y - DefOffY : chest + above};
}

} // namespace

LifeBar::LifeBar(const Figure& owner, const FighterData& data, bool enemy)
    : Sprite("Image/Fight/UI/hpline_bg.png"),
      owner(owner),
      data(data),
      bar(put(
          std::make_unique<LoadingBar>(enemy ? "Image/Fight/UI/hpline_npc.png" : "Image/Fight/UI/hpline.png"),
          G_BloodTag)) {
    name = "HP_LoadingBarBack";
    bar.name = "HP_Loading";
    visible = false;
}

LifeBar& LifeBar::hangOn(Figure& owner, const FighterData& data, bool enemy) {
    std::unique_ptr<Node> made(new LifeBar(owner, data, enemy));
    return static_cast<LifeBar&>(
        owner.hang(std::move(made), BoneName::bone_xuetiao, lifeBarZ, G_BloodBackTag));
}

void LifeBar::SetAnimationUiVisible(bool shown) {
    visible = shown;
    wantFrames(shown);
    frame(0);
}

std::unique_ptr<Label> hitNumber(Body on, bool enemy, double value) {
    Vec place = numberPlace(on, Fight_Bloodoff_y);
    std::string_view font = "Image/Fight/UI/blood/greenblood.fnt";
    if (value >= 0) {
        font = enemy ? "Image/Fight/UI/blood/npc_norm_blood.fnt" : "Image/Fight/UI/blood/play_norm_blood.fnt";
        if (auto bar = on.figure.bone(BoneName::bone_xuetiao)) place = on.figure.transform()(*bar);
    }
    return risingNumber(fmt::format("{}{}", value < 0 ? '+' : '-', std::llround(std::abs(value))), font,
                        place);
}

std::unique_ptr<Label> engineNumber(Body on, Count amount) {
    return risingNumber(fmt::format("{:+}", amount), "Image/Fight/UI/blood/engine.fnt", numberPlace(on, 0));
}

} // namespace fight
