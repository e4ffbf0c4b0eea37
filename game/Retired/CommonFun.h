// Sums, look-ups and checks that no screen asks for any more.
#pragma once

#include <span>

#include "engine/richtext.h"
#include "game/serverDB/matrix.h"

namespace retired {

/// For so many from a first price, which rises as the shop's row says; 0 when the lord cannot pay that in
/// silver or gold.
Count ShopItemValue(ShopId shop, ItemId item, Count count, Count price);

enum class Owned { Item = 0, General = 15, Equipment = 16 };
/// How many the lord has of what an item stands for. Of the `worked` equipment one piece is not counted.
Count getItemsNum(ItemId item, Owned kind, EquipId worked = {});

/// The generals on the last positions, the longest reach first; the empty places before them, the guardian
/// where he was.
std::vector<MatrixSlot> DisSort(std::vector<MatrixSlot> formation);

struct Control {
    engine::Node* control;
    float off_x = 0, off_y = 0;
};
/// Moves widgets by their offsets, and against the visible origin.
void PControlPos(std::span<const Control> controls);

/// How often a text goes on in another line, and the height of the last thing in it.
int getRowsNum(const engine::RichText& text);
float getRowsHeight(const engine::RichText& text);

enum Return_ID {
    Return_ID_Success = 1,
    Return_ID_Fail = 0,
    Return_ID_Error_Null = -1,
    Return_ID_Error_Money = -2,
    Return_ID_Error_Key = -3,
    Return_ID_Error_General = -4,
    Return_ID_Error_NeedNum = -5,
    Return_ID_Error_MAXLEVEL = -6,
};
/// Whether so many of a stack could be used. Today the server says so.
Return_ID Check_Use_BagItem(Grid stack, Count count);

} // namespace retired
