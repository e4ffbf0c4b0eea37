// ReplaceUI() only translates the numbers in the design tables into calls of doors. The doors do the checks
// and the requests, and place the guide finger.
#include "game/Main/UIGotoManager.h"

#include "engine/log.h"
#include "game/Common/StackScene.h"
#include "game/Main/Arena/doors.h"
#include "game/Main/ChargeVIP/doors.h"
#include "game/Main/Corps/doors.h"
#include "game/Main/CountryWar/doors.h"
#include "game/Main/Dobk/doors.h"
#include "game/Main/Dungeon/doors.h"
#include "game/Main/Item/doors.h"
#include "game/Main/LuckyDraw/doors.h"
#include "game/Main/MainBtnLayer.h"
#include "game/Main/Mall/doors.h"
#include "game/Main/Matrix/doors.h"
#include "game/Main/MissionNormal/MissionNormalData.h"
#include "game/Main/MissionNormal/doors.h"
#include "game/Main/Pata/doors.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Main/Wujiang/doors.h"

using namespace engine;

namespace {

void toChapter(SceneIndex chapter, PointIndex point) {
    if (!chapter || !point) chapter = {}, point = {};
    campaign::ShowDungeon(DungeonsType::Normal, chapter, point);
}

void toElite(bool points) { campaign::ShowDungeon(DungeonsType::Elite, SceneIndex(points)); }

ENUM_TYPE_BOX bagTab(std::int64_t number) {
    constexpr ENUM_TYPE_BOX tabs[] = {
        ENUM_TYPE_BOX_XH,    ENUM_TYPE_BOX_XH,       ENUM_TYPE_BOX_SP,     ENUM_TYPE_BOX_JH,
        ENUM_TYPE_BOX_EQUIP, ENUM_TYPE_BOX_TREASURE, ENUM_TYPE_BOX_LINGBAO};
    return number >= 0 && number < std::ssize(tabs) ? tabs[number] : ENUM_TYPE_BOX(number);
}

/// Returns whether the bag is open already. If it is, folds or unfolds its button ring; the bag stays on the
/// same tab, whatever the destination is.
bool handledByOpenBag() {
    Node* bag = openScreen(layerItemList_Tag);
    if (auto* ring = bag ? bag->child<MainBtnLayer>(layerMainBtn_Tag) : nullptr) ring->toggle();
    return bag != nullptr;
}

void toWar(CityId city, Handle<Node> Parent) {
    if (!Parent) return;
    war::OpenCountryWarMap(sceneLife(), city ? city : missions::defaultCity, {}, [Parent](war::Entered how) {
        if (how == war::Entered::Open && Parent) Parent->remove();
    });
}

void go(const GoTo& way, Node* Parent) {
    std::int64_t first = way.Cmd_1.value_or(0), second = way.Cmd_2.value_or(0);
    bool both = way.Cmd_1 && way.Cmd_2;
    switch (way.id) {
        case UI_NormalFB: toChapter(SceneIndex(first), PointIndex(second)); break;
        case UI_Pata: tower::ShowPata(); break;
        case UI_MainJob: generals::ShowGeneralOpt(generals::lordsGrid); break;
        case UI_Wujiang: generals::ShowGeneralList(); break;
        case UI_Matrix: formation::ShowMatrix(); break;
        case UI_EliteFB: toElite(first || second); break;
        case UI_Activity: campaign::ShowDungeon(DungeonsType::Activity); break;
        case UI_BiWu: contest::ShowCompetition(); break;
        case UI_JiuGuan:
            tavern::ShowLuckyDraw(
                way.Cmd_1 ? std::optional(first > 1 ? PubType::Gold : PubType::Sliver) : std::nullopt);
            break;
        case UI_Dobk:
            if (both) plunder::ShowDobk(first == 2 ? DOBK_TYPE_BW : DOBK_TYPE_SW, ItemId(second));
            break;
        case UI_Shop:
            if (both) shop::ShowShopLayers(ShopType(first), ItemId(second));
            break;
        case UI_Bag:
            if (!handledByOpenBag()) bag::ShowItemList(bagTab(first), Grid(second));
            break;
        case UI_CountryWar: toWar(CityId(first), Parent); break;
        case UI_DanYao:
            if (!handledByOpenBag()) bag::ShowPills(int(first));
            break;
        case UI_Corps: legion::ShowCorpsScene(); break;
        case UI_Mission:
            if (way.Cmd_1) missions::ShowMissions(MissionKind(first));
            break;
        case UI_Vip: vip::GoToVIPLayer(vip::From::Tip); break;
        default: log("goto other UI func error {}", int(way.id));
    }
}

} // namespace

void ReplaceUI(const GoTo& way, Node* Parent) {
    if (Parent && Parent->onStage()) return Parent->run(call([way, Parent] { go(way, Parent); }));
    go(way, Parent);
}
