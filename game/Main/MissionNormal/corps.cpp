// The legion's missions. The lord can complete a limited number, buy more completions when none is left, and
// refresh the list.
#include <fmt/format.h>

#include "engine/stage.h"
#include "game/Main/ChargeVIP/counts.h"
#include "game/Main/MissionNormal/MissionNormalData.h"
#include "game/Main/MissionNormal/pages.h"
#include "game/Network/packet/mission.h"
#include "game/Rules/costs.h"
#include "game/Rules/say.h"
#include "game/Rules/things.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace missions {

namespace {

constexpr TipId paidRefresh{1490};

ConsumeItemData refreshCost() {
    auto costs = GetExpendData(GetCorpsMission_RefreshConfuse());
    return costs.empty() ? ConsumeItemData() : costs.front();
}

class CorpsPage : public Page {
public:
    explicit CorpsPage(Host given)
        : Page(given, Mission_Corps, View(given.panel).widget<ListView>("ListView_MissionList_Corps")) {
        onTap("Button_Add", [this] { BuyCorpsFinishTimes(); });
        onTap("Button_Refresh", [this] { offerRefresh(); });
        follow(rows, kind);
        life.keep(missionListChanged.listen([this](MissionKind changed) {
            if (changed == Mission_Corps) load(true);
        }));
        follow(server_NormalMissionCorpsDB);
    }

private:
    void draw() override {
        showCounts();
        LoadCorpsMissionList();
    }

    void LoadCorpsMissionList() {
        MissionTasks missions = server_NormalMissionCorpsDB->CorpsMission;
        SortMissionByState_2(missions);
        rows.UpdateListItem(std::move(missions));
    }

    void showCounts() {
        const CorpsMissions& corps = *server_NormalMissionCorpsDB;
        setText("Label_AddInfo", fmt::format("可完成{}/{}次，每日增加三次", corps.SurPlusFinishTimes,
                                             GetCorpsMission_TopFinishTimes()));
        setText("Label_RefreshNum", fmt::format("刷新次数 {}", corps.FreeRefreshTimes));
        setEnabled("Button_Add", corps.SurPlusFinishTimes < 1);
    }

    /// No push reports how many completions are left, so the list is requested again.
    void claimed() override { load(); }

    void claimFailed() override {
        if (server_NormalMissionCorpsDB->SurPlusFinishTimes > 0) return Page::claimFailed();
        createTimeLayer("可完成次数不足");
    }

    void offerRefresh() {
        if (server_NormalMissionCorpsDB->FreeRefreshTimes > 0) return refresh();
        ConsumeItemData cost = refreshCost();
        confirm(life, paidRefresh, {cost.ItemNeedNum, infoOf(cost).name}, [this] { refresh(); });
    }

    void refresh() {
        Packet_GetReceiveMissionCorpsRefresh.ask(life, {}, [this](bool done) {
            if (done) {
                draw();
                // A double tap must not replace the new missions unseen.
                return Stage::current().touches.requirePause(widget("Button_Refresh"));
            }
            if (ConsumeItemData cost = refreshCost(); !cost.Enough())
                createTimeLayer(fmt::format("{}不足", infoOf(cost).name));
        });
    }

    void BuyCorpsFinishTimes() {
        vip::offerCount(life,
                        {.function = eVipFunction_20,
                         .purchasesLeft = server_mainDB->VipJTRW,
                         .scene = SceneId(),
                         .point = PointIndex()},
                        [this] { showCounts(); });
    }
};

} // namespace

std::unique_ptr<Page> corpsPage(Page::Host host) { return std::make_unique<CorpsPage>(std::move(host)); }

} // namespace missions
