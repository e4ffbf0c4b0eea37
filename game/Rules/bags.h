// Whether the lord's bags have room. A stack takes one slot, however large it is; worn equipment takes slots
// too.
//
//     if (!checkRoom({Bag::Items, Bag::Equipment})) return;
#pragma once

#include <initializer_list>

bool BagItemIsFull();
bool BagEquipIsFull();
bool BagWJIsFull();

enum class Bag { Items, Equipment, Generals };
/// Whether all of these bags have room; if not, tells the player to tidy up.
bool checkRoom(std::initializer_list<Bag> bags = {Bag::Items, Bag::Equipment, Bag::Generals});
