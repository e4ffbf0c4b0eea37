// Nothing here changes the fight. The landscape grows with the screen, and the battle with it, but the battle
// reckons in its own coordinates and never notices.
#include "game/Fight/ground.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/layout.h"
#include "engine/stage.h"
#include "engine/widget.h"
#include "game/Common/numbers.h"
#include "game/Common/widgets.h"
#include "game/Fight/Battle.h"
#include "game/Fight/effects.h"

using namespace engine;

namespace fight {
namespace {

constexpr int G_FightScene_Layer_Back_TagID = 13000, G_FightScene_Layer_Middle_TagID = 12000,
              G_FightScene_Layer_Front_TagID = 11000;
constexpr int Layer_Root_Z = 1000, EffectLayer_Z = 1001; ///< within the middle plane
constexpr int G_SelectGuangquanTag = 30000, G_BloodTag = 19999, G_BloodBackTag = G_BloodTag + 1;
constexpr int lifeBarZ = 100;
constexpr EffectId targetRing{1};
constexpr float Fight_Bloodoff_y = 20, DefOffY = 350;
constexpr float backPace = .5f, frontPace = 1.5f; ///< times that of the middle plane
constexpr float skyReserve = 1.025f;              ///< so that no edge shows when the ground shakes

std::unique_ptr<Node> sceneryOf(std::string_view file) {
    if (auto layout = Layout::load(file)) return layout;
    return std::make_unique<Node>();
}

/// All are alike: on giants too, and whichever way their fighter faces.
class LifeBar : public Sprite {
public:
    explicit LifeBar(const Combatant& owner)
        : Sprite("Image/Fight/UI/hpline_bg.png"),
          owner(owner),
          bar(put(std::make_unique<LoadingBar>(owner.IsNpc() ? "Image/Fight/UI/hpline_npc.png"
                                                             : "Image/Fight/UI/hpline.png"),
                  G_BloodTag)) {
        name = "HP_LoadingBarBack";
        bar.name = "HP_Loading";
        visible = false;
    }

    void UpFighterBlood() { bar.percent = float(100 * owner.data.share()); }

    void SetAnimationUiVisible(bool shown) {
        visible = shown;
        wantFrames(shown);
        frame(0);
    }

private:
    void frame(double) override { scale = {1 / owner.scale.x, 1 / owner.scale.y}; }

    const Combatant& owner;
    LoadingBar& bar;
};

LifeBar* barOf(const Combatant& one) { return one.child<LifeBar>(G_BloodBackTag); }

void hideBar(Combatant& one) {
    if (LifeBar* bar = barOf(one)) bar->SetAnimationUiVisible(false);
}

/// Where a number begins to rise: so far above his middle, unless that is out of sight.
Vec numberPlace(const Combatant& one, float above) {
    float chest = one.position.y + one.m_Mode_Height / 2, top = Stage::design.height;
    return {one.position.x, chest > top ? top + Fight_Bloodoff_y - DefOffY : chest + above};
}

} // namespace

Ground::Ground(std::string_view sceneFile)
    : scenery(add(sceneryOf(sceneFile))),
      back(plane(G_FightScene_Layer_Back_TagID)),
      middle(plane(G_FightScene_Layer_Middle_TagID)),
      front(plane(G_FightScene_Layer_Front_TagID)),
      numbers(middle.add(std::make_unique<Node>(), EffectLayer_Z, -1)),
      castNumbers(middle.add(std::make_unique<Node>(), EffectLayer_Z, -1)) {
    back.scale.y = skyReserve;
    fillScreen(scenery);
}

Node& Ground::plane(int planeTag) {
    Node* found = scenery.child(planeTag);
    return found ? *found : scenery.add(std::make_unique<Node>(), 0, planeTag);
}

Battle& Ground::carry(std::unique_ptr<Battle> given) {
    battle = &middle.add(std::move(given), Layer_Root_Z, -1);
    life.keep(battle->joined.listen([](Combatant& one) {
        if (!IsHufa(one.m_FightPos))
            one.hang(std::make_unique<LifeBar>(one), BoneName::bone_xuetiao, lifeBarZ, G_BloodBackTag);
    }));
    life.keep(battle->UpFighterBlood.listen([](Combatant& one) {
        if (LifeBar* bar = barOf(one)) bar->UpFighterBlood();
    }));
    life.keep(battle->idle.listen(hideBar));
    life.keep(battle->stopped.listen([this] {
        for (int side : {ownSide, battle->GetCurTimes()})
            for (Combatant* one : battle->fighters(side)) hideBar(*one);
    }));
    life.keep(
        battle->hurt.listen([this](Combatant& one, double value, bool cast) { showHit(one, value, cast); }));
    life.keep(battle->engineGained.listen([this](Combatant& one, Count amount) { showEngine(one, amount); }));
    life.keep(battle->aimed.listen([this](FightPos target) { SetAnimationSelectVisible(target); }));
    life.keep(battle->marching.listen([this](int) { PlaySceneEnter(); }));
    life.keep(battle->darkened.listen([this](bool dark) { darken(dark); }));
    life.keep(battle->shaken.listen([this](int count) { VibrationSceen(*this, count); }));
    return *battle;
}

void Ground::PlaySceneEnter() {
    Vec way{-MaxMoveDistance, 0};
    back.run(moveBy(SceneEnterTime, way * backPace));
    middle.run(moveBy(SceneEnterTime, way));
    front.run(moveBy(SceneEnterTime, way * frontPace));
}

/// The battle's black layer covers what lies behind it; the rest is darkened here.
void Ground::darken(bool dark) {
    front.tint = dark ? BlackLayerColour3 : BlackLayerColourNor3;
    numbers.z = dark ? Layer_Root_Z - 1 : EffectLayer_Z;
    numbers.halted = dark;
}

void Ground::SetAnimationSelectVisible(FightPos target) {
    if (ring) ring->remove();
    Combatant* one = target ? battle->fighter(target) : nullptr;
    if (!one) return;
    EffectRow::Layer row = EffectRow(targetRing).main;
    auto& figure = one->add(std::make_unique<Figure>(row.EffectName), -1, G_SelectGuangquanTag);
    figure.play(row.AnimationID);
    ring = figure;
}

void Ground::showHit(Combatant& one, double value, bool cast) {
    if (LifeBar* bar = barOf(one); bar && !battle->GetFightEnd()) bar->SetAnimationUiVisible(true);
    Vec place = numberPlace(one, Fight_Bloodoff_y);
    std::string_view font = "Image/Fight/UI/blood/greenblood.fnt";
    if (value >= 0) {
        font = one.IsNpc() ? "Image/Fight/UI/blood/npc_norm_blood.fnt"
                           : "Image/Fight/UI/blood/play_norm_blood.fnt";
        if (auto bar = one.bone(BoneName::bone_xuetiao)) place = one.transform()(*bar);
    }
    auto text = fmt::format("{}{}", value < 0 ? '+' : '-', std::llround(std::abs(value)));
    (cast ? castNumbers : numbers).add(risingNumber(text, font, place), int(one.m_FightPos.value), -1);
}

void Ground::showEngine(Combatant& one, Count amount) {
    if (IsHufa(one.m_FightPos)) return; // he is not on the field: his card tells
    numbers.add(
        risingNumber(fmt::format("{:+}", amount), "Image/Fight/UI/blood/engine.fnt", numberPlace(one, 0)),
        int(one.m_FightPos.value), -1);
}

} // namespace fight
