// What the screens of equipment draw alike.
#pragma once

#include "game/Base/kinds.h"
#include "game/Common/view.h"
#include "game/Main/Equip/EquipListData.h"

namespace equipment {

/// The opacity of what is not reached yet.
inline constexpr float dimmed = 205;

/// A panel has a child for each record under the tags from 1; those that are left over are hidden.
template <class Records, class Draw>
void fillRows(engine::Node& panel, const Records& records, Draw draw) {
    for (std::size_t place = 0; engine::Node* row = panel.child(int(place) + 1); ++place) {
        row->visible = place < records.size();
        if (row->visible) draw(View(*row), records[place]);
    }
}

/// The layout EquipCard, with the piece at this level.
void drawCard(View card, Grid grid, int level);
/// Its four unlocks as they stand at this level.
void drawUnlocks(engine::Node& panel, Grid grid, int level);
/// Lights so many of a panel's stars.
void CheckStarLv(engine::Node& panel, int stars);
/// Puts the VIP level that opens a function on its button, if it is closed.
void markIfLocked(engine::Node& button, enumVIPFunction function);

} // namespace equipment
