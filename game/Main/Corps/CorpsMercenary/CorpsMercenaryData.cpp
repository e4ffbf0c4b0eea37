// The mercenary camp's settings are in `globedefine`; the VIP levels that open its slots are in
// `vipfunction`.
#include "game/Main/Corps/CorpsMercenary/CorpsMercenaryData.h"

#include <algorithm>

#include <fmt/format.h>

#include "game/Base/times.h"
#include "game/Rules/costs.h"
#include "game/Rules/gate.h"

namespace legion {

/// The VIP function that opens the second or third slot.
static std::optional<VIPFunctionInfo> gateOf(int slot, const MainDataRecord& lord) {
    return CheckVIPFunction(slot == 2 ? eVipFunction_5 : eVipFunction_6, lord);
}

Count GetHireTotalNum() { return globalParameter("Mercenary", 1); }

Count GetMercenaryGridLevel(int slot) {
    constexpr Count levelsPerSlot = 10; // used if the setting has no level for this slot
    Count level = globalParameter("Mercenary", slot + 1);
    return level > 0 ? level : slot * levelsPerSlot;
}

bool JudgeLevelLinit(int level, int slot) { return level >= GetMercenaryGridLevel(slot); }

bool slotIsOpen(int slot, const MainDataRecord& lord) {
    if (JudgeLevelLinit(lord.level, slot)) return true;
    if (slot == 1) return false;
    auto gate = gateOf(slot, lord);
    return !gate || gate->vipLimit;
}

std::string unlockText(int slot) {
    auto gate = slot > 1 ? gateOf(slot, {}) : std::nullopt;
    return gate ? fmt::format("{}级或VIP{}级解锁", gate->level, gate->vipLevel)
                : fmt::format("{}级解锁", GetMercenaryGridLevel(slot));
}

TableRow kindOf(const MercenaryRecord& mercenary) {
    return table("mercenary").first("RobType", mercenary.id);
}

ConsumeId GetMercenaryHireConsum(const MercenaryRecord& mercenary) {
    return kindOf(mercenary).id<ConsumeId>("MercHireID");
}

ConsumeId GetXuFeiConsum(const MercenaryRecord& mercenary) {
    return kindOf(mercenary).id<ConsumeId>("MercRenewID");
}

Count GetHireRebate(int position) { return globalParameter("Mercenary_Hire", position); }
Count GetRewenRebate(int slot) { return globalParameter("Mercenary_Renew", slot); }

Count afterRebate(Count price, Count rebate) {
    constexpr Count highestPrice = 1'000'000'000'000; // prevents an overflow, whatever price the server sends
    return price > 0 ? discounted(std::min(price, highestPrice), std::min(rebate, fullPrice)) : 0;
}

Count GetDayRebate() { return globalParameter("Mercenary_Renew", 5); }
Count mostRenewalDays(Count seconds) { return GetDayRebate() - daysRoundedUp(seconds); }

std::string contractText(Count seconds) {
    return seconds > 0 ? "剩余:" + roughTime(seconds, true) : "佣兵已过期";
}

Count GetFreeRefreshNum() { return globalParameter("Legio_YongBing", 4); }
ConsumeId GetRefreshConsum() { return ConsumeId(globalParameter("Legio_YongBing", 5)); }

ResetTime GetResTime(Count secondOfDay) {
    constexpr Count reset = 4 * anHour + 5 * aMinute;
    Count seconds = reset - secondOfDay + (secondOfDay < reset ? 0 : aDay);
    Count minutes = (seconds + aMinute - 1) / aMinute;
    return {seconds, minutes / 60, minutes % 60};
}

} // namespace legion
