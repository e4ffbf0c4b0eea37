// The lord's own missions: the daily ones under their score bar, and the main ones. Pushed changes are not
// stored in the caches, so the pages keep their own state.

#include <fmt/format.h>

#include "game/Main/MissionNormal/MissionNormalRewardLayer.h"
#include "game/Main/MissionNormal/pages.h"
#include "game/Network/packet/mission.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace missions {

namespace {

/// For each chest (wood, silver, gold, jade), the figure's movement that shows it shut; see showChest().
constexpr int chestMovements[scoreBoxes] = {5, 9, 1, 13};
constexpr double rebuildPause = .5;
constexpr int rebuildTag = 1;

MissionTasks sorted(const std::vector<MissionRecord>& listed) {
    MissionTasks missions(listed.size());
    for (std::size_t i = 0; i < listed.size(); ++i) static_cast<MissionRecord&>(missions[i]) = listed[i];
    SortMissionByState_2(missions);
    return missions;
}

class DailyPage : public Page {
public:
    explicit DailyPage(Host given)
        : Page(given, Mission_Daily, View(given.panel).widget<ListView>("ListView_MissionList")) {
        for (int box = 1; box <= scoreBoxes; ++box)
            onTap(fmt::format("Image_Box_{}", box), [this, box] { openBox(box); });
        follow(server_NormalMissionDB);
        life.keep(missionChanged.listen([this](MissionKind changed, const MissionTaskRecord& mission) {
            if (changed == Mission_Daily) MissionUpdateBySingle(mission);
        }));
        life.keep(missionListChanged.listen([this](MissionKind changed) {
            if (changed == Mission_Daily) MissionUpdateByList();
        }));
        life.keep(dailyScoreChanged.listen([this](Count now, int box, MissionState state) {
            UpdateDailyBox(box, state, now);
        }));
    }

private:
    void draw() override {
        score = server_NormalMissionDB->Score;
        for (int box = 1; box <= scoreBoxes; ++box)
            boxes[std::size_t(box - 1)] = server_NormalMissionDB->box(box);
        BuildDailyScoreBar();
        rows.UpdateListItem(sorted(server_NormalMissionDB->Mission));
    }

    void MissionUpdateBySingle(const MissionTaskRecord& mission) {
        if (auto move = placeDaily(rows.missions(), mission)) rows.update(*move, mission);
    }

    void MissionUpdateByList() {
        // The wait below stands still while another screen covers the missions. So the list is only requested
        // when the lord returns, and includes what he has done on that screen.
        node().stop(rebuildTag);
        node().run(sequence(wait(rebuildPause), call([this] { load(true); })), rebuildTag);
    }

    void UpdateDailyBox(int box, MissionState state, Count now) {
        if (!built()) return;
        score = now;
        if (box > 0) boxes[std::size_t(box - 1)].BoxState = state;
        BuildDailyScoreBar();
    }

    void BuildDailyScoreBar() {
        auto& bar = widget<LoadingBar>("ProgressBar_Mission");
        places = scoreBar(server_mainDB->level, bar.size.width);
        setNumber("Label_InterNum", score);
        Count most = GetBoxMaxScore(GetScoreStage(server_mainDB->level));
        bar.percent = percentFull(score, most);

        for (std::size_t i = 0; i < scoreBoxes; ++i) {
            if (i + 1 < scoreBoxes) widget(fmt::format("Image_Mark_{}", i + 1)).position.x = places[i].marker;
            auto& threshold = widget<Label>(fmt::format("Label_Score_{}", i + 1));
            threshold.setText(std::to_string(places[i].threshold));
            View chest = subview(fmt::format("Image_Box_{}", i + 1));
            threshold.position.x = chest.node().position.x = places[i].chest;
            showChest(chest.widget("place_chest"), boxes[i].BoxState, chestMovements[i]);
            chest.setShown("Image_Ready", boxes[i].BoxState == FinishedNotReceived);
        }
    }

    void openBox(int box) {
        auto i = std::size_t(box - 1);
        CreateMissionNormalRewardLayer(life, box, boxes[i], places[i].threshold);
    }

    Count score = 0;
    std::array<ScoreBoxRecord, scoreBoxes> boxes;
    std::array<BoxPlace, scoreBoxes> places;
};

class MainLinePage : public Page {
public:
    explicit MainLinePage(Host given)
        : Page(given, Mission_MainLine, View(given.panel).widget<ListView>("ListView_MissionList_MainLine")) {
        follow(server_NormalMissionMainLineDB);
        life.keep(missionChanged.listen([this](MissionKind changed, const MissionTaskRecord& mission) {
            if (changed == Mission_MainLine) MissionUpdateBySingle(mission);
        }));
        life.keep(missionOver.listen([this](MissionId mission) { DeleteMission(mission); }));
    }

private:
    void draw() override { rows.UpdateListItem(sorted(*server_NormalMissionMainLineDB)); }

    void MissionUpdateBySingle(const MissionTaskRecord& mission) {
        auto move = placeMainLine(rows.missions(), mission);
        if (!move) return;
        bool counted = mission.TaskState == NotFinished &&
                       rows.missions()[std::size_t(move->from)].TaskID == mission.TaskID;
        counted ? rows.update(*move, mission) : rows.move(*move, mission);
    }

    void DeleteMission(MissionId mission) {
        if (auto place = placeOfGroup(rows.missions(), mission)) rows.remove(*place);
    }
};

} // namespace

std::unique_ptr<Page> dailyPage(Page::Host host) { return std::make_unique<DailyPage>(std::move(host)); }
std::unique_ptr<Page> mainLinePage(Page::Host host) {
    return std::make_unique<MainLinePage>(std::move(host));
}

} // namespace missions
