// Animates the tower's room, with the lord and the floor's opponent (`guardian` in the code). The screen
// decides which animation is played. Each one interrupts the one before, so the screen can start any of them
// at any time.
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/Common/view.h"
#include "game/Fight/UiFightManage.h"

namespace tower {

class Room {
public:
    /// Uses the screen's backdrop and stage, and the opponent's touch area and arrow.
    explicit Room(View screen);

    // Callbacks during the animations.
    std::function<void()> floorLeft;        ///< the lord is leaving his floor
    std::function<void()> floorReached;     ///< the lord is about to appear on the next floor
    std::function<void()> guardianAppeared; ///< the lord and his opponent are in position
    std::function<void()> topReached;       ///< the lord cheers at the top

    /// The lord appears, and then the floor's opponent.
    void enter(Count floor);
    /// Shows the lord and his opponent at once, without an entrance.
    void stand(Count floor);
    /// The lord runs out onto the top of the tower, alone.
    void enterTop();
    /// Shows the result of a battle that did not open the way up: the loser lies on the ground.
    void showOutcome(bool won);

    /// The lord and his opponent run at each other and fight until the next animation starts.
    void startFight();
    /// Like startFight(), but the fight is already under way.
    void resumeFight(Count floor);

    /// The floor's opponent is defeated, and the lord goes up to `floor`, or to the top of the tower if there
    /// is no such floor.
    void ascend(Count floor);
    /// Like ascend(), but at the end of an automatic climb: the lord cheers first.
    void endClimb(Count floor);
    enum class Way { Down, Up };
    /// Shows the empty room with this many floors flying past.
    void rush(Way way, Count floors, std::function<void()> arrived);

    void removeTopEffect();

private:
    using Actor = fight::UIAminationObj;

    void beginAct();
    void moveBackdrop(std::string_view movement);
    void clear();
    void after(double seconds, std::function<void()> step);
    void placeHero();
    void placeGuardian(Count floor);
    void bringGuardian(Count floor);
    void dismissGuardian(std::function<void()> fallen);
    void rise(Count floor, bool fadingIn);
    void celebrate(float way);
    static void keepAttacking(Actor& actor, engine::Handle<Actor> enemy, int firstStep);

    View screen;
    engine::Node& stage;
    engine::Figure& backdrop;
    engine::Handle<Actor> hero, guardian;
    engine::Handle<engine::Figure> topEffect;
    Life act; ///< restarted by each animation, which drops the callbacks of the one before
};

} // namespace tower
