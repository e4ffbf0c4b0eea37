// The lord's own record: level, money, stamina, VIP, legion and the daily counters. Replies fill it at login,
// pushes keep it current, and every screen reads it in place: `server_mainDB->gold`.
#pragma once

#include <string>
#include <vector>

#include "game/Base/wire.h"
#include "game/serverDB/cache.h"

struct MainDataRecord {
    std::string name;
    int gender = 0; ///< 1 man, 2 woman
    int level = 0;
    Count tili = 0;  ///< stamina; recovers up to `max_tili`
    Count naili = 0; ///< endurance; recovers up to `max_naili`
    Count power = 0;
    Count exp = 0, lvexp = 0;
    Count gold = 0, silver = 0;
    int vip = 0;
    Count VIPExp = 0;
    int official = 0;
    Count max_tili = 0, max_naili = 0;
    Count GeneralExpPool = 0;
    Count BiWu_Prestige = 0, Family_Prestige = 0, ZhanJiang_Prestige = 0;
    Count XingHun = 0;
    int JobID = 0;
    GeneralId JobGeneralID; ///< the general of the lord's current job
    ::Grid nGrid;
    ImageId nHeadID;
    GeneralId nModeID;                                      ///< the general whose figure represents the lord
    Count nLuckydrawNum_Sliver = 0, nLuckydrawNum_Gold = 0; ///< free draws left in the tavern
    Count nCountDown_Sliver = 0, nCountDown_Gold = 0;       ///< seconds until the next free draw
    CorpsId nCorps;                                         ///< 0 if the lord has no legion
    int nCountry = 0;
    std::string corpsName;
    Count MonthCardA = 0, MonthCardB = 0; ///< seconds until each month card expires
    Count VIP_Limite = 1023;              ///< bit k - 1: VIP function k is open; by default the first ten
    Count VIP_Limite1 = 0;
    Count NameTimes = 0; ///< name changes so far; the first is free
    /// The numbers of purchases that the lord has left today, in this order: attempts in the elite campaign,
    /// attempts in activity dungeons, resets of the tower, contest fights, donations to the legion, meals,
    /// skipped pauses between contests, legion missions.
    Count VipFuben = 0, VipActivity = 0, VipPata = 0, VipBiWu = 0, VipJT = 0, VipST = 0;
    Count VipBiWuCD = 0, VipJTRW = 0;
    Count BWTimes = 0; ///< contest fights used today
    Count NumTask = 0, NumCorps = 0, NumFog = 0, NumTask_Shilian = 0;
    Count Guide = 0; ///< bit i: stage i + 1 of the tutorial is done
    Count ChatNum = 0;
    Count historyTour = 0;

    bool operator==(const MainDataRecord&) const = default;
};

template <>
inline constexpr auto wire<MainDataRecord> = fields<
    &MainDataRecord::name, &MainDataRecord::gender, &MainDataRecord::level, &MainDataRecord::tili,
    &MainDataRecord::naili, &MainDataRecord::power, &MainDataRecord::exp, &MainDataRecord::lvexp,
    &MainDataRecord::gold, &MainDataRecord::silver, &MainDataRecord::vip, &MainDataRecord::VIPExp,
    &MainDataRecord::official, &MainDataRecord::max_tili, &MainDataRecord::max_naili,
    &MainDataRecord::GeneralExpPool, &MainDataRecord::BiWu_Prestige, &MainDataRecord::Family_Prestige,
    &MainDataRecord::ZhanJiang_Prestige, &MainDataRecord::XingHun, &MainDataRecord::JobID,
    &MainDataRecord::JobGeneralID, &MainDataRecord::nGrid, &MainDataRecord::nHeadID, &MainDataRecord::nModeID,
    &MainDataRecord::nLuckydrawNum_Sliver, &MainDataRecord::nLuckydrawNum_Gold,
    &MainDataRecord::nCountDown_Sliver, &MainDataRecord::nCountDown_Gold, &MainDataRecord::nCorps,
    &MainDataRecord::nCountry, &MainDataRecord::corpsName, &MainDataRecord::MonthCardA,
    &MainDataRecord::MonthCardB, &MainDataRecord::VIP_Limite, &MainDataRecord::VIP_Limite1,
    &MainDataRecord::NameTimes, &MainDataRecord::VipFuben, &MainDataRecord::VipActivity,
    &MainDataRecord::VipPata, &MainDataRecord::VipBiWu, &MainDataRecord::VipJT, &MainDataRecord::VipST,
    &MainDataRecord::VipBiWuCD, &MainDataRecord::VipJTRW, &MainDataRecord::BWTimes, &MainDataRecord::NumTask,
    &MainDataRecord::NumCorps, &MainDataRecord::NumFog, &MainDataRecord::NumTask_Shilian,
    &MainDataRecord::Guide, &MainDataRecord::ChatNum, &MainDataRecord::historyTour>;

/// When the server reports a change in the lord's record, it identifies the changed value by a number.
/// Converts this number to the value's position in `wire`, from 1; returns 0 for an unknown number.
/// `MonthCardB` and `VIP_Limite1` have no number: each is sent together with the value before it.
constexpr std::size_t wirePosition(std::int64_t index) {
    return index < 1 || index > 51 ? 0 : index < 34 ? index : index == 34 ? 35 : index + 2;
}
constexpr bool hasExtraValue(std::int64_t index) { return index == 33 || index == 34; }

extern ServerCache<MainDataRecord> server_mainDB;

/// The lord's training in one of his jobs.
struct ZhuanJing {
    struct Attribute {
        int ZhuanJingAttributeID = 0, ZhuanJingAttributeLV = 0;
    };
    ::GeneralId GeneralID;
    int JiHuo = 0; ///< 0 locked, 1 unlocked, 2 the current job
    Attribute Info01, Info02, Info03, Info04;
};
template <>
inline constexpr auto wire<ZhuanJing::Attribute> =
    fields<&ZhuanJing::Attribute::ZhuanJingAttributeID, &ZhuanJing::Attribute::ZhuanJingAttributeLV>;
template <>
inline constexpr auto wire<ZhuanJing> =
    fields<&ZhuanJing::GeneralID, &ZhuanJing::JiHuo, &ZhuanJing::Info01, &ZhuanJing::Info02,
           &ZhuanJing::Info03, &ZhuanJing::Info04>;

extern ServerCache<std::vector<ZhuanJing>> g_MainZhuanJingTable;
