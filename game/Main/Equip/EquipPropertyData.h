// What a piece gives its wearer: its own attributes, those that strengthening unlocks, those of a treasure's
// stars, and those of a suit. The screens show them, and the server adds them up.
#pragma once

#include <span>

#include "game/Main/Equip/EquipListData.h"

namespace equipment {

/// A row of `attribute` at a level.
struct Bonus {
    Bonus() = default;
    /// Below level 1 it has the row's own value.
    explicit Bonus(Count attribute, int level = 0);
    explicit operator bool() const { return !name.empty(); }

    int type = -1; ///< EQUIP_TYPE_ENUM
    std::string_view name;
    std::string_view des; ///< name and value at level 0: "攻击+30"
    double value = 0;
    bool share = false; ///< the value is a fraction of what the wearer has

    /// "30" or "5%".
    std::string text() const;
};
/// "+30" or "+5%".
inline std::string GetStrValueBase(const Bonus& bonus) { return "+" + bonus.text(); }

/// Its own attributes at a strengthen level, and a treasure's at so many stars.
std::vector<Bonus> GetBaseInfo(Piece piece, int level);
std::vector<Bonus> GetXLInfo(Piece piece, int stars);
/// What these gain from one level or star to another.
std::vector<Bonus> GetValueByLvID(Piece piece, int from, int to);
std::vector<Bonus> GetValueRefineByLvID(Piece piece, int from, int to);

/// An attribute that comes with a strengthen level.
struct Unlock {
    int f_lv = 0;
    Bonus bonus;
};
/// All that a piece has, reached or not: four, or none.
std::vector<Unlock> GetUnLockValueInfo(Piece piece);
/// Those that its level has reached. What is of the first one's type is added to that.
std::vector<Bonus> GetUnLockInfo(Piece piece);
/// The words of the last one that a level has reached, or "".
std::string_view GetUnlockDesByGridLv(Piece piece, int level);

inline SuitId GetSuitID(Piece piece) { return piece.row.id<SuitId>("SuitID"); }
std::string_view GetSuitNameByGird(Piece piece);

struct SuitPiece {
    EquipId equip;
    bool bLive = false; ///< it is worn
};
/// The four pieces of a suit beside what one general wears.
std::vector<SuitPiece> GetSuitInfo(SuitId suit, std::span<const EquipId> worn);
/// The same for the suit and the wearer of one of the lord's pieces.
std::vector<SuitPiece> GetSuitInfoByGrid(Grid grid);

struct SuitBonus {
    int sid = 0; ///< so many pieces make it count
    bool bLive = false;
    std::vector<Bonus> bonuses;
};
/// What two, three and four pieces give.
std::vector<SuitBonus> GetSuitLiveInfo(SuitId suit, std::span<const SuitPiece> pieces);

/// Everything that a general has of what he wears.
std::vector<Bonus> bonusesOf(std::span<const EquipRecord> worn);

} // namespace equipment
