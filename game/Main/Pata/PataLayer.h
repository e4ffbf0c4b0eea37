// The tower's screen: the lord faces the guardian of his floor. He fights him, or lets the floors that he has
// passed before be climbed by the clock, or begins anew. PataLayer.cpp has the floor and its battle,
// sweep.cpp the reset and the automatic climb.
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
    void follow();
    void UpdatePataData();
    Count shownFloor() const { return std::min(CurLayer, topFloor); }
    Count GetCurStars() const;

    void showFloor();
    void showResets();
    void showCost();
    void showSweep(bool exclusive);
    /// `locked`: an act is under way in the room.
    void showControls(bool locked);
    void announceFloor();
    void hideFloorNumber();
    void guardianAppeared();

    void beginBattle();
    void cameHome(const fight::Homecoming& home);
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

    TowerRecord record;         ///< as it was read last
    Count CurLayer = 1;         ///< runs ahead of the record during a climb
    std::optional<Climb> climb; ///< while one runs
    engine::Timer clock;
    bool awaiting = false; ///< a battle or a command, whose end reads the record
    Room room{*this};
};

} // namespace tower
