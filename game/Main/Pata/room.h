// The room of the tower with the lord and the floor's guardian in it, and all that they act out there. It
// decides nothing. Each act breaks off the one before, so the screen may ask for any at any time.
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/Common/view.h"
#include "game/Fight/UiFightManage.h"

namespace tower {

class Room {
public:
    /// Of the screen's layout it takes the backdrop, the stage and what marks the guardian.
    explicit Room(View screen);

    // What happens in the course of the acts.
    std::function<void()> floorLeft;        ///< its guardian has fallen, or it has rushed by
    std::function<void()> floorReached;     ///< the lord is on his way into the next one
    std::function<void()> guardianAppeared; ///< both stand ready
    std::function<void()> topReached;       ///< the lord cheers up there

    /// The lord appears, and then the guardian.
    void enter(Count floor);
    /// Both are there at once.
    void stand(Count floor);
    /// The lord alone runs out into the open.
    void enterTop();
    /// A battle has not opened the way: the one who lost it lies on the ground.
    void showOutcome(bool won);

    /// They run at each other and fight until another act begins.
    void closeIn();
    /// They are in the middle of that.
    void resumeFight(Count floor);

    /// The guardian falls and the lord goes up to a floor, or beyond the last.
    void ascend(Count floor);
    /// The same at the end of a climb: first he cheers.
    void endClimb(Count floor);
    enum class Way { Down, Up };
    /// So many floors fly by in the empty room.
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
    static void exchangeBlows(Actor& actor, engine::Handle<Actor> enemy, int firstStep);

    View screen;
    engine::Node& stage;
    engine::Figure& backdrop;
    engine::Handle<Actor> hero, guardian;
    engine::Handle<engine::Figure> topEffect;
    Life act; ///< of the callbacks that effects and movements hold
};

} // namespace tower
