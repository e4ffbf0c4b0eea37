// Arguments that a feature passes when it opens a screen of another feature.
#pragma once

#include <array>

/// The corner of an icon at which its description bubble is shown.
enum class TipPosType { LeftTop = 1, RightTop = 2, RightBottom = 3, LeftBottom = 4 };

/// Not used. Tabs for training a general: level, pills, destiny, relations, attributes.
enum class GeneralOptType { Update = 1, DanYao = 2, Fate = 3, Relation = 4, Attribute = 5 };

/// Where the details of a piece of equipment were opened: in the equipment list, the formation or the bag.
enum E_LAYER_TYPE { E_LAYER_TYPE_EQUIP = 0, E_LAYER_TYPE_ZHENRONG = 1, E_LAYER_TYPE_ITEM = 2 };
/// What the player is going to improve: ordinary equipment, a treasure or a spirit treasure.
enum E_LAYER_OPERATER {
    E_LAYER_OPERATER_EQUIP = 1,
    E_LAYER_OPERATER_TREASURE = 2,
    E_LAYER_OPERATER_LINGBAO = 3
};
/// How the player is going to improve equipment: by strengthening, or by reforging (treasures: refining).
enum E_OPERATER { E_OPERATER_STRENGTHEN = 1, E_OPERATER_XILIAN = 2 };
/// Why the list of equipment is opened: to browse, to choose treasures as material, or to choose equipment
/// for a position of the formation.
enum ENUM_EQUIP_LAYER_OPRATER_TYPE {
    ENUM_EQUIP_LAYER_OPRATER_TYPE_LIST = 1,
    ENUM_EQUIP_LAYER_OPRATER_TYPE_TREASURE_SLECTED = 2,
    ENUM_EQUIP_LAYER_OPRATER_TYPE_MATRIX_EQUIP = 3,
};

/// Tabs of the bag and the equipment screens, from 1, and their captions: ENUM_STRING[tab].
enum ENUM_TYPE_BOX {
    ENUM_TYPE_BOX_EQUIPED = 1,
    ENUM_TYPE_BOX_EQUIP,
    ENUM_TYPE_BOX_TREASURE,
    ENUM_TYPE_BOX_LINGBAO,
    ENUM_TYPE_BOX_QH,
    ENUM_TYPE_BOX_XL,
    ENUM_TYPE_BOX_JL,
    ENUM_TYPE_BOX_XH,
    ENUM_TYPE_BOX_SP,
    ENUM_TYPE_BOX_JH,
};
inline constexpr std::array ENUM_STRING{
    "", "已装备", "装备", "宝物", "灵宝", "强化", "洗炼", "精炼", "消耗品", "碎片", "将魂"};

/// Tabs of the legion finder: join, find, create.
enum E_Corps_Type { E_Corps_Add = 1, E_Corps_Find = 2, E_Corps_Create = 3 };
