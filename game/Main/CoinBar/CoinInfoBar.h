// The bar of currencies at the top of the city and of the screens that spend them. It updates itself and is
// removed with its screen.
//
//     AddCoinBar(*this, EnumLayerType_Item);
#pragma once

#include <string>

#include "engine/node.h"
#include "game/Base/ids.h"

/// The screen that a currency bar belongs to: a row of `coinshow`, which lists the currencies on the bar.
enum EnumLayerType {
    EnumLayerType_Main = 1,
    EnumLayerType_War,
    EnumLayerType_ReCharge,
    EnumLayerType_PalyerInfo,
    EnumLayerType_GrogShop,
    EnumLayerType_Sign,
    EnumLayerType_Pata,
    EnumLayerType_Shop = 9,
    EnumLayerType_Mail,
    EnumLayerType_Copy,
    EnumLayerType_Rank,
    EnumLayerType_Biwu,
    EnumLayerType_Dobk,
    EnumLayerType_Matrix,
    EnumLayerType_General,
    EnumLayerType_ZhuJiang_PeiYang,
    EnumLayerType_ZhuJiang_YuanFen,
    EnumLayerType_ZhuJiang_ShuXing,
    EnumLayerType_General_PeiYang,
    EnumLayerType_General_YuanFen,
    EnumLayerType_General_ShuXing,
    EnumLayerType_Equip,
    EnumLayerType_Treasure,
    EnumLayerType_LingBao,
    EnumLayerType_EquipQH,
    EnumLayerType_EquipXiLian,
    EnumLayerType_TreasureQH,
    EnumLayerType_TreasureJL,
    EnumLayerType_Item,
    EnumLayerType_Log,
    EnumLayerType_CreateCrops,
    EnumLayerType_ShopBiWu,
};

/// Adds a bar to a screen, replacing the one that it has.
void AddCoinBar(engine::Node& screen, EnumLayerType kind);

// The legion's currency bar also uses everything below.
inline constexpr engine::Vec barPlace{260, 590};
/// Writes a number as "1,286,400".
std::string withCommas(Count count);
/// Makes taps on a column of the bar show an explanation below it. `id` is a currency or, if `power` is set,
/// a kind of power (1: the lord's, 2: his legion's).
void explainOnTap(engine::Node& column, bool power, Count id);
/// Plays a light effect on the icon of silver or gold.
void shine(engine::Node& icon, CoinId coin);
