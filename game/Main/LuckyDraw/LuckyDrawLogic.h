// What a draw in the tavern costs, and how its results lie on the table. The server charges by the same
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
    double price = 0; ///< the rebate on ten may leave a fraction
};
/// Of one draw; any other count is priced as ten.
Price GetConsumeResult(PubType type, int count, const MainDataRecord& lord);

/// Where a lord's record holds what belongs to one of the two draws.
struct Purse {
    CoinId coin;
    Count MainDataRecord::*free;      ///< draws left
    Count MainDataRecord::*countDown; ///< seconds until the next one
};
Purse purseFor(PubType type);
/// Only single draws are ever free.
inline bool isFree(PubType type, int count, const MainDataRecord& lord) {
    return count == oneDraw && lord.*purseFor(type).free > 0;
}

// The results.

inline constexpr int mostCards = 100;
/// A card for each unit, and last what every draw brings, whole on one card.
std::vector<ItemAmount> cardsOf(const LuckyDraw& draw);

struct CardPlace {
    engine::Vec place; ///< x counts from the middle of the screen
    float scale = 1;
};
/// Where card `number` of `count` lands, both from 1. The last lies alone below the others. More than fit in
/// three rows of five lie in longer rows, and smaller.
CardPlace placeOf(int number, int count);

/// Who steps out of a card; none for a thing.
GeneralId revealedBy(ItemId card);
/// His name as the plate has it, a character to a line.
std::string plateText(std::string_view name);

} // namespace tavern
