// Equipment: the lists, the details of each kind of piece, and the tabs for improving a piece, before and
// after.
#include "game/Retired/unused/equipment.h"
#include "game/Common/StackScene.h"
#include "game/Main/Equip/doors.h"
#include "tools/picture/shots.h"

namespace equipment {

namespace {

constexpr EquipId armour{1032}, suitArmour{2052}, axe{3212}, pearl{4021};

/// Opens the details of a new piece of equipment. The lord wears two other pieces of the suit to which
/// `suitArmour` belongs. If the new piece is `suitArmour`, he wears it too.
void inspect(PlayedGame& game, EquipId equip, int level, int stars = 0) {
    Player& lord = game.server.lord("liubei1");
    lord.matrix[0].equipgrid = {lord.addEquip(EquipId(2053)), lord.addEquip(EquipId(2051))};
    Grid grid = lord.addEquip(equip);
    if (equip == suitArmour) lord.matrix[0].equipgrid[2] = grid;
    EquipRecord& piece = *lord.equips.find(grid);
    piece.Updatlevel = level;
    piece.xilianTimes = stars;
    if (stars > 0 && equip != axe) piece.attributes[0].Add_Value = piece.attributes[2].Add_Value = 35;
    game.enter();
    equipment::ShowEquipProperty(grid, equip == suitArmour ? E_LAYER_TYPE_ZHENRONG : E_LAYER_TYPE_ITEM);
    game.pass(.4);
}

void list(PlayedGame& game) {
    inspect(game, suitArmour, 45);
    game.tap("btn_change");
}

void strengthen(PlayedGame& game, EquipId equip, int level) {
    inspect(game, equip, level);
    game.tap("btn_qh");
}

void sale(PlayedGame& game) {
    game.enter();
    equipment::CreateStrengthenReturn(
        sceneLife(), {{{CoinId(1), 12600}}, {{ItemId(219), 24}}}, 600, E_BAGITEM_TYPE_EQUIP);
    game.pass(.4);
}

void after(std::string_view shot, PlayedGame& game, std::initializer_list<std::string_view> taps) {
    playTo(shot, game);
    for (std::string_view path : taps) game.tap(path);
}

const Shots shots{
    {"equip", [](PlayedGame& game) { inspect(game, armour, 0); }},
    {"equip-suit", [](PlayedGame& game) { inspect(game, suitArmour, 45, 3); }},
    {"equip-treasure", [](PlayedGame& game) { inspect(game, axe, 22, 3); }},
    {"equip-lingbao", [](PlayedGame& game) { inspect(game, pearl, 4); }},
    {"equip-list",
     [](PlayedGame& game) { game.enter(), equipment::ShowEquipList(), game.tap("box_wujianglist_before"); }},
    {"equip-list-slot", [](PlayedGame& game) { list(game), game.tap("box_wujianglist_all"); }},
    {"equip-list-none",
     [](PlayedGame& game) {
         game.server.lord("liubei1").equips.clear(), game.enter();
         equipment::ShowEquipList(Position(1), Slot(1)), game.pass(.4);
     }},
    {"equip-list-food", [](PlayedGame& game) { after("equip-feed", game, {"btn_add_1"}); }},
    {"equip-strengthen", [](PlayedGame& game) { strengthen(game, armour, 27); }},
    {"equip-strengthened", [](PlayedGame& game) { after("equip-strengthen", game, {"btn_qh"}); }},
    {"equip-unlock",
     [](PlayedGame& game) { strengthen(game, armour, 19), game.tap("btn_qh"), game.pass(1.5); }},
    {"equip-top", [](PlayedGame& game) { strengthen(game, armour, 100); }},
    {"equip-feed", [](PlayedGame& game) { strengthen(game, axe, 3), game.tap("btn_autoAdd"); }},
    {"equip-fed", [](PlayedGame& game) { after("equip-feed", game, {"btn_qh"}); }},
    {"equip-refine", [](PlayedGame& game) { after("equip-treasure", game, {"btn_xl"}); }},
    {"equip-lingbao-strengthen", [](PlayedGame& game) { strengthen(game, pearl, 4); }},
    {"equip-reforge", [](PlayedGame& game) { after("equip-suit", game, {"btn_xl"}); }},
    {"equip-reforged", [](PlayedGame& game) { after("equip-reforge", game, {"btn_xl"}); }},
    {"equip-reforge-plans",
     [](PlayedGame& game) {
         game.server.lord("liubei1").main.vip = 3, after("equip-reforge", game, {"btn_gg", "btn_mid"});
     }},
    {"equip-reforge-limits", [](PlayedGame& game) { after("equip-reforge", game, {"btn_up_xl"}); }},
    {"equip-sale", sale},
};

} // namespace

} // namespace equipment
