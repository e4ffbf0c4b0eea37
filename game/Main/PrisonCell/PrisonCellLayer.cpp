// The server pushes the cells only when a new day begins or the lord's teams capture an enemy. After each
// request that changes the cells or the box, and when one of the legion's technologies rises, the screen
// requests their new state.
#include "game/Main/PrisonCell/PrisonCellLayer.h"

#include <fmt/format.h>

#include <algorithm>

#include "game/Common/datedlog.h"
#include "game/Common/figures.h"
#include "game/Common/icons.h"
#include "game/Common/markup.h"
#include "game/Common/popup.h"
#include "game/Main/Corps/CorpsTopLayer.h"
#include "game/Main/PrisonCell/PrisonCellLogic.h"
#include "game/Network/packet/prison.h"
#include "game/serverDB/science.h"

using namespace engine;

namespace prison {

namespace {

constexpr TipId unlockQuestion{1496}, delivered{1497}, unlocked{1498}, eyeUsed{1499}, handUsed{1500};
constexpr std::string_view chest = "pata_baoxiang01";
constexpr int chestTag = 10;
constexpr double maxOdds = 100, oddsOfFullBar = 50; ///< in percent
constexpr float conditionRoom = 190;

double percentOf(Count tenths) { return double(tenths) / 10; }

/// The prisoners whom the lord has taken, each with the time of his capture.
class PrisonCatchList : public Popup {
public:
    explicit PrisonCatchList(Life& opener)
        : Popup(opener, "PrisonCatchList", "Image_window", "Button_return") {
        std::vector<DatedLine> lines;
        for (const CatchRecord& one : *server_CatchListDB)
            lines.push_back({one.time, fmt::format("|color|138,37,22|{}|color|53,25,13|被你抓捕为囚犯",
                                                   plain(one.name))});
        setShown("Label_nobody", lines.empty());
        showDatedLog(widget<ListView>("ListView_item"), std::move(lines));
    }
};

} // namespace

PrisonCellLayer::PrisonCellLayer() : Screen("PrisonLayer") {
    legion::ShowTopLayer(*this);
    onTap("Button_return", [this] { remove(); });
    onTap("Button_catch", [this] {
        Packet_CatchList.ask(life, {}, [this] { showPopup<PrisonCatchList>(life, layerPrisonCatchTag); });
    });
    onTap("Image_eye", [this] { use(GetPropInfo().eye); });
    onTap("Image_hand", [this] { use(GetPropInfo().hand); });
    widget("Image_animate").onTouch = [this](const Touch& touch) {
        if (touch.phase == TouchPhase::Ended) openBox();
    };
    life.keep(server_GetPrisonGridInfo.changed.listen([this](Change) { loadWidgetUI(); }));
    life.keep(server_itemDB.changed.listen([this](Change) { showHeld(); }));
    life.keep(server_ScienceLevelUpDB.changed.listen([](Change) { Packet_GetPrisonGridInfo.send({}); }));
    showHeld();
    loadWidgetUI();
}

// The cells.

void PrisonCellLayer::loadWidgetUI() {
    setNumber("Label_catchnum", server_GetPrisonGridInfo->total);
    // Each row has a cell that the legion's technology opens and, to its right, one that is bought.
    rows.fill(
        cells, [this](View cell, int place) { drawCell(cell, place / 2 + 1 + place % 2 * technologyCells); });
    GetUpdateBox();
    Packet_GetPrisonItemInfo.ask(life, {}, [this] { showItems(); });
}

void PrisonCellLayer::drawCell(View cell, int number) {
    PrisonCellInfo info = cellInfo(number);
    const PrisonCellRecord& record = nthOrEmpty(server_GetPrisonGridInfo->cells, number);
    CellState state = stateOf(info, record);
    bool locked = state == CellState::Locked, claimed = state == CellState::Claimed;
    auto reward = GetRewardInfo(number);

    cell.setPicture("Image_item", picture(info.PrisonBG));
    cell.setShown("Image_captive", record.cur_num > 0 && !claimed);
    cell.setShown("Image_shade", locked || claimed);
    cell.setShown("Image_lock", locked);
    cell.setShown("Image_11", claimed);
    cell.setShown("Image_itemWord", !locked && !claimed);
    cell.setText("Label_12", state == CellState::Claimable
                                 ? "可领取"
                                 : fmt::format("囚犯{}/{}", record.cur_num, info.RewardCondition));

    cell.setEnabled("Button_btn", state == CellState::Claimable);
    cell.setShown("Label_conditionWord", locked);
    cell.setText("Label_conditionWord", info.OPenDesc, conditionRoom);
    cell.setShown("Panel_reward", !locked && reward);
    if (reward) {
        cell.setPicture("Image_money", reward->picture);
        cell.setNumber("Label_rewardNum", reward->count);
    }
    cell.onTap("Button_btn", [this, number] { deliver(number); });
    cell.onTap("Image_lock", [this, number] {
        if (auto price = GetPrisonConsum(number))
            confirm(life, unlockQuestion, {*price}, [this, number] { unlock(number); });
        else
            unlock(number);
    });
}

void PrisonCellLayer::unlock(int cell) {
    Packet_OpenPrisonGrid.ask(life, {cell}, [this] {
        ShowCommonTips(unlocked);
        Packet_GetPrisonGridInfo.askQuietly(life, {});
    });
}

void PrisonCellLayer::deliver(int cell) {
    Packet_PrisonTaskPay.ask(life, {cell}, [this] {
        ShowCommonTips(delivered);
        // Blocks touches until the cell is redrawn: the server would refuse the second tap of a double tap.
        Packet_GetPrisonGridInfo.ask(life, {});
    });
}

// The reward box.

void PrisonCellLayer::GetUpdateBox() {
    Packet_GetPrisonBoxRewardInfo.ask(life, {}, [this] { showBox(); });
}

void PrisonCellLayer::showBox() {
    auto [bar, boxes] = *server_GetPrisonBoxInfo;
    setNumber("Label_boxNum", boxes);
    widget<LoadingBar>("ProgressBar_box").percent = percentFull(bar, boxFull);
    if (opening) return;
    setEnabled("Image_animate", boxes > 0);
    Figure& box = widget("place_box").replaceChild(std::make_unique<Figure>(chest), chestTag);
    if (boxes > 0)
        playThenLoop(box, "Animation1", "Animation2");
    else
        box.play("Animation1");
}

void PrisonCellLayer::openBox() {
    if (!CheckBOpenBox()) return createTimeLayer("背包已满");
    opening = true;
    setEnabled("Image_animate", false);
    auto opened = [this] {
        opening = false;
        showBox();
        Packet_GetPrisonBoxReward.ask(life, {}, [this] { GetUpdateBox(); });
    };
    GetAnimationByName(widget("place_box"), chest, "Animation3", {}, opened, chestTag);
}

// The two items that help to take prisoners.

void PrisonCellLayer::showItems() {
    const PrisonItemRecord& items = *server_GetPrisonItemInfo;
    setNumber("Label_eyenum", items.nEyeValidNum);
    setNumber("Label_handnum", items.nHandValidNum);
    setNumber("Label_doubleNum", items.nHandValidNum ? 2 : 1);
    setGrey("ProgressBar_bar", items.nEyeValidNum <= 0);
    showOdds(percentOf(items.nEyeaddBar));
}

void PrisonCellLayer::showHeld() {
    auto [eye, hand] = GetPropInfo();
    setIcon("Image_eye", eye);
    setIcon("Image_hand", hand);
    setNumber("LabelNumEye", server_itemDB->GetItemNumberByTempId(eye));
    setNumber("LabelNumHand", server_itemDB->GetItemNumberByTempId(hand));
}

void PrisonCellLayer::showOdds(double percent) {
    setText("Label_bar", fmt::format("+{}%", percent));
    widget<LoadingBar>("ProgressBar_bar").percent = float(100 * std::clamp(percent / oddsOfFullBar, 0., 1.));
}

void PrisonCellLayer::use(ItemId item) {
    Packet_UsePrisonItem.ask(life, {item, 1}, [this, item] { used(item == GetPropInfo().eye); });
}

void PrisonCellLayer::used(bool eye) {
    ShowCommonTips(eye ? eyeUsed : handUsed);
    // A double tap must not use two items.
    Stage::current().touches.requirePause(widget(eye ? "Image_eye" : "Image_hand"));
    auto [what, number, odds] = *server_UsePrisonItem;
    switch (what) {
        case Capture::Eye:
            setNumber("Label_eyenum", number);
            if (eye) setGrey("ProgressBar_bar", number <= 0);
            break;
        case Capture::Odds:
            if (eye) return showOdds(std::min(percentOf(odds), maxOdds));
            widget<LoadingBar>("ProgressBar_bar").percent = std::clamp(float(number), 0.f, 100.f);
            setText("Label_bar", fmt::format("抓捕成功率:{}%", number));
            break;
        case Capture::Hand:
            setNumber("Label_handnum", number);
            if (!eye) setNumber("Label_doubleNum", 2);
    }
}

} // namespace prison
