// The missions of the kingdom: some for all its lords together, others for the lord alone. They have two
// tabs: one for the missions of the three kingdoms and their chest, and a special one for the level-up
// missions and the trials. A countdown runs only while its tab is shown.
#include "engine/layout.h"
#include "game/Base/times.h"
#include "game/Main/MissionNormal/MissionNormalData.h"
#include "game/Main/MissionNormal/pages.h"
#include "game/Network/packet/mission.h"
#include "game/Rules/say.h"

using namespace engine;

namespace missions {

namespace {

constexpr int goldChest = 1;
constexpr std::int64_t wholeSet = 0; ///< sent instead of a mission's `Index` to claim the chest

std::string ShowCountDown(Count seconds) { return minutesAndSeconds(seconds, " : "); }
bool released(const std::optional<WorldRelease>& release) { return release && release->State == 1; }

class CountryWarPage : public Page {
public:
    explicit CountryWarPage(Host given)
        : Page(given, Mission_CountryWar,
               View(given.panel).widget<ListView>("ListView_MissionList_CountryWar")) {
        onTap("Image_Chest", [this] { openChest(); });
        follow(server_NormalMissionCWarDB);
        follow(rows, kind);
        life.keep(missionChanged.listen([this](MissionKind changed, const MissionTaskRecord&) {
            if (changed == Mission_CountryWar) progressed();
        }));
        life.keep(
            server_NormalMissionCWarDBByArray.changed.listen([this](Change) { MissionUpdateByArray(); }));
        life.keep(worldMissionsReleased.listen([this](E_WORLD_MISSION_TASK_TYPE type) {
            if (type == E_WORLD_TASK_THREE_KINGDOMS) load(covered());
        }));
    }

    void UpdateMissionTime() override {
        if (!left) return;
        // Keeps the countdown at 0 for one more second.
        if (--*left < -1) left.reset();
        showTime();
    }

private:
    void draw() override {
        const CWarMissions& set = *server_NormalMissionCWarDB;
        const auto& release = server_MissionCountryWarStateDB->SanGuoTask;
        bool out = released(release);
        out ? rows.UpdateListItem(set.CWarMission, set.PersonalMission) : rows.UpdateListItem({});
        InitCWarProgress();

        chest = set.RewardState;
        reward = set.RewardID;
        showChest(widget("place_chest"), chest, goldChest);
        setEnabled("Image_Chest", out);

        left =
            out && release->Time != 0 && set.SurPlusTime > 0 ? std::optional(set.SurPlusTime) : std::nullopt;
        showTime();
    }

    void MissionUpdateByArray() {
        const CWarChanges& changes = *server_NormalMissionCWarDBByArray;
        if (changes.SurPlusTime <= 0) left.reset();
        showTime();
        for (const MissionTaskRecord& mission : changes.CWarArray) rows.MissionUpdateBySingle(mission);
        progressed();
    }

    /// No push reports the chest's state, so the list is requested again when the last mission is finished.
    void progressed() {
        int before = finished;
        UpdateCWarProgress();
        if (finished > before && finished == std::ssize(rows.missions()) && chest == NotFinished) load(true);
    }

    void UpdateCWarProgress() {
        finished = countFinished(rows.missions());
        auto total = float(rows.missions().size());
        widget<LoadingBar>("ProgressBar_CWarMission").percent = percentFull(finished, total);
    }

    /// Also draws the dividers, which split the bar into one part per mission.
    void InitCWarProgress() {
        UpdateCWarProgress();
        Node& place = widget("place_dividers");
        place.removeChildren();
        float width = widget("ProgressBar_CWarMission").size.width, parts = float(rows.missions().size());
        for (float part = 1; part <= parts; ++part)
            place.add<Sprite>("Image/imgres/mission/cutline_cwar.png").position.x =
                width * (part / parts - .5f);
    }

    void showTime() {
        setShown("Label_TimeTitle", left.has_value());
        setShown("Label_Time", left.has_value());
        setShown("Label_TimeTitle_2", !left);
        if (left)
            setText("Label_Time", ShowCountDown(*left));
        else
            setText("Label_TimeTitle_2", GetCWarMissionReleaseTime(*server_MissionCountryWarStateDB));
    }

