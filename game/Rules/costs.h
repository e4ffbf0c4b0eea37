// What actions cost: a row of `consume` lists up to five costs, which may rise each time the action is
// repeated.
//
//     for (const ConsumeItemData& cost : GetExpendData(ConsumeId(5))) … cost.ItemNeedNum … cost.Enough() …
#pragma once

#include <algorithm>
#include <string_view>
#include <vector>

#include "game/Base/ids.h"
#include "game/Base/kinds.h"
#include "game/Rules/things.h"

/// One cost: a currency, or an object (an item, general or piece of equipment).
struct ConsumeSlot {
    ::ConsumeType ConsumeType = ::ConsumeType::Item;
    ::ItemId ItemId; ///< 0 for currencies
    Count ItemNeedNum = 0;

    /// The currency whose name and icon screens show for this cost; 0 for an object.
    CoinId coin() const { return ItemId ? CoinId() : CoinId(Count(ConsumeType)); }
};
inline ThingInfo infoOf(const ConsumeSlot& cost) {
    return cost.ItemId ? infoOf(cost.ItemId) : infoOf(cost.coin());
}
/// The currency that pays for a kind of cost. It has the same number as `kind`, except that `FamilyPre` is
/// paid with the lord's contribution points.
CoinId paidFrom(ConsumeType kind);

/// The costs of doing an action once more. `done`: the current level, or how often it was done before.
/// `step`: 1 for the next time, 2 for the time after it, and so on.
std::vector<ConsumeSlot> GetConsumeTab(ConsumeId consume, Count done = 0, Count step = 1);

/// A cost, and how much of it the lord has.
struct ConsumeItemData : ConsumeSlot {
    Count ItemNum = 0;
    std::string_view Name, IconPath; ///< for a framed icon use MakeHeadIcon(), for a small one smallIcon()

    bool Enough() const { return ItemNum >= ItemNeedNum; }
};
/// `improved`: the piece of equipment that the action improves. It pays costs in treasure experience, and
/// does not count as material for itself.
std::vector<ConsumeItemData> GetExpendData(ConsumeId consume, Count done = 0, Count step = 1,
                                           Grid improved = {});
/// Whether the lord can pay now. Id 0 is free; an id without a row cannot be paid.
bool CheckBConsumeByID(ConsumeId consume);

/// How many of an object the lord can pay with. Worn equipment does not count, nor does `improved`, the piece
/// that is being improved.
Count availableToPay(ItemId item, Grid improved = {});

/// The name of a kind of cost, such as "银币"; "" for an unknown kind.
std::string_view GetConsumeTypeName(ConsumeType kind);

/// The price after a discount, but at least 1. `thousandths`: the part that is still paid, so 900 means 10 %
/// off.
inline Count discounted(Count price, Count thousandths) {
    return std::max<Count>(1, price * thousandths / 1000);
}
/// The price of `count` things. The first costs `price`, and each further one costs `rise` more than the one
/// before, but at most `highest`. If `rise` is 0, all cost `price`, and `highest` is ignored.
Count priceOf(Count count, Count price, Count rise = 0, Count highest = 0);
