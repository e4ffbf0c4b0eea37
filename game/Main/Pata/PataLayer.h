// The tower's screen: the lord and his opponent on the current floor (`guardian` in the code). The lord can
// fight this opponent, automatically climb the floors that he has passed before, or reset the tower.
// PataLayer.cpp has the floor and its battle, sweep.cpp the reset and the automatic climb.
#pragma once

#include <optional>

#include "game/Common/screen.h"
#include "game/Fight/doors.h"
#include "game/Main/Pata/PataLogic.h"
#include "game/Main/Pata/room.h"
#include "game/Network/packet/dungeon.h"

namespace tower {

class PataLayer : public Screen {
public:
    PataLayer();

private:
    void build();
    void updateFromCache();
    void UpdatePataData();
    Count shownFloor() const { return std::min(CurLayer, topFloor); }
    Count GetCurStars() const;

    void showFloor();
    void showResets();
    void showCost();
    void showSweep(bool exclusive);
    /// Shows and enables the controls that can be used now. `locked`: whether the room is playing an
    /// animation.
    void showControls(bool locked);
    void announceFloor();
    void hideFloorNumber();
    void guardianAppeared();

    void beginBattle();
    void battleEnded(const fight::BattleReport& report);
    void PlayNextLayerAni();
    void PataFailed(Count stars);

    void command(ClimbingTowerCmd what, std::function<void()> done);
    void offerReset();
    void reset();
    void sweep();
    void runClock();
    void tick();
    void GetDeltaTIme(Count seconds);
    void stopClock();
    void endClimb();
    void offerFinish();
    void finishNow();
    void rushTo(Room::Way way, Count floors, std::function<void()> arrived);

    TowerRecord record;         ///< the tower's record when it was last read
    Count CurLayer = 1;         ///< the lord's floor; ahead of `record` during a climb
    std::optional<Climb> climb; ///< the automatic climb, if one is running
    engine::Timer clock;
    bool busy = false; ///< whether a battle or a command is running; `record` is read when it ends
    Room room{*this};
};

} // namespace tower
