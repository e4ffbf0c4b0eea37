// Stages 2 to 15 of the tutorial. Each stage can also begin in the city, as it does after a restart, and
// skips what the lord has already done.
#include "game/Main/NewGuide/stages.h"

#include <algorithm>

#include <fmt/format.h>

#include "game/Common/finger.h"
#include "game/Main/Dungeon/DungeonLogic.h"
#include "game/Main/Equip/EquipListData.h"
#include "game/Main/LuckyDraw/doors.h"
#include "game/Main/MainBtnLayer.h"
#include "game/Main/MainScene.h"
#include "game/Main/Matrix/MatrixLayerLogic.h"
#include "game/Main/Matrix/doors.h"
#include "game/Main/MissionNormal/doors.h"
#include "game/Scene/doors.h"
#include "game/serverDB/general.h"
#include "game/serverDB/matrix.h"

namespace tutorial {

bool shown(std::string_view path) { return findShown(*engine::Stage::current().scene(), path); }

Step talk(TalkId talk) {
    return {.play = [talk](Life& life, Done done) { story::createHeroTalkUI(life, talk, done); }};
}

namespace {

using Condition = std::function<bool()>;

const std::string tavernHouse = "#14008", cityGate = "#14016";
const std::string armourSlot = "MatrixLayer/Image_Equip_03";
constexpr Position lordsPosition{1};
constexpr Slot armour{3};
constexpr MissionId silverDrawn{3}, goldDrawn{4}, firstOfMainLine{1};

// Steps that several stages share.

Steps operator+(Steps first, const Steps& then) {
    first.insert(first.end(), then.begin(), then.end());
    return first;
}

Condition isOpen(std::string screen) {
    return [screen] { return shown(screen); };
}

Step atOnce(std::function<void()> deed) {
    return {.play = [deed](Life&, Done done) { deed(), done(); }};
}

/// Points at these widgets until `seen` is true. A tap on them sends a request, which also tells the server
/// that this stage is finished.
Step report(std::vector<std::string> paths, Condition seen) {
    return {.paths = std::move(paths), .until = std::move(seen), .reports = true};
}

/// Points at these buttons of a screen until it is closed.
Step leave(std::string screen, std::vector<std::string> buttons) {
    for (std::string& button : buttons) button = screen + "/" + button;
    return {.paths = std::move(buttons), .until = [screen] { return !shown(screen); }};
}

/// Like leave(), but for a screen that shows what the lord has won, so nothing darkens around the finger.
Step closeReward(std::string screen, std::vector<std::string> buttons) {
    Step step = leave(std::move(screen), std::move(buttons));
    step.bright = true;
    return step;
}

MainScene& city() { return *MainScene::GetPScene(); }

MainBtnLayer* ringInFront() {
    Screen* screen = city().top();
    return (screen ? *screen : static_cast<engine::Node&>(city())).child<MainBtnLayer>(layerMainBtn_Tag);
}

/// Folds the button ring, so that the player learns to unfold it. The step `go` then points at one of the
/// ring's buttons.
Steps OpenItemBtn(Step go) {
    auto fold = [](Life&, Done) {
        if (MainBtnLayer* ring = ringInFront()) ring->SetRootBtnState(true);
    };
    auto unfolded = [] { return ringInFront() && !ringInFront()->GetRootBtnState(); };
    return {{.play = fold, .paths = {"Button_Change"}, .until = unfolded}, std::move(go)};
}

/// Opens the formation. If the server refuses, the finger points at the formation's button in the city's
/// ring.
Step ShowMarix(Position start = {}) {
    return {.play = [start](Life&, Done) { formation::ShowMatrix(start); },
            .paths = {"Button_Fomation"},
            .until = isOpen("MatrixLayer")};
}

// The tavern, the formation, the bag and a general's level.

Steps drawInTavern(std::string button) {
    return {report({"BuyCardLayer/" + button}, isOpen("BuyCardItemLayer")),
            closeReward("BuyCardItemLayer", {"BtnOk", "Panel_Ground", "Button_Confirm"})};
}

Steps place(Position position) {
    if (formation::GetWujiangTableByType({formation::kindFor(position), GeneralPos::All}).empty())
        return {}; // the draws brought no general who fits this position
    const std::string list = "MatrixWujiangListLayer";
    // The cache has the general as soon as the player has chosen him, and the list closes when the server has
    // accepted. The list is also closed before the player opens it, so both conditions are needed.
    auto placed = [=] { return server_matrixDB->GetGeneralGrid(position) && !shown(list); };
    // If the reply was lost, the list is still open, and would cover the city in a later stage.
    return {
        report({list + "/img_item0_wj", fmt::format("MatrixLayer/Image_Head_0{}", position.value)}, placed),
        leave(list, {"Button_return"})};
}

Steps OpenItemLayer() {
    return OpenItemBtn({.paths = {"Button_Item"}, .until = isOpen("ItemListLayer")}) +
           Steps{{.paths = {"ItemListLayer/#208"}, .once = true},
                 report({"PiLiangLayer/Button_OK", "ItemListLayer/btn_use"}, isOpen("OkTipLayer")),
                 closeReward("OkTipLayer", {"Button_Ok"}),
                 leave("ItemListLayer", {"btn_back_bi"})};
}

Steps train() {
    Position position = formation::startPosition(Position(2));
    auto level = [general = server_matrixDB->GetGeneralGrid(position)] {
        return server_generalDB->get(general).Lv;
    };
    return {ShowMarix(position),
            report({"WujiangOperateLayer/Button_Lv", "MatrixLayer/PageView_Hero/" + pathOf(position)},
                   [level, before = level()] { return level() > before; }),
            closeReward("WujiangOperateLayer", {"btn_back"}), leave("MatrixLayer", {"Button_retrun"})};
}

// Missions and the campaign.

/// Whether the mission was already claimed when the server last sent the list.
bool claimedBefore(MissionKind tab, MissionId mission) {
    const auto& list =
        tab == Mission_Daily ? server_NormalMissionDB->Mission : *server_NormalMissionMainLineDB;
    auto found = std::ranges::find(list, mission, &MissionRecord::TaskID);
    return found == list.end() || found->TaskState == HaveReceived;
}

Steps ShowFlog(MissionKind tab, MissionId mission) {
    Steps toMissions =
        OpenItemBtn({.paths = {"Button_Day"}, .until = isOpen("MissionNormalLayer"), .instead = [tab] {
                         missions::ShowMissions(tab);
                     }});
    std::string list = tab == Mission_Daily ? "ListView_MissionList/" : "ListView_MissionList_MainLine/";
    return (shown("MissionNormalLayer") ? Steps{} : toMissions) +
           Steps{report({list + pathOf(mission) + "/place_claim"},
                        [=] { return shown("GetGoodsLayer") || claimedBefore(tab, mission); }),
                 closeReward("GetGoodsLayer", {"btn_confirm"})};
}

Step leaveMissions() { return leave("MissionNormalLayer", {"Button_Return"}); }

/// A battle in chapter 1. Its result screen reports the stage, even after a defeat.
Steps OpenCopy(Enum_NewGuide_Type stage) {
    campaign::Point point{SceneIndex(1), PointIndex(stage - Enum_NewGuide_Type_10 + 1)};
    auto fought = [=] { return GetCurServerProcess() > stage || campaign::rulesNow().stars(point) >= 0; };
    return {atOnce([] {
                if (!shown("DungeonLayer")) city().GuideScroll();
            }),
            {.paths = {"Button_StartFight", "DungeonLayer/chapter/" + pathOf(point.index), cityGate},
             .until = fought}};
}

// Equipment.

Grid wornArmour() { return server_matrixDB->GetEquipGrid(lordsPosition, armour); }

Steps putOn() {
    return OpenItemBtn({.paths = {"Button_Fomation"}, .until = isOpen("MatrixLayer")}) +
           Steps{report({"EquipListLayer/#1012", armourSlot},
                        [] { return wornArmour() && !shown("EquipListLayer"); }),
                 leave("EquipListLayer", {"btn_wujianglist_back"})};
}

Steps OpenEquip() {
    auto level = [] { return equipment::GetCurLvByGird(wornArmour()); };
    return {report({"EquipOperateLayer/btn_qh", "Equip_Property_Layer/btn_qh", armourSlot},
                   [level, before = level()] { return level() > before; }),
            {.paths = {"EquipOperateLayer/img_lv_bg"}, .instead = [] {}, .once = true, .bright = true}};
}

} // namespace

Steps stepsOf(Enum_NewGuide_Type stage) {
    switch (stage) {
        case Enum_NewGuide_Type_1: return CreateServerOne();
        case Enum_NewGuide_Type_2:
            return Steps{talk(TalkId(3027)), {.paths = {tavernHouse}, .until = isOpen("BuyCardLayer")}} +
                   drawInTavern("Button_Sliver_One");
        case Enum_NewGuide_Type_3:
            return Steps{atOnce([] { tavern::ShowLuckyDraw(); }), talk(TalkId(3029))} +
                   drawInTavern("Button_Gold_One") + Steps{leave("BuyCardLayer", {"Button_Back"})};
        case Enum_NewGuide_Type_4: return Steps{talk(TalkId(3030)), ShowMarix()} + place(Position(2));
        case Enum_NewGuide_Type_5: return Steps{ShowMarix()} + place(Position(3));
        case Enum_NewGuide_Type_6: return Steps{ShowMarix(), talk(TalkId(3031))} + OpenItemLayer();
        case Enum_NewGuide_Type_7: return train();
        case Enum_NewGuide_Type_8: return Steps{talk(TalkId(3032))} + ShowFlog(Mission_Daily, silverDrawn);
        case Enum_NewGuide_Type_9: return ShowFlog(Mission_Daily, goldDrawn) + Steps{leaveMissions()};
        case Enum_NewGuide_Type_10: return Steps{talk(TalkId(3033))} + OpenCopy(stage);
        case Enum_NewGuide_Type_11: return OpenCopy(stage);
        case Enum_NewGuide_Type_12:
            return OpenCopy(stage) + Steps{leave("DungeonManagerLayer", {"Button_Close"}),
                                           atOnce([] { city().BackScrollView(); })};
        case Enum_NewGuide_Type_13:
            return ShowFlog(Mission_MainLine, firstOfMainLine) + Steps{leaveMissions()};
        case Enum_NewGuide_Type_14: return Steps{talk(TalkId(3035))} + putOn();
        case Enum_NewGuide_Type_15: return Steps{ShowMarix()} + OpenEquip() + Steps{talk(TalkId(3036))};
    }
    return {};
}

} // namespace tutorial
