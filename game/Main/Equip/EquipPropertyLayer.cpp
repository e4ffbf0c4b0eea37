// The screen is redrawn when a cache changes, even while it is covered. If it was opened from the formation,
// it closes when it opens another screen, so that the player returns directly to the formation.
#include "game/Main/Equip/EquipPropertyLayer.h"

#include <fmt/format.h>

#include "game/Common/StackScene.h"
#include "game/Common/colors.h"
#include "game/Common/icons.h"
#include "game/Main/CoinBar/CoinInfoBar.h"
#include "game/Main/Equip/EquipLogic.h"
#include "game/Main/Equip/EquipOperateLayer.h"
#include "game/Main/Equip/EquipXilianLogic.h"
#include "game/Main/Equip/doors.h"
#include "game/Main/Equip/views.h"
#include "game/Network/packet/matrix.h"

using namespace engine;

namespace equipment {

namespace {

constexpr float pieceNameRoom = 84, bonusRoom = 244;

void drawValue(View row, std::string_view name, std::string_view value) {
    row.setText("label_word", fmt::format("{}:", name));
    row.setText("label_num", value);
}

void drawSuitPiece(View cell, const SuitPiece& piece) {
    Icon icon(infoOf(piece.equip));
    icon.suit = piece.bLive;
    MakeHeadIcon(static_cast<Sprite&>(cell.node()), icon);
    cell.setGrey(!piece.bLive);
    cell.setText("label_suit_name", infoOf(piece.equip).name, pieceNameRoom);
    cell.setColour("label_suit_name", piece.bLive ? kit::pine : kit::dark);
}

void drawSuitBonus(View row, const SuitBonus& group) {
    std::string words; // two bonuses per line
    for (std::size_t i = 0; i < group.bonuses.size(); ++i)
        words += fmt::format("{}{}", i == 0 ? "" : i % 2 ? "   " : "\n", group.bonuses[i].des);
    row.setText("label_num", fmt::format("装备{}件", group.sid));
    row.setColour("label_num", group.bLive ? kit::wine : kit::umber);
    row.setText("label_bonus", words, bonusRoom);
    row.setColour("label_bonus", group.bLive ? kit::pine : kit::umber);
    row.node().opacity = group.bLive ? 255 : dimmed;
}

} // namespace

EquipPropertyLayer::EquipPropertyLayer(Grid first, E_LAYER_TYPE from, Slot slot,
                                       std::optional<ENUM_TYPE_BOX> box)
    : Screen("Equip_Property_Layer"), from(from), slot(slot), box(box) {
    onTap("btn_back", [this] { close(); });
    onTap("btn_left", [this] { page(-1); }).visible = box.has_value();
    onTap("btn_right", [this] { page(1); }).visible = box.has_value();
    onTap("btn_change", [this] { change(); }).visible = from == E_LAYER_TYPE_ZHENRONG;
    onTap("btn_qh", [this] { operate(E_OPERATER_STRENGTHEN); });
    onTap("btn_xl", [this] {
        if (CheckXLJL(grid)) operate(E_OPERATER_XILIAN);
    });
    AddCoinBar(*this, EnumLayerType_Equip);
    auto follow = [this](Change) { CheckBHaveEquipByGrid(grid) ? UpdateProperty(grid) : remove(); };
    life.keep(server_equipDB.changed.listen(follow));
    life.keep(server_matrixDB.changed.listen(follow));
    UpdateProperty(first);
}

// Drawing.

void EquipPropertyLayer::UpdateProperty(Grid shown) {
    grid = shown;
    createBaseInfoProperty();
    createPropertyAttibutes();
    createPropertyXilianInfo();
    createPropertySuit();
    spreadBands();
    showButtons();
}

void EquipPropertyLayer::createBaseInfoProperty() {
    drawCard(*this, grid, GetCurLvByGird(grid));
    std::vector<Bonus> unlocked = GetUnLockInfo(grid);
    setShown("img_property_bg2", !unlocked.empty());
    fillRows(widget("img_property_bg2"), unlocked, [](View row, const Bonus& bonus) {
        row.setPicture("img_type", GetIconPath(bonus.type));
        row.setText("label_num", GetStrValueBase(bonus));
    });
}

void EquipPropertyLayer::createPropertyAttibutes() {
    std::string_view whose = GetTypeByGrid(grid) == E_BAGITEM_TYPE_LINGBAO ? "全队" : "";
    int place = 0;
    fillRows(widget("Panel_base_property"), GetBaseInfo(grid, GetCurLvByGird(grid)),
             [&](View row, const Bonus& bonus) {
                 Count reforged = nthOrEmpty(server_equipDB->GetStrengthenByGrid(grid), ++place).Add_Value;
                 drawValue(row, fmt::format("{}{}", whose, bonus.name), GetStrValueBase(bonus));
                 row.setShown("label_add", reforged != 0);
                 row.setText("label_add", fmt::format("({:+})", reforged));
             });
}

void EquipPropertyLayer::createPropertyXilianInfo() {
    E_BAGITEM_TYPE kind = GetTypeByGrid(grid);
    bool treasure = kind == E_BAGITEM_TYPE_TREASURE;
    int stars = GetStarLvByGrid(grid);
    setShown("Panel_xl_property", treasure || (kind != E_BAGITEM_TYPE_LINGBAO && stars != 0));
    setText("img_bg_xl", treasure ? "精炼属性" : "洗炼属性");
    setShown("Panel_stars", treasure);

    Node& rows = widget("Panel_xl_rows");
    if (treasure) {
        // A treasure without stars has no additional attributes, so the panel of stars takes their place.
        widget("Panel_stars").position =
            widget(stars > 0 ? "place_stars_above" : "place_stars_alone").position;
        CheckStarLv(widget("Panel_stars"), stars);
        return fillRows(
            rows, stars > 0 ? GetXLInfo(grid, stars) : std::vector<Bonus>(),
            [](View row, const Bonus& bonus) { drawValue(row, bonus.name, GetStrValueBase(bonus)); });
    }
    std::vector<XilianLine> lines = xilianLines(grid);
    std::erase_if(lines, [](const XilianLine& line) { return line.own; });
    fillRows(rows, lines, [this](View row, const XilianLine& line) {
        std::string_view name = GetIconName(line.Type);
        Count value = server_equipDB->GetStrengthenByGrid(grid)[line.entry].Value + line.XLValue;
        drawValue(row, name.empty() ? line.base.name : name, fmt::format("{:+}", value));
    });
}

void EquipPropertyLayer::createPropertySuit() {
    bool suit = GetTypeByGrid(grid) == E_BAGITEM_TYPE_SUIT;
    setShown("Panel_unlock", !suit && !GetUnLockValueInfo(grid).empty());
    setShown("Panel_unlock_suit", suit);
    setShown("img_bg_right", suit);
    drawUnlocks(widget(suit ? "Panel_unlock_suit" : "Panel_unlock"), grid, GetCurLvByGird(grid));
    if (!suit) return;

    std::vector<SuitPiece> pieces = GetSuitInfoByGrid(grid);
    setText("img_bg_suit_name", GetSuitNameByGird(grid));
    fillRows(widget("Panel_suit_pieces"), pieces, drawSuitPiece);
    fillRows(widget("Panel_suit_groups"), GetSuitLiveInfo(GetSuitID(grid), pieces), drawSuitBonus);
}

void EquipPropertyLayer::spreadBands() {
    constexpr float widestGap = 36;
    Node& sheet = widget("Panel_bands");
    std::vector<Node*> bands;
    float room = sheet.size.height;
    for (auto& band : sheet.children())
        if (band->visible) {
            bands.push_back(band.get());
            room -= band->size.height;
        }
    float gap = std::min(widestGap, room / float(bands.size() + 1)), top = sheet.size.height;
    for (Node* band : bands) band->position.y = top -= gap + band->size.height;
}

void EquipPropertyLayer::showButtons() {
    E_BAGITEM_TYPE kind = GetTypeByGrid(grid);
    setShown("btn_qh", CheckBStrengthen(grid));
    setShown("btn_xl", GetBRefine(grid) && kind != E_BAGITEM_TYPE_LINGBAO);
    setText("btn_xl", ENUM_STRING[kind == E_BAGITEM_TYPE_TREASURE ? ENUM_TYPE_BOX_JL : ENUM_TYPE_BOX_XL]);
}

// What the buttons do.

void EquipPropertyLayer::page(int step) {
    if (Grid next = pageFrom(grid, *box, step)) UpdateProperty(next);
}

void EquipPropertyLayer::operate(E_OPERATER operation) {
    auto paged = life.guard([this](Grid shown) { UpdateProperty(shown); });
    bool opened = PushUILayer<EquipOperateLayer>(layerEquipOperateTag, grid, operation, box, paged);
    if (opened && from == E_LAYER_TYPE_ZHENRONG) remove();
}

void EquipPropertyLayer::change() {
    ShowEquipList(positionOf(grid), GetExampleByGrid(grid) ? GetExampleByGrid(grid) : slot);
    close();
}

void EquipPropertyLayer::close() {
    if (from == E_LAYER_TYPE_ZHENRONG) SendMatrixToServer(sceneLife(), {});
    remove();
}

} // namespace equipment
