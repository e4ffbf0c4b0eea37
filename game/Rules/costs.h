// What actions cost: a row of `consume` names up to five costs, which may grow with each time.
//
//     for (const ConsumeItemData& cost : GetExpendData(ConsumeId(5))) … cost.ItemNeedNum … cost.Enough() …
#pragma once

#include <algorithm>
#include <string_view>
#include <vector>

#include "game/Base/ids.h"
#include "game/Base/kinds.h"
#include "game/Rules/things.h"

/// One cost: a currency, or an item, general or piece of equipment.
struct ConsumeSlot {
    ::ConsumeType ConsumeType = ::ConsumeType::Item;
    ::ItemId ItemId; ///< none for currencies
    Count ItemNeedNum = 0;

    /// The currency that it is shown as; none for an object.
    CoinId coin() const { return ItemId ? CoinId() : CoinId(Count(ConsumeType)); }
};
inline Thing thing(const ConsumeSlot& cost) { return cost.ItemId ? thing(cost.ItemId) : thing(cost.coin()); }
/// The purse that a currency is taken from: costs know two names for the lord's contribution.
CoinId paidFrom(ConsumeType kind);

/// What an action takes. `done`: the level, or how often it was done before; `step`: how many levels or times
/// at once.
std::vector<ConsumeSlot> GetConsumeTab(ConsumeId consume, Count done = 0, Count step = 1);

/// The same beside what the lord has of it.
struct ConsumeItemData : ConsumeSlot {
    Count ItemNum = 0;
    std::string_view Name, IconPath; ///< see also MakeHeadIcon(place, cost.ItemId) and glyph(coin)

    bool Enough() const { return ItemNum >= ItemNeedNum; }
};
/// `worked`: the piece of equipment that it is done to, which is never its own material.
std::vector<ConsumeItemData> GetExpendData(ConsumeId consume, Count done = 0, Count step = 1,
                                           Grid worked = {});
/// Whether the lord can pay for it now. No id is free; one without a row cannot be paid.
bool CheckBConsumeByID(ConsumeId consume);

/// How many of an object the lord could pay with: neither pieces that are worn nor the one that is worked on.
Count payable(ItemId item, Grid worked = {});

/// "银币", "道具" …; "" for a kind that there is not.
std::string_view GetConsumeTypeName(ConsumeType kind);

/// After a rebate in thousandths (1000 is none); never free.
inline Count rebated(Count price, Count thousandths) {
    return std::max<Count>(1, price * thousandths / 1000);
}
/// For several of a thing whose price rises with each one, up to `highest`; without a rise all cost the same.
Count priceOf(Count count, Count price, Count rise = 0, Count highest = 0);
