// The ground does not affect the outcome of the battle. The battle is scaled to the screen together with the
// landscape, but it calculates in its own coordinates, which are the same on all screens.
#include "game/Fight/ground.h"

#include "engine/layout.h"
#include "game/Common/widgets.h"
#include "game/Fight/Battle.h"
#include "game/Fight/marks.h"

using namespace engine;

namespace fight {
namespace {

constexpr int G_FightScene_Layer_Back_TagID = 13000, G_FightScene_Layer_Middle_TagID = 12000,
              G_FightScene_Layer_Front_TagID = 11000;
constexpr int EffectLayer_Z = 1001; ///< z of `numbers` within the middle plane
constexpr int G_SelectGuangquanTag = 30000;
constexpr EffectId targetRing{1};
constexpr float backPace = .5f, frontPace = 1.5f; ///< scrolling speeds, relative to the middle plane

std::unique_ptr<Node> sceneryOf(std::string_view file) {
    if (auto layout = Layout::load(file)) return layout;
    return std::make_unique<Node>();
}

LifeBar* barOf(const Combatant& one) { return one.child<LifeBar>(G_BloodBackTag); }

void hideBar(Combatant& one) {
    if (LifeBar* bar = barOf(one)) bar->SetAnimationUiVisible(false);
}

} // namespace

Ground::Ground(std::string_view sceneFile)
    : scenery(add(sceneryOf(sceneFile))),
      back(plane(G_FightScene_Layer_Back_TagID)),
      middle(plane(G_FightScene_Layer_Middle_TagID)),
      front(plane(G_FightScene_Layer_Front_TagID)),
      numbers(middle.add(std::make_unique<Node>(), EffectLayer_Z, -1)),
      castNumbers(middle.add(std::make_unique<Node>(), EffectLayer_Z, -1)) {
    back.scale.y = shakeMargin;
    fillScreen(scenery);
}

Node& Ground::plane(int planeTag) {
    Node* found = scenery.child(planeTag);
    return found ? *found : scenery.add(std::make_unique<Node>(), 0, planeTag);
}

Battle& Ground::addBattle(std::unique_ptr<Battle> given) {
    battle = &addNode(std::move(given));
    life.keep(battle->joined.listen([](Combatant& one) {
        if (!IsHufa(one.m_FightPos)) LifeBar::attachTo(one, one.data, one.IsNpc());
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
    life.keep(battle->casting.listen([](Combatant& one, int level) {
        showCast(one, IsHufa(one.m_FightPos), level);
    }));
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

/// Darkens what the battle's black layer does not cover.
void Ground::darken(bool dark) {
    front.tint = dark ? BlackLayerColour3 : BlackLayerColourNor3;
    numbers.z = dark ? Layer_Root_Z - 1 : EffectLayer_Z;
    numbers.setTreePaused(dark);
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
    addNumber(cast ? castNumbers : numbers, hitNumber({one, one.m_Mode_Height}, one.IsNpc(), value),
              one.IsNpc(), int(one.m_FightPos.value));
}

void Ground::showEngine(Combatant& one, Count amount) {
    if (IsHufa(one.m_FightPos)) return; // a guardian is not visible on the field; his card shows the points
    addNumber(
        numbers, engineNumber({one, one.m_Mode_Height}, amount), one.IsNpc(), int(one.m_FightPos.value));
}

} // namespace fight
