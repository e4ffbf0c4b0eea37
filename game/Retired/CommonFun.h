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
/// For `Item`: how many of this item the lord has. For `General`: 1 if he has the item, otherwise 0. For
/// `Equipment`: how many pieces he has of the equipment that the item turns into. `worked` is the kind of a
/// piece that is being improved; this piece is not counted.
Count getItemsNum(ItemId item, Owned kind, EquipId worked = {});

/// Sorts a formation and renumbers its positions. The generals come first in the list, by reach (longest
/// first), and get the last positions up to 5. Slots without a general get the positions from 1. The guardian
/// keeps position 6.
std::vector<MatrixSlot> DisSort(std::vector<MatrixSlot> formation);

struct Control {
    engine::Node* control;
    float off_x = 0, off_y = 0;
};
/// Moves each widget by its offset, minus the origin of the visible area.
void PControlPos(std::span<const Control> controls);

/// The number of line breaks in a text, and the height of its last element.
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
/// Whether `count` items of a stack can be used, or why not. Today the server decides this.
Return_ID Check_Use_BagItem(Grid stack, Count count);

} // namespace retired
