// What there is to know about one piece of equipment, and the lists in which the pieces are shown.
//
//     GetCurLvByGird(grid)      of a piece in the lord's bag
//     GetCurLvByGird(record)    of anybody's: the server asks so
//
// Name, description and picture are thing(GetTempID(grid)); the icon is equipIcon(grid).
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/Base/modes.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/equip.h"
#include "game/serverDB/item.h"

namespace equipment {

/// A piece with its row of `equipt`, for the length of a call. One that is not there answers 0 and "".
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
/// The slot that it fits; none for what the guardian wears, in any of his.
inline Slot GetExampleByGrid(Piece piece) { return piece.row.id<Slot>("Example"); }
inline std::string_view GetEquipNameByGrid(Piece piece) { return piece.row.text("Name"); }
inline std::string_view GetTipsByGrid(Piece piece) { return piece.row.text("Tips"); }
inline Count GetSellPriceByGrid(Piece piece) { return piece.row.number("Sell"); }
/// Its grade: the level that its wearer needs.
inline int GetColorLvByGrid(Piece piece) { return int(piece.row.number("Level")); }
inline int GetColorByGrid(Piece piece) { return int(piece.row.number("Color")); }
/// How far it is strengthened. Only a guardian's piece can read -1.
int GetCurLvByGird(Piece piece);
/// The stars of a treasure; of equipment, how often it was reforged.
inline int GetStarLvByGrid(Piece piece) { return piece.record.xilianTimes; }

/// Some position of the formation holds it.
bool CheckBEquipedByGird(Grid grid);
/// The name of the general who wears it; nothing when none of the lord's generals does.
std::optional<std::string> GetEquipedName(Grid grid);

/// The tab on which a piece is listed: that of its kind, unless it has a wearer.
ENUM_TYPE_BOX boxOf(Piece piece);
/// The pieces of a tab in the server's order.
std::vector<Grid> GetTableDataByType(ENUM_TYPE_BOX box);
/// The bag's tabs of equipment, treasures and guardian's pieces: the best first.
std::vector<Grid> GetEquipDataByType(ENUM_TYPE_BOX box);

/// What a list is opened for.
struct Purpose {
    ENUM_EQUIP_LAYER_OPRATER_TYPE mode = ENUM_EQUIP_LAYER_OPRATER_TYPE_LIST;
    Grid target = {};       ///< the treasure that is to be fed
    Position position = {}; ///< the place that is to be filled
    Slot slot = {};
};
/// The pieces of a tab that serve: the best first, but of food the poorest, and worn ones by their places.
std::vector<Grid> GetListDataByType(ENUM_TYPE_BOX box, const Purpose& purpose = {});

/// Where paging leads from a piece, by -1 or 1; none at the ends. Among worn pieces it keeps to one kind.
Grid pageFrom(Grid grid, ENUM_TYPE_BOX box, int step);

} // namespace equipment
