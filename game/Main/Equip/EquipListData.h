// The properties of a piece of equipment, and the lists in which pieces are shown.
//
//     GetCurLvByGird(grid)      for a piece that the lord owns
//     GetCurLvByGird(record)    for anybody's piece, as the built-in server needs it
//
// infoOf(GetTempID(grid)) has the name, description and picture; equipIcon(grid) makes the icon.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/Base/modes.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/equip.h"
#include "game/serverDB/item.h"

namespace equipment {

/// A piece and its row of `equipt`. Use it only as a parameter type: it refers to the record, so it must not
/// be stored. If the piece does not exist, all its properties are 0 or "".
struct Piece {
    Piece(Grid grid) : Piece(server_equipDB->get(grid)) {}
    Piece(const EquipRecord& record) : record(record), row(table("equipt").getDataById(record.TempID)) {}

    const EquipRecord& record;
    TableRow row;
};

inline constexpr Position guardianPosition{6};
inline constexpr int slotCount = 6;
inline constexpr Slot firstTreasureSlot{5};

inline bool CheckBHaveEquipByGrid(Grid grid) { return server_equipDB->find(grid); }
inline EquipId GetTempID(Piece piece) { return piece.record.TempID; }
inline E_BAGITEM_TYPE GetTypeByGrid(Piece piece) { return piece.row.id<E_BAGITEM_TYPE>("Type"); }
/// The slot that a piece fits; empty for spirit treasures, which fit every slot of the guardian.
inline Slot GetExampleByGrid(Piece piece) { return piece.row.id<Slot>("Example"); }
inline std::string_view GetEquipNameByGrid(Piece piece) { return piece.row.text("Name"); }
inline std::string_view GetTipsByGrid(Piece piece) { return piece.row.text("Tips"); }
inline Count GetSellPriceByGrid(Piece piece) { return piece.row.number("Sell"); }
/// A piece's grade: the level that its wearer needs.
inline int GetColorLvByGrid(Piece piece) { return int(piece.row.number("Level")); }
inline int GetColorByGrid(Piece piece) { return int(piece.row.number("Color")); }
/// A piece's strengthen level. If the server sent a negative level, returns 0, except for spirit treasures.
int GetCurLvByGird(Piece piece);
/// The stars of a treasure; for other equipment, how often it was reforged.
inline int GetStarLvByGrid(Piece piece) { return piece.record.xilianTimes; }

/// Whether a piece is worn at a position of the formation.
bool CheckBEquipedByGird(Grid grid);
/// The name of the general who wears a piece; nullopt if none of the lord's generals does.
std::optional<std::string> GetEquipedName(Grid grid);

/// The tab that lists a piece: if it is worn, the tab for worn pieces, otherwise the tab for its kind.
ENUM_TYPE_BOX boxOf(Piece piece);
/// The pieces of a tab in the server's order.
std::vector<Grid> GetTableDataByType(ENUM_TYPE_BOX box);
/// The pieces on a tab of the bag, the best first. Empty for ENUM_TYPE_BOX_EQUIPED, because the bag has no
/// tab for worn pieces.
std::vector<Grid> GetEquipDataByType(ENUM_TYPE_BOX box);

/// What the list of equipment is opened for.
struct Purpose {
    ENUM_EQUIP_LAYER_OPRATER_TYPE mode = ENUM_EQUIP_LAYER_OPRATER_TYPE_LIST;
    Grid target = {};       ///< the treasure to which others are fed
    Position position = {}; ///< the position of the formation whose `slot` is to be filled
    Slot slot = {};
};
/// The pieces of a tab that suit the purpose, the best first. When the player chooses food for a treasure,
/// the poorest come first. Worn pieces are in the order of their positions.
std::vector<Grid> GetListDataByType(ENUM_TYPE_BOX box, const Purpose& purpose = {});

/// The previous (`step` -1) or next piece (1) on a tab, in the server's order; empty at the ends. On the tab
/// for worn pieces, pieces of another kind than `grid` are skipped.
Grid pageFrom(Grid grid, ENUM_TYPE_BOX box, int step);

} // namespace equipment
