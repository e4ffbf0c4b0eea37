// Enums that several features share, with the values that tables and servers use.
#pragma once

#include <array>

#include "game/Base/ids.h"

// Generals and monsters.
/// `Type` in the table `general`: an ordinary general, a guardian, the lord himself.
enum class GeneralType { General = 4, HuFa = 5, Main = 10 };
inline constexpr GeneralId ID_MAN{80011}, ID_GIRL{81011}; ///< the general of a new lord: male, female
enum class GeneralPos { All = 0, Front = 1, Middle = 2, Behind = 3 };
enum class MonsterType { Solider = 1, Genereal = 2 };
/// Points of the campaign. A big one also shows its name and its boss.
enum class PointType { Small = 1, Big = 2 };

// Costs and rewards. The same number can mean another currency in ConsumeType, CoinType and PubType.
enum class ConsumeType {
    Item,
    Sliver,
    Gold,
    Tili,
    Naili,
    MainGenExp,
    GenExp,
    HuFaExp,
    BaoWuExp,
    JunGongCoin,
    FamilyCoin,
    FriendCoin,
    JunGongPre,
    FamilyPre,
    FriendPre,
    General,
    Equip,
    XingHun,
};
inline constexpr std::array ConsumeTypeName{
    "道具",   "银币",   "元宝",   "鸡腿",     "令旗",     "主将经验", "武将经验", "护法经验", "宝物经验",
    "军工币", "家族币", "好友币", "军功声望", "家族声望", "好友声望", "武将",     "装备",     "星魂"};
/// The currency of a price in a shop.
enum class CoinType { Sliver = 1, Gold = 2, PVP = 3, Family = 4, BiWuMoney = 9, CorpsPri = 10 };
enum class PubType { Sliver = 0, Gold = 1 }; ///< the currency of a draw in the tavern

/// The attributes of a fighter that equipment can raise.
enum EQUIP_TYPE_ENUM {
    ARRTRIBUTE_TYPE_HP,
    ARRTRIBUTE_TYPE_ATTACK,
    ARRTRIBUTE_TYPE_PHYDEF,
    ARRTRIBUTE_TYPE_MAGICDEF,
    ARRTRIBUTE_TYPE_DODGE,
    ARRTRIBUTE_TYPE_HIT, ///< critical hits
    ARRTRIBUTE_TYPE_SHIPO,
    ARRTRIBUTE_TYPE_ENGINE,
    ARRTRIBUTE_TYPE_HPRECOVER,
    ARRTRIBUTE_TYPE_ENGINERECOVER,
    ARRTRIBUTE_TYPE_WULI,
    ARRTRIBUTE_TYPE_WISDOM,
    ARRTRIBUTE_TYPE_STRENGTH,
    ARRTRIBUTE_TYPE_ANGER,
    ARRTRIBUTE_TYPE_ADD_GONGJI,
    ARRTRIBUTE_TYPE_ADD_FANGYU,
};

// The country war.
enum TEAM_TYPE { TEAM_TYPE_ATK = 1, TEAM_TYPE_DEFENCE = 2 }; ///< the sides of a siege
inline constexpr int CITYWAR_TIME = 2; ///< a round of a siege is shown for at least this many seconds
/// Not used. Which border of the war map an area touches, if any.
enum class City_Area {
    NoEff_Top = 1,
    NoEff_Bottom,
    NoEff_Left,
    NoEff_Right,
    NoEff_Left_Bottom,
    NoEff_Left_Top,
    NoEff_Right_Bottom,
    NoEff_Right_Top,
    Eff_Normal,
};

// Limits of a lord's bags and level.
inline constexpr int MAX_BAG_ITME_COUNT = 240, MAX_BAG_EQUIP_COUNT = 240, MAX_BAG_WJ_COUNT = 144;
inline constexpr int MAX_PLAYER_LEVEL = 100;

/// Features that the lord's level or VIP level unlocks: rows of `vipfunction`.
enum enumVIPFunction {
    eVipFunction_1 = 1,   ///< ten sweeps of a campaign point at once
    eVipFunction_3 = 3,   ///< the largest of the three donations to the legion
    eVipFunction_4 = 4,   ///< the best of the three meals in the legion's mess hall
    eVipFunction_5 = 5,   ///< the second mercenary
    eVipFunction_6 = 6,   ///< the third mercenary
    eVipFunction_7 = 7,   ///< automatic strengthening of equipment
    eVipFunction_8 = 8,   ///< the second method of reforging
    eVipFunction_9 = 9,   ///< the third method of reforging
    eVipFunction_10 = 10, ///< ten plunders at once
    eVipFunction_11 = 11, ///< buying more attempts: normal campaign
    eVipFunction_12 = 12, ///< buying more attempts: elite campaign
    eVipFunction_13 = 13, ///< buying more attempts: activity dungeons
    eVipFunction_14 = 14, ///< buying more resets of the tower
    eVipFunction_15 = 15, ///< buying more attempts: contest
    eVipFunction_16 = 16, ///< buying more donations to the legion
    eVipFunction_17 = 17, ///< buying more meals in the mess hall
    eVipFunction_18 = 18, ///< a larger harvest from the divine tree
    eVipFunction_19 = 19, ///< paying to skip the pause between contests
    eVipFunction_20 = 20, ///< buying more legion missions
    eVipFunction_21 = 21, ///< reforging equipment
    eVipFunction_22 = 22, ///< refining treasures
    eVipFunction_23 = 23, ///< pills for generals
    eVipFunction_24 = 24, ///< destiny stars
    eVipFunction_25 = 25, ///< the legion
    eVipFunction_26 = 26, ///< the country war
    eVipFunction_27 = 27, ///< the contest
    eVipFunction_28 = 28, ///< plundering
};
