// The delays between the tower's animations are actions of the stage node, so they pause together with the
// figures while a battle or another screen covers the tower.
#include "game/Main/Pata/room.h"

#include "game/Base/services.h"
#include "game/Common/figures.h"
#include "game/Common/widgets.h"
#include "game/Main/Pata/PataLogic.h"
#include "game/serverDB/lord.h"

using namespace engine;
using namespace fight;

namespace tower {

namespace {

constexpr auto arrival = "Image/Fight/skill/brith_all_001/brith_all_001.ExportJson";
constexpr auto appears = "Animation1", leaves = "Animation4";
constexpr auto roomRests = "Animation1", roomClimbs = "Animation2", roomFalls = "Animation3",
               roomRushes = "Animation4";

// Positions relative to the middle of the stage.
constexpr Vec topEffectPlace{0, 150};
constexpr Vec heroPlace{-200, -120}, guardianPlace{220, -120};
constexpr Vec heroFights{-120, -120}, guardianFights{140, -120};
constexpr float closingStep = 100, shortRun = 100, longRun = 200;
constexpr float actorScale = 1.6f, arrowGap = 20, ghostly = 120, rushPace = 4;
constexpr Size leastTouched{140, 180};
constexpr int guardianZ = 1, heroZ = 2, topEffectZ = 0;

constexpr double blowSeconds = 2, rushSeconds = .25, fadeSeconds = .25;
constexpr int fightSteps = 4;

/// The loser stays on the ground, so that the player can see how the battle went.
void lieDown(UIAminationObj& actor) {
    actor.playAnimation(Ani_die, [&actor] { actor.stopActions(); });
}

} // namespace

Room::Room(View screen)
    : screen(screen),
      // Heavy blows shake the stage, and a node that is shaken has to be at 0,0. So the stage is not the
      // panel itself, but a node inside it.
      stage(screen.widget("Panel_PaTa").add<Node>()),
      backdrop(
          screen.widget("place_room").add<Figure>("Image/imgres/pata/Animation/pata01/pata01.ExportJson")) {
    fillScreen(screen.widget("Panel_Room"));
    backdrop.play(roomRests);
}

void Room::beginAct() {
    act.restart();
    stage.stopActions();
    stage.position = {}; // a shake may have been stopped halfway
    for (Actor* actor : {hero.get(), guardian.get()})
        if (actor) actor->stopActions();
}

void Room::moveBackdrop(std::string_view movement) {
    backdrop.play(movement);
    backdrop.playFrom(0); // without blending from the last pose, or the room would be seen sliding back
}

void Room::clear() {
    beginAct();
    stage.removeChildren();
    backdrop.pace = 1;
    moveBackdrop(roomRests);
}

void Room::after(double seconds, std::function<void()> step) {
    stage.run(sequence(wait(seconds), call(std::move(step))));
}

void Room::placeHero() {
    hero = Actor::Create(server_mainDB->nModeID, false, stage);
    if (!hero) return;
    hero->position = heroPlace;
    hero->scale = {actorScale, actorScale};
    hero->z = heroZ;
}

void Room::placeGuardian(Count floor) {
    guardian = Actor::Create_Monst(GetMonsterID(std::min(floor, topFloor)), true, stage);
    if (!guardian) return;
    guardian->position = guardianPlace;
    guardian->scale = {-actorScale, actorScale};
    guardian->z = guardianZ;

    Rect body = guardian->boundingBox();
    Node& touched = screen.widget("Image_Guardian");
    touched.size = {std::max(body.width, leastTouched.width), std::max(body.height, leastTouched.height)};
    screen.widget("Panel_Arrow").position.y = touched.position.y + body.height + arrowGap;
}

void Room::bringGuardian(Count floor) {
    placeGuardian(floor);
    if (!guardian) return callBack(guardianAppeared);
    guardian->visible = false;
    PlayEffect(*guardian, arrival, appears, false, act.guard([this] {
        guardian->visible = true;
        callBack(guardianAppeared);
    }));
}

void Room::enter(Count floor) {
    clear();
    placeHero();
    if (!hero) return bringGuardian(floor);
    hero->visible = false;
    PlayEffect(*hero, arrival, appears, true, act.guard([this, floor] {
        hero->visible = true;
        bringGuardian(floor);
    }));
}

void Room::stand(Count floor) {
    clear();
    placeHero();
    placeGuardian(floor);
}

void Room::enterTop() {
    clear();
    placeHero();
    celebrate(longRun);
}

void Room::showOutcome(bool won) {
    beginAct();
    if (hero) won ? hero->playAnimation(Ani_stand) : lieDown(*hero);
    if (guardian) won ? lieDown(*guardian) : guardian->playAnimation(Ani_cheers);
}

// The fight of the automatic climb.

void Room::keepAttacking(Actor& actor, Handle<Actor> enemy, int firstStep) {
    auto strike = [&actor, enemy, step = std::make_shared<int>(firstStep)] {
        int now = std::exchange(*step, *step % fightSteps + 1);
        if (!enemy) return;
        if (now == fightSteps)
            actor.playManualSkill(*enemy);
        else if (now == fightSteps - 1)
            actor.playSkill(*enemy);
        else
            actor.playAttack(*enemy);
    };
    actor.run(forever(sequence(call(strike), wait(blowSeconds))));
}

void Room::startFight() {
    beginAct();
    auto charge = [](Handle<Actor> actor, Handle<Actor> enemy, Vec to) {
        if (!actor) return;
        actor->visible = true;
        actor->playAnimation(Ani_run);
        actor->run(sequence(moveTo(.5, to), call([actor, enemy] { keepAttacking(*actor, enemy, 1); })));
    };
    charge(hero, guardian, heroPlace + Vec{closingStep, 0});
    charge(guardian, hero, guardianPlace - Vec{closingStep, 0});
}

void Room::resumeFight(Count floor) {
    stand(floor);
    if (!hero || !guardian) return;
    hero->position = heroFights;
    guardian->position = guardianFights;
    keepAttacking(*hero, guardian, int(clientDice().roll(1, fightSteps - 1)));
    keepAttacking(*guardian, hero, int(clientDice().roll(2, fightSteps)));
}

// Going up.

void Room::dismissGuardian(std::function<void()> fallen) {
    Actor* old = std::exchange(guardian, {}).get();
    if (!old) return fallen();
    old->playAnimation(Ani_die, [old, fallen = act.guard(std::move(fallen))]() mutable {
        old->stopActions();
        old->run(sequence(fadeOut(fadeSeconds), removeSelf()));
        fallen();
    });
}

void Room::ascend(Count floor) {
    beginAct();
    if (hero) hero->playAnimation(Ani_stand);
    if (floor > topFloor) {
        dismissGuardian([] {});
        return celebrate(longRun);
    }
    dismissGuardian([this] { callBack(floorLeft); });
    rise(floor, false);
}

void Room::endClimb(Count floor) {
    beginAct();
    if (hero) {
        hero->visible = true;
        hero->playAnimation(Ani_cheers);
    }
    dismissGuardian([this, floor] {
        if (floor > topFloor) return celebrate(shortRun);
        callBack(floorLeft);
        rise(floor, true);
    });
}

void Room::rise(Count floor, bool fadingIn) {
    auto landed = [this, floor, fadingIn] {
        hero->position = heroPlace;
        hero->playAnimation(Ani_stand);
        hero->visible = true;
        hero->opacity = fadingIn ? ghostly : 255;
        hero->run(fadeIn(fadeSeconds));
        after(fadingIn ? fadeSeconds : 0, [this, floor] { bringGuardian(floor); });
    };
    auto gone = [this, landed] {
        callBack(floorReached);
        after(.6, landed);
    };
    // The room finishes this movement even if the next fight begins meanwhile.
    after(1.5, [this] { moveBackdrop(roomClimbs); });
    after(1, [this, floor, gone] {
        if (!hero) return callBack(floorReached), bringGuardian(floor);
        hero->visible = false;
        PlayEffect(*hero, arrival, leaves, true, act.guard(gone));
    });
}

void Room::celebrate(float way) {
    removeTopEffect();
    topEffect = stage.add(
        std::make_unique<Figure>("Image/imgres/effectfile/pata_100_texiao.ExportJson"), topEffectZ, -1);
    topEffect->position = topEffectPlace;
    topEffect->scale = {.5f, .5f};
    playThenLoop(*topEffect, "Animation1", "Animation2");
    if (hero) {
        hero->playAnimation(Ani_run);
        hero->run(moveBy(1, {way, 0}));
    }
    after(1, [this] {
        if (hero) hero->playAnimation(Ani_cheers);
        callBack(topReached);
    });
}

void Room::removeTopEffect() {
    if (topEffect) topEffect->remove();
}

void Room::rush(Way way, Count floors, std::function<void()> arrived) {
    clear();
    if (floors < 1) return arrived();
    callBack(floorLeft);
    backdrop.pace = rushPace;
    auto flyBy = [this, way] { moveBackdrop(way == Way::Up ? roomRushes : roomFalls); };
    stage.run(
        sequence(repeat(int(floors), sequence(call(flyBy), wait(rushSeconds))), call(std::move(arrived))));
}

} // namespace tower
