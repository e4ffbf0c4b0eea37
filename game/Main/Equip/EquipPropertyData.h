// The attributes that equipment gives: a piece's own, those that strengthening unlocks, those of a treasure's
// stars, the bonuses of reforging, and those of a suit (a set of four pieces). The screens show them, and the
// built-in server adds them up.
#pragma once

#include <span>

#include "game/Main/Equip/EquipListData.h"

namespace equipment {

/// An attribute of a piece: a row of `attribute`, with its value at a level.
struct Bonus {
    Bonus() = default;
    /// At level 0, the value comes from the table `attribute`; from level 1 on, from `attributincremental`.
    explicit Bonus(Count attribute, int level = 0);
    explicit operator bool() const { return !name.empty(); }

    int type = -1; ///< EQUIP_TYPE_ENUM
    std::string_view name;
    std::string_view des; ///< name and value at level 0: "攻击+30"
    double value = 0;
    bool share = false; ///< whether the value is a fraction of the wearer's own value

    /// "30" or "5%".
    std::string text() const;
};
/// "+30" or "+5%".
inline std::string GetStrValueBase(const Bonus& bonus) { return "+" + bonus.text(); }

/// A piece's own attributes at a strengthen level.
std::vector<Bonus> GetBaseInfo(Piece piece, int level);
/// The additional attributes of a treasure with this many stars.
std::vector<Bonus> GetXLInfo(Piece piece, int stars);
/// How much a piece's own attributes grow from one level to another.
std::vector<Bonus> GetValueByLvID(Piece piece, int from, int to);
/// How much a treasure's additional attributes grow from one number of stars to another.
std::vector<Bonus> GetValueRefineByLvID(Piece piece, int from, int to);

/// An attribute that is unlocked by a strengthen level.
struct Unlock {
    int f_lv = 0;
    Bonus bonus;
};
/// All attributes that strengthening can unlock for a piece, whether they are unlocked or not: four, or none.
std::vector<Unlock> GetUnLockValueInfo(Piece piece);
/// The attributes that a piece has unlocked so far. Attributes of the same type as the first one are not
/// listed separately: their values are added to it.
std::vector<Bonus> GetUnLockInfo(Piece piece);
/// The description of the last attribute that a piece has unlocked when it reaches `level`; "" if there is
/// none.
std::string_view GetUnlockDesByGridLv(Piece piece, int level);

inline SuitId GetSuitID(Piece piece) { return piece.row.id<SuitId>("SuitID"); }
std::string_view GetSuitNameByGird(Piece piece);

struct SuitPiece {
    EquipId equip;
    bool bLive = false; ///< whether the piece is worn
};
/// The four pieces of a suit, and whether each of them is in `worn`, the equipment of one general.
std::vector<SuitPiece> GetSuitInfo(SuitId suit, std::span<const EquipId> worn);
/// The four pieces of the suit to which the piece `grid` belongs, and whether the general who wears `grid`
/// wears each of them too.
std::vector<SuitPiece> GetSuitInfoByGrid(Grid grid);

struct SuitBonus {
    int sid = 0; ///< how many pieces have to be worn for this bonus
    bool bLive = false;
    std::vector<Bonus> bonuses;
};
/// The bonuses for wearing two, three and four pieces.
std::vector<SuitBonus> GetSuitLiveInfo(SuitId suit, std::span<const SuitPiece> pieces);

/// All bonuses that a general gets from his equipment.
std::vector<Bonus> bonusesOf(std::span<const EquipRecord> worn);

} // namespace equipment