    void openChest() {
        if (chest == NotFinished) createTimeLayer("任务未完成,无法领取奖励");
        if (chest == FinishedNotReceived) claim(kind, wholeSet, reward, [this] { chest = HaveReceived; });
    }

    void claimed() override {
        if (chest == HaveReceived) showChest(widget("place_chest"), chest, goldChest, true);
    }

    int finished = 0;
    MissionState chest = NotFinished;
    RewardId reward;
    std::optional<Count> left; ///< seconds left; nullopt if no countdown is running
};

class SpecialPage : public Page {
public:
    SpecialPage(Host given, ListView& list)
        : Page(std::move(given), Mission_Special, list, &addTitle(list, Layout::load("MissionLevelUpTitle"))),
          trialTitle(addTitle(list, Layout::load("MissionShilLianTitle"))),
          trials(rowsOf(Mission_ShiLian, list, &trialTitle.node())) {
        follow(server_NormalMissionCWarLevelUpDB);
        life.keep(server_NormalMissionCWarShiLianDB.changed.listen([this](Change change) {
            if (!change.asked && built()) ShowShiLianMission();
        }));
        follow(rows, Mission_Special);
        follow(trials, Mission_ShiLian);
        life.keep(server_NormalMissionCWarLevelUpDBByArray.changed.listen([this](Change) {
            for (const MissionTaskRecord& mission : server_NormalMissionCWarLevelUpDBByArray->CWarArray)
                if (mission.TaskID) rows.MissionUpdateBySingle(mission);
        }));
        life.keep(server_NormalMissionCWarShiLianDBByArray.changed.listen([this](Change) {
            for (const MissionTaskRecord& mission : server_NormalMissionCWarShiLianDBByArray->CWarArray)
                trials.MissionUpdateBySingle(mission);
        }));
        life.keep(worldMissionsReleased.listen([this](E_WORLD_MISSION_TASK_TYPE type) {
            if (isLevelUp(type)) load(covered());
            if (type == E_WORLD_TASK_TRIAL) BeginCWarShiLianMission();
        }));
    }

    void UpdateMissionTime() override {
        if (left && --*left < 0) left.reset();
        showTime();
    }

private:
    static Node& addTitle(ListView& list, std::unique_ptr<Node> title) {
        return list.append(title ? std::move(title) : std::make_unique<Node>());
    }

    void draw() override {
        ShowLevelUpMission();
        if (!built()) BeginCWarShiLianMission();
    }

    void ShowLevelUpMission() {
        const LevelUpMissions& set = *server_NormalMissionCWarLevelUpDB;
        if (released(server_MissionCountryWarStateDB->LevelUpTask))
            rows.UpdateListItem(set.CWarMissionLevelUp, set.PersonalMissionLevelUp);
        else
            rows.UpdateListItem({});
    }

    void BeginCWarShiLianMission() {
        askFor(life, Mission_ShiLian, covered(), [this] { ShowShiLianMission(); });
    }

    void ShowShiLianMission() {
        const ShiLianMissions& set = *server_NormalMissionCWarShiLianDB;
        const auto& release = server_MissionCountryWarStateDB->ShiLianTask;
        if (release) trials.UpdateListItem(set.CWarMissionShiLian, set.PersonalMissionShiLian);
        left = release && release->Time != 0 && set.SurPlusTime > 0
                   ? std::optional(set.SurPlusTime)
                   : std::nullopt;
        showTime();
    }

    void showTime() {
        trialTitle.setShown("Label_Info_2", left.has_value());
        trialTitle.setText("Label_Info", left ? ShowCountDown(*left) : "每周六14:30分开启，持续一小时");
    }

    View trialTitle;
    MissionRows trials;
    std::optional<Count> left; ///< seconds left of the trial; nullopt if no countdown is running
};

} // namespace

std::unique_ptr<Page> countryWarPage(Page::Host host) {
    return std::make_unique<CountryWarPage>(std::move(host));
}

std::unique_ptr<Page> specialPage(Page::Host host) {
    auto& list = View(host.panel).widget<ListView>("ListView_MissionList_Special");
    return std::make_unique<SpecialPage>(std::move(host), list);
}

} // namespace missions
