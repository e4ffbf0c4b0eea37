// Whether the lord has room for more. Stacks count, not what is in them; worn equipment counts too.
//
//     if (!roomOrTold({Bag::Items, Bag::Equipment})) return;
#pragma once

#include <initializer_list>

bool BagItemIsFull();
bool BagEquipIsFull();
bool BagWJIsFull();

enum class Bag { Items, Equipment, Generals };
/// There is room in all of these; if not, the lord is told to tidy up.
bool roomOrTold(std::initializer_list<Bag> bags = {Bag::Items, Bag::Equipment, Bag::Generals});
