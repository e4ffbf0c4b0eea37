// The tower's commands besides the battle: the reset, the automatic climb, and finishing the climb at once.
// The screen changes only after the server has agreed. The server sets the start and end of a climb; in
// between, the screen uses a clock of its own.
#include "game/Base/times.h"
#include "game/Main/ChargeVIP/counts.h"
#include "game/Main/Pata/PataLayer.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace tower {

namespace {

constexpr TipId tooLittleGold{1002}, climbDone{1301}, nothingToReset{1303}, lastFloor{1305},
    finishQuestion{1306}, resetQuestion{1307}, nothingToClimb{1308}, stillClimbing{1309};
constexpr Count mostFloorsRushed = 4;

} // namespace

void PataLayer::command(ClimbingTowerCmd what, std::function<void()> done) {
    busy = true;
    auto agreed = [this, done = std::move(done)] {
        busy = false;
        done();
    };
    Packet_ClimbingTowerSet.ask(life, {what}, agreed, [this](int code) {
        busy = false;
        if (code != connectionLost) createTimeLayer("服务器数据错误");
        updateFromCache();
    });
}

/// Shows floors flying past, then the lord's new floor. Read the tower's new record before calling this.
void PataLayer::rushTo(Room::Way way, Count floors, std::function<void()> arrived) {
    showControls(true);
    room.rush(way, std::min(floors, mostFloorsRushed), [this, arrived = std::move(arrived)] {
        announceFloor();
        if (record.MaxLayer > 1) showSweep(false);
        if (CurLayer > topFloor) setEnabled("Button_SaoDang", false);
        showControls(true);
        CurLayer > topFloor ? room.enterTop() : room.enter(CurLayer);
        callBack(arrived);
    });
}

// The reset.

void PataLayer::offerReset() {
    if (climb) return ShowCommonTips(stillClimbing);
    if (CurLayer == 1 && record.CurrentLayer <= record.MaxLayer) return ShowCommonTips(nothingToReset);
    Count forSale = server_mainDB->VipPata;
    if (record.FreeReset > 0) return confirm(life, resetQuestion, {forSale}, [this] { reset(); });
    vip::offerCount(life,
                    {.function = eVipFunction_14,
                     .purchasesLeft = forSale,
                     .scene = GetSceneID(shownFloor()),
                     .point = GetPointIdx(shownFloor())},
                    [this] { updateFromCache(); });
}

void PataLayer::reset() {
    command(ClimbingTower_CMD_Reset, [this, from = shownFloor()] {
        UpdatePataData();
        rushTo(Room::Way::Down, from - 1, {});
    });
}

// The automatic climb.

void PataLayer::sweep() {
    if (shownFloor() >= record.MaxLayer) return ShowCommonTips(nothingToClimb);
    command(ClimbingTower_CMD_StarMopUp, [this] {
        // The record with the climb's times may arrive only after this reply. Then updateFromCache() starts
        // the climb.
        auto begun = Climb::of(server_fubenDB->tower.value_or(TowerRecord{}));
        if (!begun || begun->BeginTime == record.SaoDangBeginTime) return;
        UpdatePataData();
        climb = Climb::of(record);
        runClock();
        showCost();
        guardianAppeared();
    });
}

void PataLayer::runClock() {
    CurLayer = std::min(climb->floor(), record.MaxLayer);
    setText("Label_Time", minutesAndSeconds(climb->secondsLeft()));
    clock = Stage::current().scheduler.every(1, [this] { tick(); });
}

void PataLayer::stopClock() {
    climb.reset();
    clock.cancel();
}

void PataLayer::tick() {
    ++climb->CurTime;
    if (climb->over()) return endClimb();
    setText("Label_Time", minutesAndSeconds(climb->secondsLeft()));
    CurLayer = std::min(climb->floor(), record.MaxLayer);
    if (climb->JudgePlayNextLevel()) PlayNextLayerAni();
}

void PataLayer::GetDeltaTIme(Count seconds) {
    if (!climb) return;
    bool shown = climb->catchUp(seconds);
    if (climb->over()) return endClimb();
    CurLayer = std::min(climb->floor(), record.MaxLayer);
    if (shown) PlayNextLayerAni();
}

void PataLayer::endClimb() {
    stopClock();
    CurLayer = record.MaxLayer;
    if (CurLayer > topFloor) setEnabled("Button_SaoDang", false);
    showControls(true);
    widget("Button_Reset").touchable = true;
    if (CurLayer > topFloor) announceFloor();
    room.endClimb(CurLayer);
    ShowCommonTips(climbDone);
}

void PataLayer::offerFinish() {
    Count floor = shownFloor(), top = record.MaxLayer;
    if (!MopEndJudge(floor, top, GetConsumeData().ItemNum))
        return confirm(life, tooLittleGold, {}, vip::topUp(vip::From::Tip));
    if (floor >= top - 1) return ShowCommonTips(lastFloor);
    confirm(life, finishQuestion, {GetConsumeMoneyMax(floor, top)}, [this] { finishNow(); });
}

void PataLayer::finishNow() {
    if (!climb) return; // the climb ended while the question was open
    command(ClimbingTower_CMD_ConsumptionEndMop, [this, from = CurLayer] {
        stopClock();
        UpdatePataData();
        CurLayer = record.MaxLayer;
        rushTo(Room::Way::Up, CurLayer - from, [] { ShowCommonTips(climbDone); });
    });
}

} // namespace tower
