// Names, descriptions and pictures of everything that a lord can own, win or meet, from the design tables:
//
//     infoOf(ItemId(208)).name      "经验丹"
//     infoOf(coins::gold).picture   the path of its icon
#pragma once

#include <string_view>

#include "game/Base/ids.h"
#include "game/serverDB/item.h"

struct MainDataRecord;

/// The currencies that code refers to: rows of `coin`.
namespace coins {
inline constexpr CoinId silver{1}, gold{2}, stamina{3}, endurance{4};
inline constexpr CoinId lordExp{5}, generalExp{6}, treasureExp{8}, starSouls{17};
inline constexpr CoinId contestFame{9}, warFame{11}, contribution{10}, legionFunds{13};
inline constexpr CoinId countryExp{12}, countryExpByLegion{14};
} // namespace coins

struct ThingInfo {
    std::string_view name, description;
    std::string_view picture; ///< the picture's path; "" if there is no picture
    int quality = 1;          ///< 1 to 7: the colour of the frame; 0: the picture has a frame of its own
    E_BAGITEM_TYPE kind = E_BAGITEM_TYPE_NONE;

    /// Whether it is a fragment: several of them make one object.
    bool isFragment() const {
        return kind == E_BAGITEM_TYPE_EQUIPFRAGMENT || kind == E_BAGITEM_TYPE_GENERALFRAGMENT;
    }
    /// Whether it is kept in the equipment bag, not in the item bag.
    bool isEquipment() const { return kind >= E_BAGITEM_TYPE_EQUIP && kind <= E_BAGITEM_TYPE_LINGBAO; }
};

ThingInfo infoOf(ItemId item); ///< any object: equipment and generals have rows in `item` too
ThingInfo infoOf(EquipId equip);
ThingInfo infoOf(GeneralId general); ///< the picture is his portrait
ThingInfo infoOf(MonsterId monster); ///< the picture is its portrait
ThingInfo infoOf(CoinId coin);

/// The path of a picture that tables and servers refer to by its id.
std::string_view picture(ImageId image);

/// A currency's small picture without a frame, for prices and bars.
std::string_view smallIcon(CoinId coin);
/// The member of a lord's record that holds a currency; nullptr if the record has none for it.
Count MainDataRecord::* purseOf(CoinId coin);
/// How much the lord has of a currency; for `legionFunds`, how much his legion has.
Count GetCoinNum(CoinId coin);
/// How many of an object the lord has, worn equipment included; for a general, 1 or 0.
Count numberOwned(ItemId item);

/// Picture and short name of an attribute (EQUIP_TYPE_ENUM); "" if it is never shown.
std::string_view GetIconPath(int attribute);
std::string_view GetIconName(int attribute);
