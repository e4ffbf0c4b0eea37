// The rules of the mercenary camp: which slots are open, what it costs to hire mercenaries, renew contracts
// and get new candidates, and how long a contract may last. The built-in server uses the same rules. Slots
// and positions of candidates count from 1. Despite its name, a rebate is the part of a price that is still
// charged, in thousandths.
#pragma once

#include <string>

#include "game/serverDB/DataTable.h"
#include "game/serverDB/lord.h"
#include "game/serverDB/mercenary.h"

namespace legion {

inline constexpr int hiredSlots = 3, candidatePositions = 4;

/// How many mercenaries can be hired at once. This number is only displayed: slotIsOpen() decides which slots
/// the lord can use.
Count GetHireTotalNum();
/// The lord's level from which a slot is open.
Count GetMercenaryGridLevel(int slot);
bool JudgeLevelLinit(int level, int slot);
/// Whether a slot is open. The lord's level opens it; all slots but the first can also be opened by his VIP
/// level.
bool slotIsOpen(int slot, const MainDataRecord& lord);
/// What opens a locked slot: "25级或VIP1级解锁".
std::string unlockText(int slot);

/// A mercenary's kind: his row of `mercenary`.
TableRow kindOf(const MercenaryRecord& mercenary);
/// What it costs to hire a mercenary, and to renew his contract by a day, before rebates.
ConsumeId GetMercenaryHireConsum(const MercenaryRecord& mercenary);
ConsumeId GetXuFeiConsum(const MercenaryRecord& mercenary);

inline constexpr Count fullPrice = 1000;
Count GetHireRebate(int position);
Count GetRewenRebate(int slot);
/// The price after a rebate, rounded down, but at least 1. A price of 0 stays 0.
Count afterRebate(Count price, Count rebate);

/// The longest contract, in days.
Count GetDayRebate();
/// How many days can be added to a contract with this many seconds left.
Count mostRenewalDays(Count seconds);
/// The time left of a contract: "剩余:1天3小时", or "佣兵已过期" when it has ended.
std::string contractText(Count seconds);

/// How often a day the candidates can be refreshed for free, and what each further refresh costs.
Count GetFreeRefreshNum();
ConsumeId GetRefreshConsum();

/// The time until the next 04:05. All contracts end at this time of day.
struct ResetTime {
    Count seconds = 0;
    Count hours = 0, minutes = 0; ///< the same time, rounded up to minutes
};
ResetTime GetResTime(Count secondOfDay);

} // namespace legion
