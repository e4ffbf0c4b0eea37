// While a battle or a command such as a reset is running, the screen ignores changes of the tower's record.
// It reads the new record afterwards and animates the change. At any other time, a new floor or climb
// rebuilds the screen, unless the screen already shows it.
#include "game/Main/Pata/PataLayer.h"

#include <fmt/format.h>

#include "game/Common/amounts.h"
#include "game/Main/Pata/dialogs.h"
#include "game/Rules/things.h"

using namespace engine;
using campaign::fullStars;

namespace tower {

namespace {

constexpr TipId guardianNotReady{1310}, floorPassed{1311}, sweeping{1302};
constexpr float ruleWidth = 240;
constexpr int announceTag = 1;

/// The tower's record, with its floors limited to valid ones.
TowerRecord cachedRecord() {
    TowerRecord record = server_fubenDB->tower.value_or(TowerRecord{});
    record.MaxLayer = std::clamp<Count>(record.MaxLayer, 1, topFloor + 1);
    record.CurrentLayer = std::max<Count>(record.CurrentLayer, 1);
    return record;
}

} // namespace

PataLayer::PataLayer() : Screen("PataLayer") {
    onTap("Button_Return", [this] { remove(); });
    onTap("Button_Box", [this] { createPataBoxLayer(life); });
    onTap("Image_FenXiClick", [this] { createPataLevelInfoLayer(life, shownFloor()); });
    onTap("Button_Reset", [this] { offerReset(); });
    onTap("Button_SaoDang", [this] { climb ? offerFinish() : sweep(); });
    onTap("Image_Guardian", [this] { beginBattle(); }, false);
    setPicture("Image_ConsumeIcon", smallIcon(GetConsumeData().coin()));

    room.floorLeft = [this] { hideFloorNumber(); };
    room.floorReached = [this] { announceFloor(); };
    room.guardianAppeared = [this] { guardianAppeared(); };
    room.topReached = [this] { widget("Button_Reset").touchable = true; };
    life.keep(server_fubenDB.changed.listen([this](Change) { updateFromCache(); }));
    life.keep(Stage::current().foreground.listen([this](double away) { GetDeltaTIme(Count(away)); }));
    build();
}

void PataLayer::build() {
    stopClock();
    UpdatePataData();
    climb = Climb::of(record);
    if (climb) runClock();

    stop(announceTag);
    Node& number = widget("Label_Floor");
    number.stopActions();
    number.opacity = 255;
    number.scale = {1, 1};
    showFloor();
    showSweep(true);
    showControls(true);

    if (climb) {
        room.resumeFight(shownFloor());
    } else if (GetCurStars() < fullStars && record.CurrentLayer > record.MaxLayer) {
        room.stand(shownFloor());
        PataFailed(GetCurStars());
    } else if (CurLayer > topFloor || (CurLayer == topFloor && GetCurStars() >= fullStars)) {
        setEnabled("Button_SaoDang", false);
        room.enterTop();
    } else {
        room.enter(CurLayer);
    }
}

void PataLayer::updateFromCache() {
    if (busy) return;
    auto standing = [](const TowerRecord& of) {
        return std::tuple{of.MaxLayer, of.CurrentLayer, of.SaoDangBeginTime, of.SaoDangEndTime};
    };
    TowerRecord fresh = cachedRecord();
    // The server may end an automatic climb before the client's clock does.
    if (climb && !Climb::of(fresh) && floorOf(fresh) == record.MaxLayer) endClimb();
    // The client's clock may have reached the floor in the new record before the server ended the climb. The
    // screen then shows that floor already and is not rebuilt.
    bool foreseen = !climb && record.SaoDangBeginTime != 0 && !Climb::of(fresh) && floorOf(fresh) == CurLayer;
    if (standing(fresh) != standing(record) && !foreseen) return build();
    record = std::move(fresh);
    showResets();
}

void PataLayer::UpdatePataData() {
    record = cachedRecord();
    CurLayer = floorOf(record);
    showResets();
}

Count PataLayer::GetCurStars() const {
    return server_fubenDB
        ->GetPointStars(DungeonsType::ClimbingTower, GetSceneID(shownFloor()), GetPointIdx(shownFloor()))
        .value_or(-1);
}

// Drawing.

void PataLayer::showFloor() {
    campaign::Point point = pointOf(shownFloor());
    setNumber("Label_Floor", shownFloor());
    setNumber("Label_Current", shownFloor());
    setMarkup("Label_Rule", GetRuleTextByPointID(point), ruleWidth);
    showRewards(widget("Panel_Coins"), {GetRewardTabByPointID(point).coins, {}}, RowAlignment::Middle);
    showCost();
}

void PataLayer::showResets() {
    setText("Label_ResetNum", fmt::format("{}/{}", record.FreeReset, GetPataResetNum()));
}

void PataLayer::showCost() { setNumber("Label_Consume", GetConsumeMoneyMax(CurLayer, record.MaxLayer)); }

void PataLayer::showSweep(bool exclusive) {
    bool offered = JudgeSaoDangBtnShow(shownFloor(), record.MaxLayer, record.FreeReset, exclusive);
    setShown("Button_SaoDang", offered || climb);
    setEnabled("Button_SaoDang", true);
}

void PataLayer::showControls(bool locked) {
    bool ready = !climb && !locked;
    widget("Image_Guardian").touchable = ready;
    widget("Button_Reset").touchable = ready || climb;
    widget("Button_SaoDang").touchable = ready || climb;
    setText("Button_SaoDang", climb ? "立即结束" : "扫荡");
    setShown("Panel_Arrow", ready);
    setShown("Image_Consume", climb.has_value());
    setShown("Image_HourBg", climb.has_value());
}

void PataLayer::hideFloorNumber() { widget("Label_Floor").run(sequence(fadeOut(.25), scaleTo(.1, 0))); }

void PataLayer::announceFloor() {
    showCost();
    auto announce = [this] {
        showFloor();
        Node& number = widget("Label_Floor");
        number.stopActions();
        number.run(sequence(fadeIn(.1), scaleTo(.1, 1.2f), scaleTo(.1, 1)));
    };
    run(sequence(wait(1), call(announce)), announceTag);
}

void PataLayer::guardianAppeared() {
    if (climb) {
        room.startFight();
        ShowCommonTips(sweeping, {shownFloor()});
    }
    showControls(false);
}

// The battle.

void PataLayer::beginBattle() {
    room.removeTopEffect();
    auto setOut = [this](const BattleBegin& begin) {
        busy = fight::EnterBaseScene(
            life, begin, [this](const fight::BattleReport& report) { battleEnded(report); });
    };
    auto refused = [this](int code) {
        if (code != connectionLost) ShowCommonTips(GetCurStars() < 0 ? guardianNotReady : floorPassed);
    };
    Packet_BattleBegin.ask(life, {GetSceneID(shownFloor()), GetPointIdx(shownFloor())}, setOut, refused);
}

void PataLayer::battleEnded(const fight::BattleReport& report) {
    busy = false;
    if (report.result == fight::FightResult::None) return updateFromCache();
    Count fought = CurLayer;
    UpdatePataData();
    // A floor that already had three stars lets the lord pass even after a defeat.
    if (report.stars >= fullStars || CurLayer > fought)
        PlayNextLayerAni();
    else
        PataFailed(report.stars);
}

void PataLayer::PlayNextLayerAni() {
    showControls(true);
    if (CurLayer > topFloor) setEnabled("Button_SaoDang", false);
    room.ascend(CurLayer);
}

void PataLayer::PataFailed(Count stars) {
    if (GetCurStars() >= fullStars) return PlayNextLayerAni();
    showControls(false);
    setShown("Panel_Arrow", false);
    room.showOutcome(stars > 0);
}

} // namespace tower
