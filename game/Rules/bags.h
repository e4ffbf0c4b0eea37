// Whether the lord's bags have room. A stack takes one slot, however large it is; worn equipment takes slots
// too.
//
//     if (!roomOrTold({Bag::Items, Bag::Equipment})) return;
#pragma once

#include <initializer_list>

bool BagItemIsFull();
bool BagEquipIsFull();
bool BagWJIsFull();

enum class Bag { Items, Equipment, Generals };
/// Whether all of these bags have room; if not, tells the player to tidy up.
bool roomOrTold(std::initializer_list<Bag> bags = {Bag::Items, Bag::Equipment, Bag::Generals});
