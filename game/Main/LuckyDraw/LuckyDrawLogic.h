// The price of a draw in the tavern, and the layout of its results. The built-in server charges by the same
// rules.
#pragma once

#include <string>
#include <vector>

#include "engine/geometry.h"
#include "game/Base/kinds.h"
#include "game/serverDB/DataTable.h"
#include "game/serverDB/lord.h"
#include "game/serverDB/luckydraw.h"

namespace tavern {

inline constexpr int oneDraw = 1, tenDraws = 10;

/// The row of `pub` for a lord of this level.
int GetPubIndex(PubType type, int level);
inline TableRow rowOf(PubType type, int level) { return table("pub").getDataById(GetPubIndex(type, level)); }

struct Price {
    bool enough = false;
    double price = 0; ///< may be a fraction after the discount for ten draws
};
/// The price of one draw if `count` is 1; for any other `count`, the price of ten draws.
Price GetConsumeResult(PubType type, int count, const MainDataRecord& lord);

/// The currency of one of the two types of draw, and its fields in the lord's record.
struct DrawFields {
    CoinId coin;
    Count MainDataRecord::* free;      ///< free draws left
    Count MainDataRecord::* countDown; ///< seconds until the next free draw
};
DrawFields drawFieldsOf(PubType type);
/// Only single draws are ever free.
inline bool isFree(PubType type, int count, const MainDataRecord& lord) {
    return count == oneDraw && lord.*drawFieldsOf(type).free > 0;
}

// The results of a draw.

inline constexpr int mostCards = 100;
/// One card for each item drawn. The last card shows the reward that comes with every draw; it is a single
/// card whatever the amount.
std::vector<ItemAmount> cardsOf(const LuckyDraw& draw);

struct CardPlace {
    engine::Vec place; ///< x is relative to the middle of the screen
    float scale = 1;
};
/// Where card `number` (from 1) of `count` lands. The last card has a row to itself below the others. If
/// the others do not fit into two rows of five, the rows get longer, and beyond nine cards per row the cards
/// get smaller.
CardPlace placeOf(int number, int count);

/// The general on a card; empty if it shows an item.
GeneralId generalOn(ItemId card);
/// A general's name for his name plate, with one character per line.
std::string plateText(std::string_view name);

} // namespace tavern
