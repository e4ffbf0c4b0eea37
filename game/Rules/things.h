// What the design tables tell of anything that a lord can own, win or meet, by its id:
//
//     thing(ItemId(208)).name       "经验丹"
//     thing(coins::gold).picture    the path of its icon
#pragma once

#include <string_view>

#include "game/Base/ids.h"
#include "game/serverDB/item.h"

struct MainDataRecord;

/// The currencies that code speaks of: rows of `coin`.
namespace coins {
inline constexpr CoinId silver{1}, gold{2}, stamina{3}, endurance{4};
inline constexpr CoinId lordExp{5}, generalExp{6}, contestFame{9}, starSouls{17};
inline constexpr CoinId contribution{10}, legionFunds{13};
inline constexpr CoinId countryExp{12}, countryExpByLegion{14};
} // namespace coins

struct Thing {
    std::string_view name, description;
    std::string_view picture; ///< a path of the game; "" when it has none
    int quality = 1;          ///< 1 to 7: the colour of its frame; 0: its picture has its own
    E_BAGITEM_TYPE kind = E_BAGITEM_TYPE_NONE;

    /// Something is made of several of these.
    bool piece() const {
        return kind == E_BAGITEM_TYPE_EQUIPFRAGMENT || kind == E_BAGITEM_TYPE_GENERALFRAGMENT;
    }
    /// It lies in the bag of equipment, not in that of items.
    bool equipment() const { return kind >= E_BAGITEM_TYPE_EQUIP && kind <= E_BAGITEM_TYPE_LINGBAO; }
};

Thing thing(ItemId item); ///< any object: equipment and generals have rows among the items
Thing thing(EquipId equip);
Thing thing(GeneralId general); ///< with his head
Thing thing(MonsterId monster); ///< with its head
Thing thing(CoinId coin);

/// The path of a picture that tables and servers name by number.
std::string_view picture(ImageId image);

/// A currency's small picture without a frame, for prices and bars.
std::string_view glyph(CoinId coin);
/// Where a lord's record holds a currency; nullptr for a currency that is not the lord's own.
Count MainDataRecord::*purseOf(CoinId coin);
/// How much the lord has of a currency.
Count GetCoinNum(CoinId coin);

/// Picture and short name of a bonus (EQUIP_TYPE_ENUM); "" for those that are never shown.
std::string_view GetIconPath(int attribute);
std::string_view GetIconName(int attribute);
