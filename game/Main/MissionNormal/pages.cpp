// What all tabs of the mission screen have in common: access checks, requests, claims and "go to" buttons.
#include "game/Main/MissionNormal/pages.h"

#include <fmt/format.h>

#include "engine/figure.h"
#include "game/Main/Item/GetGoodsLayer.h"
#include "game/Main/MissionNormal/MissionNormalData.h"
#include "game/Network/packet/mission.h"
#include "game/Rules/gate.h"
#include "game/Rules/rewards.h"
#include "game/Rules/say.h"

using namespace engine;

namespace missions {

static bool CheckCorpsAccess() { return checkUnlocked(eVipFunction_25, "军团任务"); }
static bool CheckCountryWarAccess() { return checkUnlocked(eVipFunction_26, "国战任务"); }

bool checkTabUnlocked(MissionKind tab) {
    if (tab == Mission_Daily || tab == Mission_MainLine) return true;
    return tab == Mission_Corps ? CheckCorpsAccess() : CheckCountryWarAccess();
}

void askFor(Life& life, MissionKind kind, bool quietly, std::function<void()> arrived,
            std::function<void()> refused) {
    auto failed = [refused](int) { callBack(refused); };
    auto ask = [&](auto& message, auto which) {
        quietly ? message.askQuietly(life, {which}, arrived, failed)
                : message.ask(life, {which}, arrived, failed);
    };
    if (kind == Mission_CountryWar)
        ask(Packet_GetReceiveMissionCWarData, E_WORLD_TASK_THREE_KINGDOMS);
    else if (kind == Mission_Special)
        ask(Packet_GetReceiveMissionCWarData, levelUpOf(server_mainDB->nCountry));
    else if (kind == Mission_ShiLian)
        ask(Packet_GetReceiveMissionCWarData, E_WORLD_TASK_TRIAL);
    else
        ask(Packet_GetNormalMissionData, kind);
}

Page::Page(Host given, MissionKind kind, ListView& list, const Node* title)
    : View(given.panel),
      host(std::move(given)),
      life(host.life),
      kind(kind),
      rows(rowsOf(kind, list, title)) {}

void Page::build() {
    draw();
    wasBuilt = true;
    host.built();
}

void Page::load(bool quietly) {
    askFor(life, kind, quietly, [this] { build(); }, host.refused);
}

MissionRows Page::rowsOf(MissionKind of, ListView& list, const Node* title) {
    auto claimRow = [this, of](const MissionTaskRecord& mission) {
        bool byId = of == Mission_Daily || of == Mission_MainLine;
        claim(of, byId ? mission.TaskID.value : mission.Index, mission.RewardID, {});
    };
    auto GotoMissionCallBack = [this, of](const MissionTaskRecord& mission) {
        if (GoTo way = destinationOf(of, mission); way.id > 0) ReplaceUI(way, &host.screen);
    };
    return MissionRows(list, of, claimRow, GotoMissionCallBack, title);
}

void Page::claim(MissionKind of, std::int64_t key, RewardId reward, std::function<void()> granted) {
    Packet_GetReceiveMissionNormalData.ask(life, {of, key}, [this, reward, granted](int result) {
        if (result == 0) return claimFailed();
        callBack(granted);
        Gains gains = GetRewardTable(reward);
        if (!gains.coins.empty() || !gains.items.empty()) createGetGoods(life, gains, [this] { claimed(); });
    });
}

void Page::claimFailed() { createTimeLayer("领取失败"); }

void Page::follow(MissionRows& followers, MissionKind of) {
    life.keep(missionChanged.listen([&followers, of](MissionKind changed, const MissionTaskRecord& mission) {
        if (changed == of && mission.TaskState != MissionLock) followers.MissionUpdateBySingle(mission);
    }));
}

void showChest(Node& place, MissionState state, int first, bool opens) {
    constexpr int chestTag = 1, openFrame = 28;
    auto* chest = place.child<Figure>(chestTag);
    if (!chest) chest = &place.replaceChild(std::make_unique<Figure>("pata_baoxiang01"), chestTag);
    int step = state == FinishedNotReceived ? 1 : state == HaveReceived ? 2 : 0;
    std::string movement = fmt::format("Animation{}", first + step);
    if (chest->movement() == movement) return;
    chest->play(movement);
    if (state == HaveReceived && !opens) chest->playFrom(openFrame);
}

} // namespace missions
