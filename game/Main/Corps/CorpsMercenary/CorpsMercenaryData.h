// The rules of the mercenary camp: which slots are open, what hiring, keeping and looking for others costs,
// and how long a contract may run. The server decides by the same rules. Slots and the positions of the
// candidates count from 1, and rebates are the thousandths of a price that are charged.
#pragma once

#include <string>

#include "game/serverDB/DataTable.h"
#include "game/serverDB/lord.h"
#include "game/serverDB/mercenary.h"

namespace legion {

inline constexpr int hiredSlots = 3, candidatePositions = 4;

/// How many may serve a lord at once, as he is told.
Count GetHireTotalNum();
/// The level of the lord from which a slot is open.
Count GetMercenaryGridLevel(int slot);
bool JudgeLevelLinit(int level, int slot);
/// By his level or, after the first, by his VIP level.
bool slotIsOpen(int slot, const MainDataRecord& lord);
/// "25级或VIP1级解锁".
std::string lockOf(int slot);

/// His row of `mercenary`.
TableRow kindOf(const MercenaryRecord& mercenary);
/// What hiring him costs, and each further day, before rebates.
ConsumeId GetMercenaryHireConsum(const MercenaryRecord& mercenary);
ConsumeId GetXuFeiConsum(const MercenaryRecord& mercenary);

inline constexpr Count fullPrice = 1000;
Count GetHireRebate(int position);
Count GetRewenRebate(int slot);
/// Without what is left of a coin. What is free stays so.
Count afterRebate(Count price, Count rebate);

/// The days of the longest contract.
Count GetDayRebate();
/// How many may be added to a contract that still runs so many seconds.
Count mostRenewalDays(Count seconds);
/// "剩余:1天3小时", "佣兵已过期".
std::string contractText(Count seconds);

/// New candidates come so many times a day for nothing, and then for this.
Count GetFreeRefreshNum();
ConsumeId GetRefreshConsum();

/// Until those who are hired today leave, from a second of the day.
struct ResetTime {
    Count seconds = 0;
    Count hours = 0, minutes = 0; ///< the same, with a minute that has begun
};
ResetTime GetResTime(Count secondOfDay);

} // namespace legion
