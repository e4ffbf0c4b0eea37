// Enums that no screen uses at present. Their values are fixed by the design of the game.
#pragma once

enum class HeroType { good, famous, god };
enum class RoleJobType { Warrior = 1, Mage, Archer };

enum E_ITEM_TYPE { E_ITEM_TYPE_XIAOHAO = 1, E_ITEM_TYPE_SUIPIAN, E_ITEM_TYPE_JIANGHUN };
enum E_SMITHY_TYPE {
    E_SMITHY_EQUIPREBORN = 1,
    E_SMITHY_WUJIANGINHERIT,
    E_SMITHY_EQUIPREFINING,
    E_SMITHY_SOULREFINING,
};
enum TIPS_TYPE {
    TIPS_TYPE_NONE,
    TIPS_TYPE_GERNERAL,
    TIPS_TYPE_EQUIP,
    TIPS_TYPE_ITEM,
    TIPS_TYPE_PLAYER,
    TIPS_TYPE_MAIL,
    TIPS_TYPE_CHAT,
    TIPS_TYPE_PATA,
};
/// Stamina and endurance have the same value. This is not a typing error.
enum ENUM_ATTR_TIME { ENUM_ATTR_TIME_NAILI = 1, ENUM_ATTR_TIME_TILI = 1 };
