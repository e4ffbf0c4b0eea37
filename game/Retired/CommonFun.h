// Calculations, lookups and checks that no screen uses any more.
#pragma once

#include <span>

#include "engine/richtext.h"
#include "game/serverDB/matrix.h"

namespace retired {

/// The total price of `count` items. The first costs `price`; the price then rises from item to item, as set
/// in `goods`. Returns 0 if the price is in silver or gold and the lord cannot pay it.
Count ShopItemValue(ShopId shop, ItemId item, Count count, Count price);

enum class Owned { Item = 0, General = 15, Equipment = 16 };
/// For `Item`: how many of this item the lord has. For `General`: 1 if the lord has any of this item,
/// otherwise 0. For `Equipment`: how many pieces the lord has of the equipment that this item turns into. The
/// piece that is being improved is not counted; `improved` says which equipment it is.
Count getItemsNum(ItemId item, Owned kind, EquipId improved = {});

/// Sorts a formation and gives its slots new positions. The returned list begins with the generals, the one
/// with the longest reach first. The guardian keeps position 6, the generals get the positions just before
/// it, and the slots without a general get the positions from 1 on. For example, three generals get the
/// positions 3 to 5, and the two other slots 1 and 2.
std::vector<MatrixSlot> DisSort(std::vector<MatrixSlot> formation);

struct Control {
    engine::Node* control;
    float off_x = 0, off_y = 0;
};
/// Adds each widget's offset to its position, and subtracts the origin of the visible area.
void PControlPos(std::span<const Control> controls);

/// The number of line breaks in a text.
int getRowsNum(const engine::RichText& text);
/// The height of the last element of a text.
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
/// Whether `count` items of a stack can be used, or why not. The current bag uses decideUse() instead.
Return_ID Check_Use_BagItem(Grid stack, Count count);

} // namespace retired
