// The client checks for room before it sends a request, so that a player with full bags is told at once. The
// server checks too, but its refusal arrives only after he has made his choice and waited.
#include "game/Rules/bags.h"

#include <algorithm>

#include "game/Base/kinds.h"
#include "game/Rules/say.h"
#include "game/serverDB/equip.h"
#include "game/serverDB/general.h"
#include "game/serverDB/item.h"

bool BagItemIsFull() { return server_itemDB->size() >= MAX_BAG_ITME_COUNT; }
bool BagEquipIsFull() { return server_equipDB->size() >= MAX_BAG_EQUIP_COUNT; }
bool BagWJIsFull() { return server_generalDB->size() >= MAX_BAG_WJ_COUNT; }

bool checkRoom(std::initializer_list<Bag> bags) {
    constexpr TipId bagIsFull{503};
    auto full = [](Bag bag) {
        return bag == Bag::Items ? BagItemIsFull() : bag == Bag::Equipment ? BagEquipIsFull() : BagWJIsFull();
    };
    if (std::ranges::none_of(bags, full)) return true;
    ShowCommonTips(bagIsFull);
    return false;
}
