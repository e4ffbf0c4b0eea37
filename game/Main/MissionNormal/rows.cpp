// Each row is loaded from its layout whenever it is drawn. In the layout, all widgets that depend on the
// mission's state are hidden, so drawing a row only has to show some of them.
#include "game/Main/MissionNormal/rows.h"

#include <algorithm>

#include <fmt/format.h>

#include "engine/figure.h"
#include "engine/layout.h"
#include "game/Common/finger.h"
#include "game/Common/icons.h"
#include "game/Main/MissionNormal/MissionNormalData.h"

using namespace engine;

namespace missions {

namespace {

constexpr int batch = 10, fillingTag = 1, ownSlots = 2, sharedSlots = 4;
constexpr double batchPause = .05;
constexpr float ownNameRoom = 220, sharedNameRoom = 324, textRoom = 350, unlockRoom = 270;
constexpr const char* failedMark = "Image/imgres/mission/lose.png";

Icon iconOf(const Task& task) { return Icon(ThingInfo{.picture = picture(task.TaskIcon), .quality = 3}); }

/// Draws what the lord's own missions and the shared ones have in common. `icon` and `amount` are the names
/// of the reward widgets without their numbers.
void drawTask(View row, const Task& task, RewardId reward, int slots, std::string_view icon,
              std::string_view amount) {
    row.setText("Label_Text", task.Text, textRoom);
    row.setShown("Image_RewardImg", bool(task.RewIcon));
    if (task.RewIcon) row.setPicture("Image_RewardImg", picture(task.RewIcon));

    auto rewards = rewardSlots(reward);
    for (int slot = 1; slot <= std::min(slots, int(rewards.size())); ++slot) {
        std::string name = fmt::format("{}{}", icon, slot);
        row.setShown(name, true);
        row.setPicture(name, nthOrEmpty(rewards, slot).picture);
        row.setText(fmt::format("{}{}", amount, slot), fmt::format("X {}", nthOrEmpty(rewards, slot).count));
    }
}

/// Adds the golden plate that marks a claimable reward.
void offerReward(View row) { row.widget("place_claim").add<Figure>("shijierenwu").play("Animation1"); }

} // namespace

MissionRows::MissionRows(ListView& list, MissionKind kind, Tapped claim, Tapped go, const Node* title)
    : list(list), kind(kind), claim(std::move(claim)), go(std::move(go)), title(title) {}

// The list.

void MissionRows::UpdateListItem(MissionTasks sorted) {
    while (!rows.empty()) remove(0);
    records = std::move(sorted);
    list.stop(fillingTag);
    RunGetListAction();
    if (filling()) list.run(every(batchPause, [this] { RunGetListAction(); }), fillingTag);
}

void MissionRows::UpdateListItem(const MissionTasks& country, const MissionTasks& personal) {
    auto listed = [](const MissionRecord& one) { return bool(one.TaskID); };
    MissionTasks all;
    std::ranges::copy_if(country, std::back_inserter(all), listed);
    countryMissions = int(all.size());
    std::ranges::copy_if(personal, std::back_inserter(all), listed);
    UpdateListItem(std::move(all));
}

void MissionRows::RunGetListAction() {
    for (int drawn = 0; filling() && (drawn < batch || !isOwn(kind)); ++drawn) draw(int(rows.size()));
    list.arrange();
    if (!filling()) list.stop(fillingTag);
}

void MissionRows::move(Move move, const MissionTaskRecord& changed) {
    remove(move.from);
    records.insert(records.begin() + move.to, changed);
    if (move.to <= std::ssize(rows)) draw(move.to);
    list.arrange();
}

void MissionRows::remove(int place) {
    records.erase(records.begin() + place);
    if (place >= std::ssize(rows)) return;
    list.removeRow(list.placeOf(*rows[std::size_t(place)]));
    rows.erase(rows.begin() + place);
}

void MissionRows::update(Move move, const MissionTaskRecord& reported) {
    MissionTaskRecord mission = records[std::size_t(move.from)];
    bool counted = mission.TaskState == NotFinished && reported.TaskState == NotFinished;
    mission.TaskState = reported.TaskState;
    mission.Count = reported.Count;
    if (!counted) return this->move(move, mission);
    // A row that is redrawn misses the tap on it, and a whole kingdom can raise the count at any moment.
    records[std::size_t(move.from)] = mission;
    if (move.from < std::ssize(rows)) showCount(View(*rows[std::size_t(move.from)]), mission);
}

void MissionRows::MissionUpdateBySingle(const MissionTaskRecord& changed) {
    auto found = std::ranges::find(records, changed.Index, &MissionTaskRecord::Index);
    if (found == records.end()) return;
    int place = int(found - records.begin());
    update({place, place}, changed);
}

// A row.

void MissionRows::draw(int place) {
    const MissionTaskRecord& mission = records[std::size_t(place)];
    std::unique_ptr<Node> fresh =
        isOwn(kind) ? Layout::load("MissionDailyItem") : Layout::load("MissionCountryWarItem");
    if (!fresh) fresh = std::make_unique<Node>();
    View row(list.insert(std::move(fresh), (title ? list.placeOf(*title) + 1 : 0) + place));
    rows.insert(rows.begin() + place, &row.node());

    if (kind == Mission_Daily)
        InitDailyItem(row, mission);
    else if (kind == Mission_MainLine)
        InitMainLineItem(row, mission);
    else
        InitCWarMissionItem(row, mission, kind == Mission_CountryWar && place < countryMissions);
    setSubject(row.node(), isOwn(kind) ? mission.TaskID.value : mission.Index);
    if (mission.TaskState == FinishedNotReceived) row.onTap([this, mission] { claim(mission); }, false);
}

void MissionRows::InitDailyItem(View row, const MissionTaskRecord& mission) {
    drawOwnMission(row, mission);
    if (mission.TaskState == NotFinished || mission.TaskState == FinishedNotReceived) {
        row.setShown("Label_Points", true);
        row.setText("Label_Points", fmt::format("+{}积分", GetTaskIntergal(mission.TaskID)));
    } else if (mission.TaskState != HaveReceived) {
        row.setShown("Image_receiveReward", true);
        row.setPicture("Image_receiveReward", failedMark);
    }
}

void MissionRows::InitMainLineItem(View row, const MissionTaskRecord& mission) {
    drawOwnMission(row, mission);
    row.setGrey("Image_receiveReward", false);
    if (mission.TaskState != MissionLock) return;
    row.setShown("Image_DarkBg", true);
    row.setShown("Label_Unlock", true);
    row.setMarkup("Label_Unlock", GetMainLineUnlockText(mission.TaskID), unlockRoom);
}

/// Draws what daily and main missions have in common.
void MissionRows::drawOwnMission(View row, const MissionTaskRecord& mission) {
    Task task = taskOf(kind, mission.TaskID);
    row.setText("Label_Name", task.Name, ownNameRoom);
    row.setIcon("Image_Item", iconOf(task));
    drawTask(row, task, mission.RewardID, ownSlots, "Image_Reward_", "Label_Reward_");

    if (mission.TaskState == NotFinished) {
        row.setShown("Label_MissionNum", true);
        showCount(row, mission);
        row.setShown("Button_GotoMission", true);
        row.onTap("Button_GotoMission", [this, mission] {
            if (kind == Mission_MainLine || !filling()) go(mission);
        });
    } else if (mission.TaskState == FinishedNotReceived) {
        offerReward(row);
    } else if (mission.TaskState == HaveReceived) {
        row.setShown("Image_receiveReward", true);
        row.setGrey(true);
    }
}

void MissionRows::InitCWarMissionItem(View row, const MissionTaskRecord& mission, bool aimed) {
    Task task = taskOf(kind, mission.TaskID);
    row.setText("Label_Name", GetMissionName(kind, mission, aimed), sharedNameRoom);
    row.setIcon("Image_State", iconOf(task));
    drawTask(row, task, mission.RewardID, sharedSlots, "Image_Coin_", "Label_CoinNum_");

    auto mark = [row](std::string_view state, std::string_view picture) {
        row.setShown(state, true);
        row.setPicture(state, picture);
    };
    constexpr const char* doneMark = "Image/imgres/mission/win.png";
    switch (mission.TaskState) {
        case FinishedNotReceived:
            row.setPicture("Image_ItemBg", "kit/row-chosen");
            mark("Image_MissionState", doneMark);
            return offerReward(row);
        case HaveReceived:
            mark("Image_MissionState", doneMark);
            return mark("Image_MissionState_2", "Image/imgres/countrywar/receiveLogo.png");
        case MissionFaied:
            mark("Image_MissionState", failedMark);
            return mark("Image_MissionState_2", "Image/imgres/mission/lose_2.png");
        case NotFinished: break;
        default: return;
    }
    row.setShown("Image_ProgressBar", true);
    showCount(row, mission);
    row.setShown("Button_Goto", true);
    row.onTap("Button_Goto", [this, mission] { go(mission); });
}

void MissionRows::showCount(View row, const MissionTaskRecord& mission) const {
    Count target = taskOf(kind, mission.TaskID).target;
    row.setText(
        isOwn(kind) ? "Label_MissionNum" : "Label_Percent", fmt::format("{}/{}", mission.Count, target));
    if (!isOwn(kind))
        row.widget<LoadingBar>("ProgressBar_Mission").percent = percentFull(mission.Count, target);
}

} // namespace missions
