// The screen follows the caches of the formation, the generals and the equipment, even while another screen
// covers it. The server does not push the formation, so it is requested whenever the lord's record
// changes: a new level may have opened a position.
#include "game/Main/Matrix/MatrixLayer.h"

#include <algorithm>

#include <fmt/format.h>

#include "game/Common/StackScene.h"
#include "game/Common/figures.h"
#include "game/Common/finger.h"
#include "game/Common/icons.h"
#include "game/Main/CoinBar/CoinInfoBar.h"
#include "game/Main/Equip/doors.h"
#include "game/Main/MainBtnLayer.h"
#include "game/Main/Matrix/MatrixWujiangListLayer.h"
#include "game/Main/Matrix/heads.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Main/Wujiang/GeneralBaseUILogic.h"
#include "game/Main/Wujiang/doors.h"
#include "game/Network/packet/equip.h"
#include "game/Network/packet/matrix.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace formation {

namespace {

constexpr TipId strengthenQuestion{1650}, nothingWorn{1651}, shortOfSilver{1652};
constexpr int noSilver = 1004; ///< the server's error code for too little silver
constexpr int pageTag = 1, effectTag = 1000;
constexpr float figureScale = 2.2f, maxHeight = 350, nameRoom = 170;

/// Position 1 is the last page, on the right, because enemies come from the right and reach this position
/// first.
int pageOf(Position position) { return positionCount - int(position.value); }

std::string emptySlotPicture(Position position, Slot slot) {
    if (position == guardianPosition) return "Image/imgres/equip/treasure.png";
    return fmt::format("Image/imgres/matrix/equip_type_0{}.png", slot.value); // {} = 1..6
}

} // namespace

MatrixLayer::MatrixLayer(Position start) : Screen("MatrixLayer") {
    onTap("Button_retrun", [this] { remove(); });
    onTap("Button_140", [this] { chooseGeneral(getCurPos()); });
    subview("Image_143_0").onTap("Button_139", [this] { equip(); });
    subview("Image_QH").onTap("Button_139", [this] { offerStrengthening(); });
    for (Slot slot(1); slot.value <= slotCount; ++slot.value) {
        setSubject(slotOf(slot).node(), slot);
        slotOf(slot).onTap([this, slot] { openSlot(slot); });
    }
    for (int page = 0; page < positionCount; ++page) pages.append(std::make_unique<Node>());
    pages.onTurn = [this](int) {
        showPosition();
        playAttack();
    };

    auto redraw = [this](Change) { updataCurView(); };
    life.keep(server_matrixDB.changed.listen(redraw));
    life.keep(server_generalDB.changed.listen(redraw));
    life.keep(server_equipDB.changed.listen(redraw));
    life.keep(server_mainDB.changed.listen([](Change) { Packet_GetMatrix.send({}); }));

    AddCoinBar(*this, EnumLayerType_Matrix);
    createMainBtnLayer(*this);
    updataCurView();
    turnTo(startPosition(start), 0);
}

Position MatrixLayer::getCurPos() const { return Position(positionCount - pages.shown()); }

void MatrixLayer::turnTo(Position position, double seconds) { pages.turnTo(pageOf(position), seconds); }

// Drawing.

void MatrixLayer::updataCurView() {
    for (Position position(1); position.value <= positionCount; ++position.value) drawPage(position);
    showHeads(subview("Panel_Heads"), [this](Position position) {
        server_matrixDB->GetGeneralGrid(position) ? turnTo(position) : chooseGeneral(position);
    });
    showPosition();
}

void MatrixLayer::drawPage(Position position) {
    Grid general = server_matrixDB->GetGeneralGrid(position);
    std::pair who(general, generals::templateOf(general));
    PageFigure& shown = pageFigures[std::size_t(pageOf(position))];
    if (shown.who == who || !pages.page(pageOf(position))) return;
    auto loaded = Layout::load("MatrixPage");
    if (!loaded) return;
    View page(pages.page(pageOf(position))->replaceChild(std::move(loaded), pageTag));
    shown = {who, {}};
    setSubject(page.widget("Button_Page"), position);
    page.onTap("Button_Page", [this, position] { openPage(position); }, false);
    page.setShown("Image_Shadow", bool(general));
    page.setShown("Button_Add", slotState(general) == SlotState::Empty);
    page.setShown("Image_Lock", slotState(general) == SlotState::Locked);
    page.onTap("Button_Add", [this, position] { chooseGeneral(position); });
    if (who.second)
        shown.figure = generals::PlayGeneralAnimationByGeneralId(
            who.second, page.widget("place_figure"), fight::Ani_stand, figureScale, maxHeight);
}

