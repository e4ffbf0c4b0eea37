// Drawing functions shared by the equipment screens.
#pragma once

#include "game/Base/kinds.h"
#include "game/Base/life.h"
#include "game/Common/view.h"
#include "game/Main/Equip/EquipListData.h"

namespace equipment {

/// Opacity of attributes that are not active yet.
inline constexpr float dimmed = 205;

/// Draws the records on a panel's children, whose tags count from 1, and hides the children left over.
template <class Records, class Draw>
void fillRows(engine::Node& panel, const Records& records, Draw draw) {
    for (std::size_t place = 0; engine::Node* row = panel.child(int(place) + 1); ++place) {
        row->visible = place < records.size();
        if (row->visible) draw(View(*row), records[place]);
    }
}

/// Draws a piece as it looks at `level`, on a view that includes the layout EquipCard.
void drawCard(View card, Grid grid, int level);
/// Draws the four attributes that strengthening unlocks, dimmed if they need more than this level.
void drawUnlocks(engine::Node& panel, Grid grid, int level);
/// Lights the first `stars` stars of a panel.
void CheckStarLv(engine::Node& panel, int stars);
/// While a function is locked, marks its button with the VIP level that unlocks it.
void markWhileLocked(Life& life, engine::Node& button, enumVIPFunction function);

} // namespace equipment
