// The mercenary camp: the lord's mercenaries, the candidates, and the details of one of them.
#pragma once

#include <string>
#include <vector>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"
#include "game/serverDB/rank.h"

using MercenaryId = Id<struct MercenaryKind>; ///< one mercenary, hired or not

struct MercenaryRecord {
    std::string name;
    int level = 0;
    int id = 0; ///< his kind: `RobType` in the table `mercenary`; 0: an empty slot
    GeneralId iconID;
    Count power = 0;
    Count times = 0; ///< seconds left of his contract; 0: it has ended
    int nColorID = 0;
    MercenaryId onlyID;
};
template <>
inline constexpr auto wire<MercenaryRecord> =
    fields<&MercenaryRecord::name, &MercenaryRecord::level, &MercenaryRecord::id, &MercenaryRecord::iconID,
           &MercenaryRecord::power, &MercenaryRecord::times, &MercenaryRecord::nColorID,
           &MercenaryRecord::onlyID>;

struct MercenaryCandidates {
    Count refreshed = 0; ///< how often the list was refreshed today
    std::vector<MercenaryRecord> list;
};
template <>
inline constexpr auto wire<MercenaryCandidates> =
    fields<&MercenaryCandidates::refreshed, &MercenaryCandidates::list>;

struct MercenaryCost {
    CoinId type; ///< 0: the cost is an item
    ItemId id;
    Count num = 0;
};
template <>
inline constexpr auto wire<MercenaryCost> =
    fields<&MercenaryCost::type, &MercenaryCost::id, &MercenaryCost::num>;

struct MercenaryCampRecord {
    std::vector<MercenaryCost> blood; ///< what it costs to use him for a high order
    std::vector<MercenaryCost> hire;  ///< what hiring or keeping him for a day costs, before discounts
    std::vector<RankMatrixEntry> team;
};
template <>
inline constexpr auto wire<MercenaryCampRecord> =
    fields<nullptr, &MercenaryCampRecord::blood, &MercenaryCampRecord::hire, &MercenaryCampRecord::team>;

/// The lord's mercenaries. `nthOrEmpty(*server_MercenaryInfoDB, 2)` returns the one in the camp's second
/// slot.
extern ServerCache<std::vector<MercenaryRecord>> server_MercenaryInfoDB;
extern ServerCache<MercenaryCandidates> server_MercenaryRobotDB;
extern ServerCache<MercenaryCampRecord> server_MercenaryCampInfo;