void MatrixLayer::showPosition() {
    Position position = getCurPos();
    Grid general = server_matrixDB->GetGeneralGrid(position);
    bool guardian = position == guardianPosition;
    markHead(subview("Panel_Heads"), position);
    for (Slot slot(1); slot.value <= slotCount; ++slot.value) drawSlot(slot);

    setShown("Image_4", bool(general));
    setShown("Panel_Nobody", !general);
    setText("Label_Nobody", slotState(general) == SlotState::Locked
                                ? fmt::format("{}级开启", openingLevel(position))
                                : "虚位以待");
    setShown("Label_Turn", !guardian);
    setShown("Image_Relation", !guardian);
    setShown("Image_QH", !guardian);
    setShown("Label_Desc", guardian);
    setShown("Image_143", !WujiangIsMainStay(position));
    setText("Button_140", guardian ? "更换护法" : "更换武将");
    if (general) showGeneral(general);
}

void MatrixLayer::showGeneral(Grid general) {
    GeneralId id = generals::templateOf(general);
    setText("Label_Name", generals::GetGeneralName(general), nameRoom);
    setText("Label_Level", generals::levelText(server_generalDB->get(general).Lv));
    setText("Label_Turn", generals::GetDanYaoLvText(general));
    setText("Label_Desc", generals::GetBlogData(id));
    // {} = 1..7
    setPicture("Image_Role_PinZhi", fmt::format("Image/imgres/matrix/pz_{}.png", infoOf(id).quality));
    generals::showBadges(*this, id);
    generals::showRelationMarks(subview("Image_Relation"), general);
}

View MatrixLayer::slotOf(Slot slot) const { return subview(fmt::format("Image_Equip_0{}", slot.value)); }

void MatrixLayer::drawSlot(Slot slot) {
    Position position = getCurPos();
    Grid piece = server_matrixDB->GetEquipGrid(position, slot);
    View view = slotOf(slot);
    view.setIcon("Image_Equip_Pinzhi", piece ? equipIcon(piece) : Icon());
    view.setShown(fmt::format("Button_Equip_add_0{}", slot.value), slotState(piece) == SlotState::Empty);
    if (piece) return;
    bool padlock = slotState(piece) == SlotState::Locked && position == guardianPosition;
    view.setPicture("Image_Equip_Pinzhi",
                    padlock ? "Image/imgres/matrix/big_lock.png" : emptySlotPicture(position, slot));
}

void MatrixLayer::playAttack() {
    PageFigure& shown = pageFigures[std::size_t(pageOf(getCurPos()))];
    if (shown.figure && getCurPos() != guardianPosition)
        generals::perform(*shown.figure, shown.who->second, fight::Ani_attack);
}

// Player actions.

void MatrixLayer::openPage(Position position) {
    Grid general = server_matrixDB->GetGeneralGrid(position);
    switch (slotState(general)) {
        case SlotState::Locked: return Open_Tip_WuJiang(position);
        case SlotState::Empty: return chooseGeneral(position);
        case SlotState::Placed: generals::ShowGeneralOpt(general, true);
    }
}

void MatrixLayer::chooseGeneral(Position position) {
    turnTo(position, 0);
    if (!CheckOpenMatrixWujiangList(position)) return;
    PushUILayer<MatrixWujiangListLayer>(
        layerMatrixWuJiangList_Tag, position, life.guard([this](Position chosen) { turnTo(chosen, 0); }));
}

void MatrixLayer::openSlot(Slot slot) {
    Position position = getCurPos();
    Grid piece = server_matrixDB->GetEquipGrid(position, slot);
    switch (slotState(piece)) {
        case SlotState::Locked:
            if (position == guardianPosition) Open_Tip_Equipt(slot);
            break;
        case SlotState::Empty:
            if (CheckOpenMatrixEquipList(position)) equipment::ShowEquipList(position, slot);
            break;
        case SlotState::Placed: equipment::ShowEquipProperty(piece, E_LAYER_TYPE_ZHENRONG, slot);
    }
}

void MatrixLayer::equip() {
    equipBest(getCurPos());
    SendMatrixToServer(life, [this] { playAttack(); });
}

void MatrixLayer::offerStrengthening() {
    Position position = getCurPos();
    auto worn = server_matrixDB->GetEquipListByGeneralGrid(server_matrixDB->GetGeneralGrid(position));
    if (std::ranges::none_of(worn, [](Grid piece) { return bool(piece); }))
        return ShowCommonTips(nothingWorn);
    confirm(life, strengthenQuestion, {}, [this, position] { ToKeyStrengthen(position); });
}

void MatrixLayer::ToKeyStrengthen(Position position) {
    auto done = [this](const std::vector<std::pair<int, bool>>& results) {
        playAttack();
        for (auto [index, strengthened] : results)
            if (Slot slot(Count(index) + 1); strengthened && server_matrixDB->GetEquipGrid(getCurPos(), slot))
                GetAnimationByName(
                    slotOf(slot).node(), "StrengthenEquip_effect_01", "qianghua02", {}, {}, effectTag);
    };
    Packet_OneKeyStrengthen.ask(life, {position}, done, [](int code) {
        if (code == noSilver) ShowCommonTips(shortOfSilver);
    });
}

} // namespace formation
